#pragma once
#include "core/spin/CoreDefine.h"
#include "framework/SimpleSingleton.h"

#include <string>

class CoreMachine;
class CoreSpinResult;
class MachineConfig;
class PayoutConfig;
class IRandomGenerator;
struct CoreSpinInput;

// Who wins the old jackpots. Winning spins on any machine bring the player jackpot points; the more he has,
// the better his chance on the machines that have a pool. A jackpot takes points away again.
class JackpotWinManager : public SimpleSingleton<JackpotWinManager> {
public:
    void SetCoreMachine(const CoreMachine&); // a visit begins

    // What the chances of the next round follow from: the points of the last win, 0 while no pool is ripe. A
    // round that was cut off begins anew with them, although the pools have changed with the new start.
    float RoundPoints(const std::string& machine) const;
    void ContinueRound(float points);

    // After each spin. The points of respins count if the round ends with a win.
    void CheckAddJackpotPoint(bool isRespin, WinType winType, const CoreSpinResult& result);

    // While a spin is drawn, and only while one of the machine's pools is ripe; type names the pool. The
    // roller is the machine's RoundRoller: pools begin anew with each start, the machine's sequence goes on.
    bool CheckJackpotWin(
        IRandomGenerator& roller, std::string& type, const CoreMachine& machine, const CoreSpinInput& input);
    // Where the payouts have the first row of a jackpot; -1 for none.
    int GetJackpotPayoutData(
        const std::string& type,
        const PayoutConfig& payouts,
        const MachineConfig& config,
        const CoreSpinInput& input) const;
    int GetJackpotMultilineData(IRandomGenerator& roller, const MachineConfig& config) const;

    // Pays a jackpot that the spin has won into its result, and empties the pool.
    void RefreshJackpotWin(CoreSpinResult& result);

private:
    bool ShouldCheckWinRatio(const std::string& machine) const; // whether a pool is ripe
    std::string CheckJackpotWinType(float number, const CoreMachine& machine) const;
    float GetJackpotWinRatio(JackpotPoolType type, float points) const;

    float _respinPointSum = 0;
    float _deltaPoint = 0; // of the last winning spin
    bool _isContinuing = false;
};
