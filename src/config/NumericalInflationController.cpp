/*
 * Multiplies amounts by the ratio that the rule of their kind gives for a level. StepsAt counts
 * the thresholds reached, RatioAt makes a ratio of that count, and GetInflationLevel uses the
 * count alone. Check demands what they build on: rising thresholds for the binary search, and as
 * many ratios as thresholds, since one index serves both.
 */
#include "config/NumericalInflationController.h"

#include "userdata/UserBasicData.h"

namespace {

// How many thresholds the level has reached.
int StepsAt(const NumericalInflationRuleData& rule, int level) {
    // A threshold counts as soon as the level equals it: of 10, 20 and 30, level 20 has reached
    // two and level 9 none.
    const auto& levels = rule.ReachingCondition;
    return static_cast<int>(std::ranges::upper_bound(levels, level) - levels.begin());
}

// In single precision, as the ratios are.
float RatioAt(const NumericalInflationRuleData& rule, int level) {
    const int steps = StepsAt(rule, level);
    // Also keeps the index below from falling under 0.
    if (steps == 0)
        return 1;
    // Past the last threshold the ratio grows by whole spans, up to MaxLevel. With a last
    // threshold of 30 and ratio of 2, spans of 10 and 0.5 for each, level 57 has two spans and
    // gets 3. Below that threshold the difference is negative and adds nothing; a LevelSpan of 0
    // adds nothing either, and is never divided by.
    const int above = std::min(level, rule.MaxLevel) - rule.ReachingCondition.back();
    const int spans = above > 0 && rule.LevelSpan > 0 ? above / rule.LevelSpan : 0;
    return rule.InflationRatio[steps - 1] + rule.RatioPreSpan * static_cast<float>(spans);
}

} // namespace

void NumericalInflationController::Check(
    const std::vector<NumericalInflationRuleData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& levels = rows[row].ReachingCondition;
        // Finds neighbours of which the first is not smaller, so equal levels are refused, too.
        if (levels.empty() || std::ranges::adjacent_find(levels, std::greater_equal()) != levels.end())
            tell(row, "ReachingCondition", "there must be a level, and they must rise");
        if (rows[row].InflationRatio.size() != levels.size())
            tell(row, "InflationRatio", "there must be one for each level of ReachingCondition");
        if (!levels.empty() && rows[row].MaxLevel < levels.back())
            tell(row, "MaxLevel", "must not be below the last level of ReachingCondition");
        const InflatioType type = rows[row].InflationSystemType;
        if (std::ranges::count(rows, type, &NumericalInflationRuleData::InflationSystemType) > 1)
            tell(row, "InflationSystemType", "each kind has one rule");
    }
}

Decimal NumericalInflationController::InflateCredits(InflatioType type, Decimal amount, int level) const {
    const auto* rule = Find(&NumericalInflationRuleData::InflationSystemType, type);
    return rule ? amount * Decimal::FromSingle(RatioAt(*rule, level)) : amount;
}

Decimal NumericalInflationController::InflateCredits(InflatioType type, Decimal amount) const {
    return InflateCredits(type, amount, static_cast<int>(UserBasicData::Instance().UserLevel().Level));
}

int NumericalInflationController::GetInflationLevel(int level) const {
    const auto* rule = Find(&NumericalInflationRuleData::InflationSystemType, InflatioType::Rewards);
    return rule ? 1 + StepsAt(*rule, level) : 1;
}
