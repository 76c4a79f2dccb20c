#pragma once
#include "core/features/CoreSmallGameBase.h"
#include "core/features/RespinCycle.h"

#include <map>
#include <vector>

class LuckyBucksConfig;

struct LyckyBucksReelResult {
    int StopIndex = 0;   // on the strip of bills
    bool IsHype = false; // everything depends on it
};

struct LuckyBucksResult {
    std::map<int, LyckyBucksReelResult> StopIndexs; // by reel, for all that were free before the spin
    bool IsWin = false;                             // the one of its cycle that is to win
    int LastSpinTime = 0;                           // spins that are left after it
};

// Six reels of bills and blanks. Bills stay, and each spin that lands one gives back all three spins.
class CoreLuckyBucks : public CoreOfState<::SmallGameState::LuckyBucks> {
public:
    static constexpr int kReels = 6;

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    const LuckyBucksResult* TryGetNextResult(); // null after the last
    bool IsEnd() const { return _resultIndex == std::ssize(_results); }
    const std::map<int, int>& TotalRatio() const { return _winRatio; } // bills that have landed, by reel

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    void GenerateSpinResult(IRandomGenerator& generator);
    int RollPrize(IRandomGenerator& generator) const;
    int ReelStopedCount() const { return static_cast<int>(_winRatio.size()); }
    bool IsFinish() const { return ReelStopedCount() == kReels || _lastSpinTimes == 0; }

    const LuckyBucksConfig* _gameConfig = nullptr;
    std::vector<LuckyBucksResult> _results;
    int _resultIndex = 0;
    std::map<int, int> _winRatio;

    // While the spins are calculated.
    int _targetReelStopedCount = 0; // reels that are to have a bill in the end
    int _lastSpinTimes = 0;         // spins that are left
    RespinCycle _cycle;
};
