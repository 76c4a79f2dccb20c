#pragma once
#include "machine/presentation/MachineBarBase.h"

// The bar that a machine brings along. It celebrates the highest bet, and may have a button of its own for
// auto spin.
class ThemeMachineBar : public MachineBarBase {
    COMPONENT(ThemeMachineBar, MachineBarBase)
public:
    void SetSpinButtonState(SpinMode mode) override;
    bool IsForSpinning(const engine::Node* control) const override;

    void AddBetButtonDown() override;
    void MaxBetButtonDown() override;
    void AutospinButtonDown();

    engine::Ref<engine::Node> UpperWinEffect; // shown above the reels with big wins

private:
    void InitButtonEffect() override;
    void InitSpinButton() override;
    void CelebrateMaxBet() const;

    engine::Ref<engine::Animator> MaxBetEffect;
    engine::Ref<engine::Node> _AutoSpinButton, _AutoSpinButtonEffect;
    engine::Ref<engine::Node> _AutoSpinActivate; // shown while the machine spins by itself
    bool IsAutoOnSpinButton = false;             // begun and shown there instead, as on other bars
};
