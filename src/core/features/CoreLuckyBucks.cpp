/*
 * Rolls a game in which reels win bills one after another, with the outcome drawn before the
 * spins. CalculateAllRoundResult draws how many reels are to win, and each cycle then fixes which
 * spin wins and on how many reels. GenerateSpinResult carries that out, stores the spin and notes
 * each bill in _winRatio, from which the pay is taken. TryGetNextResult hands out the stored
 * spins.
 */
#include "core/features/CoreLuckyBucks.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/RandomUtility.h"

void CoreLuckyBucks::Init(CoreMachine& machine) {
    _gameConfig = machine.Config().GetSmallGameConfig<LuckyBucksConfig>(SmallGameState);
}

void CoreLuckyBucks::Reset() {
    _results.clear();
    _resultIndex = 0;
    _winRatio.clear();
}

void CoreLuckyBucks::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t) {
    Reset();
    IRandomGenerator& generator = machine.Roller();
    _lastSpinTimes = LuckyBucksConfig::InitRollTimes;
    _targetReelStopedCount = RandomUtility::RandomIndexByWeight(
        generator,
        RTPCtrlManager::Instance().SelectBonusTable(
            _gameConfig->StopCountWeights, _gameConfig->LuckyStopCountWeights));
    while (!IsFinish()) {
        // True at the start and after each win, as a win gives back all spins. The new cycle
        // covers only the reels still to win.
        if (_lastSpinTimes == LuckyBucksConfig::InitRollTimes)
            _cycle = RespinCycle::Roll(
                generator,
                LuckyBucksConfig::InitRollTimes,
                _targetReelStopedCount - ReelStopedCount(),
                _gameConfig->SingleWinCountWeights);
        GenerateSpinResult(generator);
    }
}

void CoreLuckyBucks::GenerateSpinResult(IRandomGenerator& generator) {
    std::vector<int> free;
    for (int reel = 0; reel < kReels; ++reel) {
        if (!_winRatio.contains(reel))
            free.push_back(reel);
    }
    LuckyBucksResult& result = _results.emplace_back();
    // Compared before the count is lowered: starting from 3, a RewardTimes of 2 makes the second
    // spin win.
    result.IsWin = _lastSpinTimes == _cycle.RewardTimes;
    const std::vector<int> landing =
        RandomUtility::RollList(generator, free, result.IsWin ? _cycle.RewardReelCount : 0);
    --_lastSpinTimes;
    for (const int reel : free) {
        LyckyBucksReelResult& stop = result.StopIndexs[reel];
        // Only the last free reel, on the last spin left. A reel that lands earlier in this loop
        // gives back the spins, and then there is no hype.
        stop.IsHype = reel == free.back() && _lastSpinTimes == 0;
        if (std::ranges::count(landing, reel) == 0) {
            stop.StopIndex = RandomUtility::RollSingleElement(generator, _gameConfig->BlackIndexs());
            continue;
        }
        stop.StopIndex = RollPrize(generator);
        // Also takes the reel out of the free ones for later spins.
        _winRatio[reel] = _gameConfig->BuckSymbols[stop.StopIndex];
        _lastSpinTimes = LuckyBucksConfig::InitRollTimes;
    }
    result.LastSpinTime = _lastSpinTimes;
}

// The weights count only places with a bill, so the drawn number is turned into a place on the
// strip. With 0, 5, 0, 10, 20, number 1 skips the blanks and the 5 and gives index 3. There must
// not be more weights than bills, or the index would be past the end.
int CoreLuckyBucks::RollPrize(IRandomGenerator& generator) const {
    int prize = RandomUtility::RandomIndexByWeight(
        generator,
        RTPCtrlManager::Instance().SelectBonusTable(
            _gameConfig->BuckStopWeights, _gameConfig->LuckyBuckStopWeights));
    const std::vector<int>& strip = _gameConfig->BuckSymbols;
    const auto found = std::ranges::find_if(strip, [&](int bill) { return bill > 0 && prize-- == 0; });
    return static_cast<int>(found - strip.begin());
}

const LuckyBucksResult* CoreLuckyBucks::TryGetNextResult() {
    return IsEnd() ? nullptr : &_results[_resultIndex++];
}

std::optional<MachineTestIndieGameResult>
CoreLuckyBucks::SimulateUserPlay(CoreMachine&, std::uint64_t betAmount) {
    while (TryGetNextResult())
        ;
    int ratio = 0;
    // Holds one bill for each winning reel: 5, 10 and 20 pay 35 bets.
    for (const auto& [reel, bill] : _winRatio)
        ratio += bill;
    return MachineTestIndieGameResult{
        betAmount * ratio,
        "TotalTimes : " + std::to_string(_results.size()) + ";TotalRatio : " + std::to_string(ratio) +
            ";RewardReelCount : " + std::to_string(_targetReelStopedCount)};
}
