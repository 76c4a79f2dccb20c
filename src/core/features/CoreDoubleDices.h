#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class DoubleDicesConfig;

struct DoubleDicesResult {
    int Dice1Value = 0, Dice2Value = 0;
    int Ratio = 0; // what their sum pays, in bets
    int Times = 0; // rolls before this one
    int DiceResult() const { return Dice1Value + Dice2Value; }
};

// Two dice that roll until they show seven. Each roll pays, also the last one.
class CoreDoubleDices : public CoreOfState<::SmallGameState::DoubleDices> {
public:
    static constexpr int kMostRolls = 100;

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    const DoubleDicesResult* TryRollDice(); // the next one; null after the last
    bool Stop() const { return _tryGetIndex == std::ssize(_results); }
    int GetIndex() const { return _tryGetIndex; } // rolls taken
    std::uint64_t CurRatio() const { return SumOfRatios(_tryGetIndex); }
    std::uint64_t TotalRatio() const { return SumOfRatios(static_cast<int>(_results.size())); }

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    bool RollContinue(IRandomGenerator& generator) const;
    int GetRandomDiceResult(IRandomGenerator& generator) const;
    void GenerateDiceResult(IRandomGenerator& generator, int sum);
    std::uint64_t SumOfRatios(int rolls) const;

    const DoubleDicesConfig* _basicConfig = nullptr;
    std::vector<DoubleDicesResult> _results;
    int _tryGetIndex = 0;
};
