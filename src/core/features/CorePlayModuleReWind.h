#pragma once
#include "core/features/CorePlayModule.h"

// A win that the reels turn back to, and that pays again each time. Its payout row says how likely each of
// these turns is.
class CorePlayModuleReWind : public CorePlayModule {
public:
    CorePlayModuleReWind(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(SmallGameState::Rewind, machine, generator, SmallGameMomentType::Front) {}

    static bool CheckTriggerRewind(CoreMachine& machine, const CoreSpinResult& result);

    // The last result once more, without a draw.
    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;
    bool ShouldRespin() const override { return true; }
    void TryStartRound() override { ClearRespinCount(); }
    void StartRespin() override { IncreaseRespinCount(); }
    void ClearRespinCount() { _respinCount = 0; }
    void IncreaseRespinCount() { ++_respinCount; }

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    // Goes on counting from one win to the next as long as the machine is open, and the odds are tuned to
    // that.
    int _respinCount = 0;
};
