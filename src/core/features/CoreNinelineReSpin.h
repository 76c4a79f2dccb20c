#pragma once
#include "core/features/CoreSmallGameBase.h"
#include "core/features/RespinCycle.h"
#include "core/spin/PuzzleSpinResultBase.h"

#include <vector>

class NinelineReSpinConfig;

struct NinelineReelResult {
    float BetRatio = 0;  // 0 while the reel is free
    bool IsHype = false; // everything depends on it
};

struct NinelineSpinResult : PuzzleSpinResultBase {
    MultiRowArrangeType GetMultiRowArrangeType() const override { return MultiRowArrangeType::Type_Vertical; }

    PerReel<NinelineReelResult> ReelResultDic;
    int LastSpinTimes = 0;      // respins that are left after this one
    std::vector<int> StopIndex; // reels that have landed a bonus bet, ascending
    int NeedReelCount = 0;      // reels that were free before it
    int SeveralIndex = -1;      // the first free reel, if all ratios were multiplied; else -1
};

// Bonus bets stay on their reels, the others spin again, and each that lands gives back all respins. At times
// all ratios that lie there are multiplied.
class CoreNinelineReSpin : public CoreOfState<::SmallGameState::NinelineReSpin> {
public:
    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;

    const std::vector<NinelineSpinResult>& GameResult() const { return _result; }
    // The machine's spin that shows one of them. A screen full of bonus bets wins the jackpot.
    std::shared_ptr<CoreSpinResult> Roll(CoreMachine& machine, const NinelineSpinResult& respin) const;
    double TotalRatio() const;                                       // that the player has won in the end
    const std::vector<float>& WinRatio() const { return _winRatio; } // the same by reel; 0 for an empty one
    int TargetReelStopedCount() const { return _targetReelStopedCount; } // reels that were to be filled

    MachineTestIndieGameResult TakePrize(CoreMachine& machine, std::uint64_t betAmount) override;
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    void InitAllReels(const CoreSpinResult& trigger);
    void GenerateSpinResult();
    bool RollSeveral() const;
    int GetReelStopedCount() const;

    const NinelineReSpinConfig* _gameConfig = nullptr;
    CoreMachine* _machine = nullptr;
    std::vector<NinelineSpinResult> _result;
    std::vector<float> _winRatio;
    int _bonusBetSymbol = 0; // its number in the symbol table

    // While the respins are calculated.
    std::uint64_t _betAmount = 0;
    int _lastSpinTimes = 0;
    int _targetReelStopedCount = 0;
    RespinCycle _cycle;
    std::vector<int> _severalList; // how many ratios each multiplication has hit
};
