#pragma once
#include "framework/Callback.h"
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Button;
} // namespace engine

class CloseAndOpenUI;

// The rules of the exchange, which the player has to accept once.
class MomentsRuleView : public SimpleTipView {
    COMPONENT(MomentsRuleView, SimpleTipView)
public:
    static void Open(Callback<> followUp); // once the player has confirmed

    void OnEnable() override { Refresh(); }
    void OnToggleClick();
    void OnConfirmClick();

private:
    void Refresh();

    engine::Ref<CloseAndOpenUI> _check;
    engine::Ref<engine::Button> _confirm;
    Callback<> _followUp;
};
