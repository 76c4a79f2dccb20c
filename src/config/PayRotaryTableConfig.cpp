/*
 * Gives the prizes and chances of a wheel whose levels have columns of their own. Two arrays of
 * member pointers lead from a level to its column, level 1 at index 0, so one piece of code serves
 * each level. Prizes pass through ListSheet, which inflates them for the player, while chances
 * come straight from the rows.
 */
#include "config/PayRotaryTableConfig.h"

#include "config/NumericalInflationController.h"

#include <cmath>
#include <numeric>

namespace {

using Cell = PayRotaryTableData;

// Of each level.
constexpr std::int64_t Cell::*kBonuses[] = {&Cell::Bonus, &Cell::Bonus2, &Cell::Bonus3, &Cell::Bonus4};
constexpr std::pair<const char*, std::vector<float> Cell::*> kProbs[] = {
    {"Prob", &Cell::Prob}, {"Prob2", &Cell::Prob2}, {"Prob3", &Cell::Prob3}, {"Prob4", &Cell::Prob4}};

} // namespace

void PayRotaryTableConfig::Check(const std::vector<Cell>& rows, const TellMistake& tell) {
    const float angles = std::transform_reduce(
        rows.begin(), rows.end(), 0.0f, std::plus(), [](const Cell& cell) { return cell.Angle; });
    // Leaves room for the rounding of a sum of floats.
    if (std::abs(angles - 360) > 0.01f)
        tell(0, "Angle", "all must be 360 together");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // The lists below are in the order of rows, so the place in a list is the BonusID of its
        // cell.
        if (rows[row].BonusID != static_cast<int>(row))
            tell(row, "BonusID", "must be " + std::to_string(row) + ": it tells where the wheel stops");
    }
    for (const auto& [column, probs] : kProbs) {
        const std::size_t days = rows.empty() ? 0 : (rows[0].*probs).size();
        // One sum for each day, over all cells: lists of 0.3, 0.5 and 0.7, 0.5 give 1 and 1.
        std::vector<double> sums(days);
        for (std::size_t row = 0; row < rows.size(); ++row) {
            const std::vector<float>& list = rows[row].*probs;
            // Lists of other lengths cannot be added day by day, so the first one ends the check.
            // An empty one is refused because GetProbListById takes the last entry for late days.
            if (list.size() != days || list.empty())
                return tell(row, column, "all cells need as many as the first");
            std::ranges::transform(sums, list, sums.begin(), std::plus());
        }
        if (std::ranges::any_of(sums, [](double sum) { return std::abs(sum - 1) > 0.0001; }))
            tell(0, column, "all cells must be 1 together");
    }
}

std::vector<Cell> PayRotaryTableConfig::ListSheet() const {
    // Inflating 1 gives the bare ratio, which is then the same for all prizes.
    const Decimal ratio = NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, 1);
    // A copy, so that the table keeps the prizes from which each call starts.
    std::vector<Cell> cells = Rows();
    for (Cell& cell : cells) {
        for (const auto bonus : kBonuses)
            cell.*bonus = (ratio * (cell.*bonus)).Truncate<std::int64_t>();
    }
    return cells;
}

std::vector<std::int64_t> PayRotaryTableConfig::GetBonusListById(int wheelLevel) const {
    std::vector<std::int64_t> list;
    if (wheelLevel >= 1 && wheelLevel <= std::ssize(kBonuses))
        std::ranges::transform(ListSheet(), std::back_inserter(list), kBonuses[wheelLevel - 1]);
    return list;
}

std::vector<float> PayRotaryTableConfig::GetProbListById(int wheelLevel, int dayType) const {
    std::vector<float> list;
    if (wheelLevel < 1 || wheelLevel > std::ssize(kProbs))
        return list;
    for (const Cell& cell : Rows()) {
        const std::vector<float>& days = cell.*kProbs[wheelLevel - 1].second;
        // Days beyond the list have the chances of its last day: with 7 entries, dayType 9 reads
        // index 6.
        list.push_back(days[std::min(static_cast<std::size_t>(dayType), days.size() - 1)]);
    }
    return list;
}
