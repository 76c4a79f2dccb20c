/*
 * Picks the dice game to offer for a win and checks the table of games. Rows form ladders of
 * credit ranges, each ended by a row whose Maxreward is 0. Check tests each ladder by itself,
 * while GetDiceDataByOptions walks the rows in order and carries the lower bound from one to the
 * next, so the order of rows matters.
 */
#include "config/DiceConfig.h"

#include "config/Bands.h"
#include "config/NumericalInflationController.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

#include <cmath>

void DiceConfig::Check(const std::vector<DiceData>& rows, const TellMistake& tell) {
    std::size_t first = 0;
    do {
        const auto last = std::ranges::find(rows.begin() + first, rows.end(), 0, &DiceData::Maxreward);
        const std::vector<DiceData> ladder(rows.begin() + first, last == rows.end() ? last : last + 1);
        CheckBands(
            ladder,
            &DiceData::Minreward,
            &DiceData::Maxreward,
            std::int64_t{1},
            [&](std::size_t row, const std::string& column, const std::string& text) {
                // CheckBands counts rows within the ladder; adding first makes that a row of the
                // table.
                tell(first + row, column, text);
            });
        // A ladder has at least one row while rows are left, so the loop ends; an empty table gets
        // one pass with an empty ladder.
        first += ladder.size();
    } while (first < rows.size());
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const std::vector<std::string> chances = StringUtility::Split(rows[row].Probability);
        float sum = 0;
        for (const std::string& chance : chances)
            sum += NumberText::Read<float>(chance).value_or(0);
        // Leaves room for the rounding of float sums. An unreadable chance counts as 0.
        if (std::abs(sum - 1) > 0.0001f)
            tell(row, "Probability", "all must be 1 together");
        if (chances.size() != rows[row].GameResult.size())
            tell(row, "Probability", "there must be one for each GameResult");
    }
}

const DiceData* DiceConfig::GetDiceDataByOptions(std::uint64_t credits, float radio, int leastDice) const {
    const Decimal ratio = NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, 1);
    std::uint64_t min = Rows().empty() ? 0 : static_cast<std::uint64_t>(Rows().front().Minreward);
    // With a ratio of 2, limits of 100 and 300 give ranges up to 200 and from 201 to 600. The
    // bound moves on even if a row fails for radio or leastDice.
    for (const DiceData& row : Rows()) {
        const std::uint64_t max = row.Maxreward > 0 ? (ratio * row.Maxreward).Truncate()
                                                    : std::numeric_limits<std::uint64_t>::max();
        if (min <= credits && credits <= max && radio >= row.MinRatio && row.DiceNum >= leastDice)
            return &row;
        min = max + 1; // 0 behind a range without an end
    }
    return nullptr;
}

int DiceConfig::GetIAPIdByDifferentUser(const DiceData& data) {
    return UserBasicData::Instance().IsPayUser() ? data.PayUserIAPId : data.IAPId;
}
