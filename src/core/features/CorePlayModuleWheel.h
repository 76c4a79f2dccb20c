#pragma once
#include "core/features/CorePlayModule.h"

// A payout row that names wheels lets the player turn them. The next spin ends the state, unless it wins with
// such a row again.
class CorePlayModuleWheel : public CorePlayModule {
public:
    CorePlayModuleWheel(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(SmallGameState::Wheel, machine, generator, SmallGameMomentType::Front) {}

    static bool CheckTriggerWheel(CoreMachine&, const CoreSpinResult& result) {
        return GetTriggeredWheelPayoutData(result) != nullptr;
    }
    static bool CheckTriggerNormal(const CoreSpinResult& result) {
        return GetTriggeredWheelPayoutData(result) == nullptr;
    }
    // Of several lines the first one that has such a row.
    static const PayoutData* GetTriggeredWheelPayoutData(const CoreSpinResult& result);

    void TryStartRound() override;
    void Enter() override { RefreshTriggerInfo(*_coreMachine.SpinResult()); }

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    void RefreshTriggerInfo(const CoreSpinResult& result);
};
