/*
 * Carries bonus-game state from spin to spin. Forced wins and odds are looked up by the current
 * RespinCount, which the owner must advance, while the methods that add to or reset collect
 * progress write it to the records at once.
 */
#include "core/spin/CoreSpinInput.h"

#include "core/spin/MachineRecords.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"

CoreFreeSpinData::CoreFreeSpinData(std::vector<float> hits, std::vector<float> stopProbs, int totalFixCount)
    : _hits(std::move(hits)), _stopProbs(std::move(stopProbs)), _totalFixCount(totalFixCount) {}

void CoreFreeSpinData::InitForceWinIndexList(IRandomGenerator& generator, int count) {
    if (_totalFixCount == 0)
        return;
    const std::vector<int> indexes = RandomUtility::RollIntList(generator, _totalFixCount, count);
    _forceWinIndexes.insert(_forceWinIndexes.end(), indexes.begin(), indexes.end());
}

bool CoreFreeSpinData::IsCurrentForceWinIndex() {
    const auto found = std::ranges::find(_forceWinIndexes, RespinCount);
    if (found == _forceWinIndexes.end())
        return false;
    // One entry goes per hit, so a number that is on the list twice answers yes twice.
    _forceWinIndexes.erase(found);
    return true;
}

// Spins that have started the run without a win have no odds for it: it wins nothing, and ends at once.
bool CoreFreeSpinData::RollFreeSpinWin(IRandomGenerator& generator) const {
    return generator.NextFloat() < ListUtility::GetOrLast(_hits, RespinCount, 0);
}
bool CoreFreeSpinData::RollFreeSpinStop(IRandomGenerator& generator) const {
    return generator.NextFloat() < ListUtility::GetOrLast(_stopProbs, RespinCount, 1);
}

void CoreCollectSpinData::AddCollectNum(int count) {
    // A full collection ignores further symbols; otherwise the sum is capped, so 8 of 10 plus 5 is
    // stored as 10.
    if (IsFinishCollect() || count == 0)
        return;
    _collectNum = std::min(_collectNum + count, _collectMax);
    _records->SetBetCollectNum(_name, _betAmount, _collectNum);
}

void CoreCollectSpinData::AddCollectCoins(std::uint64_t amount) {
    // The coins are stored by machine name alone, without the bet that the count is stored under.
    _collectCoins += amount;
    _records->SetCollectCoin(_name, _collectCoins);
}

void CoreCollectSpinData::ResetCollectNum() {
    _collectNum = 0;
    _collectCoins = 0;
    _records->SetBetCollectNum(_name, _betAmount, 0);
    _records->SetCollectCoin(_name, 0);
}
