/*
 * Holds the rules of the dice offer that keep no state of their own: whether the player is in a
 * pause, which total a roll gets, and which faces add up to it. The faces are made to fit a given
 * total and don't influence it.
 */
#include "store/rules/DiceHelper.h"

#include "framework/NetworkTimeHelper.h"
#include "tables/DiceData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"
#include "utility/StringParsing.h"

#include <numeric>

namespace {

constexpr int kMostPips = 6;
constexpr std::chrono::days kPauseAfterClosing{3}, kPauseAfterPaying{1};

} // namespace

// Either way: a clock that was ahead may have noted a moment that is still to come.
bool DiceHelper::UserInNoDisturbState() {
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    return abs(now - device.LastCloseDicePageDate.Get()) < kPauseAfterClosing ||
        abs(now - device.LastPayForDiceDate.Get()) < kPauseAfterPaying;
}

int DiceHelper::PlayDiceResult(const DiceData& dice) {
    std::vector<float> chances;
    // Unreadable chances count as 0 instead of being skipped, since chances and results are
    // matched by index.
    for (const std::string& chance : StringUtility::Split(dice.Probability))
        chances.push_back(NumberText::Read<float>(chance).value_or(0));
    std::vector<int> indexes(dice.GameResult.size());
    std::iota(indexes.begin(), indexes.end(), 0);
    const int drawn =
        RandomUtility::RollSingleIntByRatios(RandomUtility::SharedGenerator(), indexes, chances);
    return dice.GameResult[static_cast<std::size_t>(drawn)];
}

// The total must lie between diceCount and 6 * diceCount, or a range comes out empty. For two dice
// and 9 the first gets 3 to 6; if it shows 4, the last can only be 5.
std::vector<int> DiceHelper::CalculateResultByDiceCount(int diceCount, int total) {
    std::vector<int> faces;
    for (int others = diceCount - 1; others >= 0; --others) { // which must be able to show the rest
        const int least = std::max(total - kMostPips * others, 1), most = std::min(total - others, kMostPips);
        faces.push_back(RandomUtility::RandomRangeWithoutRandomGenerator(least, most + 1));
        total -= faces.back();
    }
    return faces;
}
