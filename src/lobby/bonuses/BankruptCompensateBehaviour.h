#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

class BonusButton;

// Credits for players who have run out of them: more for those who have paid more.
class BankruptCompensateBehaviour : public PopUpWithExitButton {
    COMPONENT(BankruptCompensateBehaviour, PopUpWithExitButton)
public:
    void OnStart() override;
    void Show() override;
    void OnCollectCredits();

private:
    engine::Ref<engine::Text> _coinText;
    engine::Ref<BonusButton> _collectButton;
    int _collectCredits = 0; // still to be collected
};
