#include "machine/presentation/ThemeMachineBar.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/LongPressEventTrigger.h"

#include <limits>

using namespace engine;

COMPONENT_TYPE(
    ThemeMachineBar,
    FIELD(UpperWinEffect),
    FIELD(MaxBetEffect),
    FIELD(_AutoSpinButton),
    FIELD(_AutoSpinButtonEffect),
    FIELD(_AutoSpinActivate),
    FIELD(IsAutoOnSpinButton),
    OPERATION(AutospinButtonDown))

void ThemeMachineBar::InitButtonEffect() {
    MachineBarBase::InitButtonEffect();
    LightUp(_AutoSpinButtonEffect, 1);
}

void ThemeMachineBar::InitSpinButton() {
    MachineBarBase::InitSpinButton();
    if (!IsAutoOnSpinButton)
        _spinButton->DurationThreshold = std::numeric_limits<float>::infinity();
}

void ThemeMachineBar::SetSpinButtonState(SpinMode mode) {
    if (IsAutoOnSpinButton)
        MachineBarBase::SetSpinButtonState(mode);
    else
        _AutoSpinActivate->SetActive(mode == SpinMode::Auto);
}

bool ThemeMachineBar::IsForSpinning(const Node* control) const {
    return MachineBarBase::IsForSpinning(control) || control == _AutoSpinButton;
}

void ThemeMachineBar::AutospinButtonDown() {
    MachineController& machine = MachineController::Instance();
    if (machine.Mode == SpinMode::Auto)
        machine.SpinButtonDown();
    else
        machine.SpinButtonLongPressed();
    AudioManager::PlaySound(AudioType::Click);
}

void ThemeMachineBar::AddBetButtonDown() {
    MachineBarBase::AddBetButtonDown();
    CelebrateMaxBet();
}

void ThemeMachineBar::MaxBetButtonDown() {
    MachineBarBase::MaxBetButtonDown();
    CelebrateMaxBet();
}

void ThemeMachineBar::CelebrateMaxBet() const {
    if (MachineController::Instance().IsChangeToMaxBet())
        MaxBetEffect->SetTrigger("ShowEffect");
}
