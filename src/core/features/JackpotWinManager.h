#pragma once
#include "core/spin/CoreDefine.h"
#include "framework/SimpleSingleton.h"

#include <string>

class CoreMachine;
class MachineConfig;
class PayoutConfig;
class IRandomGenerator;
struct CoreSpinInput;

// Whether a spin hits one of the jackpots that a machine's players fill together.
class JackpotWinManager : public SimpleSingleton<JackpotWinManager> {
public:
    void SetCoreMachine(const CoreMachine& /*machine*/) {}

    // Draws only while a pool is ripe.
    bool CheckJackpotWin(
        IRandomGenerator& roller, std::string& type, const CoreMachine& machine, const CoreSpinInput& input);
    // Where the payouts have the first row of a jackpot; -1 for none.
    int GetJackpotPayoutData(
        const std::string& type,
        const PayoutConfig& payouts,
        const MachineConfig& config,
        const CoreSpinInput& input) const;
    int GetJackpotMultilineData(IRandomGenerator& roller, const MachineConfig& config) const;
};
