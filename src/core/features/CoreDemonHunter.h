#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class DemonHunterConfig;

ENUM(DemonHunterSpinType, None, FreeSpin, ExtraReel)

struct DemonHunterRoundResult {
    DemonHunterSpinType SpinType = DemonHunterSpinType::None;
    std::shared_ptr<CoreSpinResult> SpinResult;
    int LastCount = 0;   // free spins that are left, with this one
    int TotalCount = 0;  // free spins won so far
    int SpinedTimes = 0; // the number of this one
};

// A wild in a winning line turns an extra reel, which pays what it shows. Else enough bonus symbols win free
// spins, in which each such wild turns the extra reel, too.
class CoreDemonHunter : public CoreOfState<::SmallGameState::DemonHunter> {
public:
    using Rounds = std::vector<DemonHunterRoundResult>;

    static bool CheckTriggerDemonHunter(CoreMachine& machine, const CoreSpinResult& result);

    static int GetTrigleFreeSpinTimes(const CoreSpinResult& result); // that start with the spin
    static int GetFreeSpinTimes(const CoreSpinResult& result);       // that a free spin adds

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    DemonHunterSpinType SpinType() const { return _spinType; } // what the spin has started
    const Rounds& DemonHunterFreeSpinResults() const { return _freeSpinResults; }
    const Rounds& DemonHunterExtaReelResults() const { return _extraReelResults; } // without free spins
    // Of a free spin, counted from 0.
    const Rounds& DemonHunterExtaReelResultsInFreeSpin(int spin) const {
        return _extraReelResultsInFreeSpin[spin];
    }
    int TotalFreeSpinTimes() const { return _totalFreeSpinTimes; }

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    Rounds TurnExtraReel(CoreMachine& machine, const CoreSpinResult& result, int count) const;
    void PlayFreeSpins(CoreMachine& machine, std::uint64_t betAmount);

    const DemonHunterConfig* _demonHunterConfig = nullptr;
    DemonHunterSpinType _spinType = DemonHunterSpinType::None;
    Rounds _freeSpinResults, _extraReelResults;
    std::vector<Rounds> _extraReelResultsInFreeSpin;
    int _totalFreeSpinTimes = 0;
};
