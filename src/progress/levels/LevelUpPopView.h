#pragma once
#include "framework/Callback.h"
#include "tables/LevelConfigData.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

// Celebrates a new level, with what it pays and opens. All has been paid when the window comes; the display
// of credits counts when it goes.
class LevelUpPopView : public PopUpControler {
    COMPONENT(LevelUpPopView, PopUpControler)
public:
    void Init(const LevelConfigData& data, Callback<> closeCallBack);

    void Show() override;
    void Hide() override;
    void OnConfirm();

private:
    void CountCredits();
    void OnDisappearEnd() { Close(); }

    engine::Ref<engine::Text> LevelText, CreditsText, MaxBetText, HourBonusText, VipPointsText;
    engine::Ref<engine::Node> VipPoints; // few levels bring any
    engine::Ref<engine::Animator> LevelUpAnimator;

    LevelConfigData _data;
    Callback<> _CloseCallBack;
};
