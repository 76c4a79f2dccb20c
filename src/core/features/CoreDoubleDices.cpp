/*
 * Rolls a complete dice game in advance and then hands it out roll by roll.
 * CalculateAllRoundResult fills _results and closes with a seven, while TryRollDice moves
 * _tryGetIndex, up to which CurRatio adds the ratios. Init has to come first, as the chances,
 * weights and ratios are read from its config.
 */
#include "core/features/CoreDoubleDices.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"

void CoreDoubleDices::Init(CoreMachine& machine) {
    _basicConfig = machine.Config().GetSmallGameConfig<DoubleDicesConfig>(SmallGameState);
}

void CoreDoubleDices::Reset() {
    _results.clear();
    _tryGetIndex = 0;
}

void CoreDoubleDices::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t) {
    Reset();
    IRandomGenerator& generator = machine.Roller();
    // Counts tries instead of stored rolls, since a try may store nothing. At most 99 tries leave
    // room for the closing seven within kMostRolls.
    for (int roll = 1; roll < kMostRolls && RollContinue(generator); ++roll)
        GenerateDiceResult(generator, GetRandomDiceResult(generator));
    GenerateDiceResult(generator, 7);
}

bool CoreDoubleDices::RollContinue(IRandomGenerator& generator) const {
    const std::vector<float>& chances = RTPCtrlManager::Instance().SelectBonusTable(
        _basicConfig->NormalDoubleDicesStopProb, _basicConfig->LuckyDoubleDicesStopProb);
    // The chance to go on depends on how many rolls are stored already.
    return generator.NextFloat() < ListUtility::GetOrLast(chances, _results.size());
}

int CoreDoubleDices::GetRandomDiceResult(IRandomGenerator& generator) const {
    // The index drawn is the sum of the dice itself.
    return RandomUtility::RandomIndexByWeight(
        generator,
        RTPCtrlManager::Instance().SelectBonusTable(
            _basicConfig->NormalDoubleDicesResultProb, _basicConfig->LuckyDoubleDicesResultProb));
}

// All ways to throw the sum are equally likely. Without one, as where no sum has a weight, nothing is rolled.
void CoreDoubleDices::GenerateDiceResult(IRandomGenerator& generator, int sum) {
    if (sum < 2 || sum > 12)
        return;
    // The upper bound is left out. A sum of 9 gives a first die from 3 to 6, which keeps the
    // second within 6 to 3.
    const int first = RandomUtility::RollInt(generator, std::max(sum - 6, 1), std::min(sum, 7));
    const int times = static_cast<int>(_results.size());
    _results.push_back({first, sum - first, _basicConfig->DoubleDicesResultRatio[sum], times});
}

const DoubleDicesResult* CoreDoubleDices::TryRollDice() {
    return Stop() ? nullptr : &_results[_tryGetIndex++];
}

std::uint64_t CoreDoubleDices::SumOfRatios(int rolls) const {
    std::uint64_t sum = 0;
    for (int roll = 0; roll < rolls; ++roll)
        sum += _results[roll].Ratio;
    return sum;
}

std::optional<MachineTestIndieGameResult>
CoreDoubleDices::SimulateUserPlay(CoreMachine&, std::uint64_t betAmount) {
    MachineTestIndieGameResult played;
    // Takes all rolls that are left before CurRatio is read, so the win covers the whole game.
    // Rolls taken earlier count in it but are not in the text.
    while (const DoubleDicesResult* roll = TryRollDice())
        played.CustomData += std::to_string(roll->DiceResult()) + ":" + std::to_string(roll->Ratio) + "~";
    played.WinAmount = betAmount * CurRatio();
    return played;
}
