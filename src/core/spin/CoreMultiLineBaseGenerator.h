#pragma once
#include "core/spin/CoreForceWinManager.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/ICoreGenerator.h"

// What all machines with several lines do around the spin that their own generator draws.
class CoreMultiLineBaseGenerator : public ICoreGenerator {
public:
    explicit CoreMultiLineBaseGenerator(CoreMachine& machine);
    std::shared_ptr<CoreSpinResult> Roll(const std::shared_ptr<CoreSpinInput>& input) final;

protected:
    using Result = std::shared_ptr<CoreSpinResult>;
    using Input = std::shared_ptr<CoreSpinInput>;

    virtual Result RollGeneralSpinResult(const Input& input) = 0;

    // Each reel by its own odds, in their order.
    StopIndexes RollStopIndexes(bool useSmallGameProb);
    static void SetCheckResult(CoreSpinResult& result, CoreMultiLineCheckResult check);

    CoreMachine& _machine;
    const MachineConfig& _config;
    IRandomGenerator& _roller;
    CoreForceWinManager _forceWinManager;
    CoreLuckyMode _mode = CoreLuckyMode::Normal;
};
