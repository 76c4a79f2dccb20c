/*
 * Turns a measure of a player into a class number. GetRepresent takes the measure's row by name,
 * finds where the value lies among the rising limits and reads the class at that position; Check
 * keeps the table in the shape this needs.
 */
#include "config/GroupRepresentConfig.h"

#include "framework/NetworkTimeHelper.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kValidDays = 7;
// In the order of GroupRepresent, whose values index it; the spelling must be that of the table's
// Model column.
constexpr const char* kModels[] = {"PayAmout", "PayCount", "HistoryMaxPay", "Spin", "Session"};

} // namespace

void GroupRepresentConfig::Check(const std::vector<GroupRepresentData>& rows, const TellMistake& tell) {
    for (const char* model : kModels) {
        if (std::ranges::count(rows, model, &GroupRepresentData::Model) != 1)
            tell(0, "Model", "there must be one row " + std::string(model));
    }
    if (rows.size() != std::size(kModels))
        tell(rows.size() - 1, "Model", "the game knows no such measure");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& limits = rows[row].RealValue;
        // Finds equal neighbours too, so the limits must rise strictly.
        if (std::ranges::adjacent_find(limits, std::greater_equal()) != limits.end())
            tell(row, "RealValue", "limits must rise");
        if (rows[row].PresentValue.size() != limits.size() + 1)
            tell(row, "PresentValue", "there must be one more than limits in RealValue");
    }
}

int GroupRepresentConfig::GetRepresent(int value, GroupRepresent type) const {
    const GroupRepresentData* row = GetDataByModel(kModels[static_cast<int>(type)]);
    // With limits {10, 50}, 9 gives position 0, 10 gives 1 and 50 gives 2. Values from the last
    // limit on need the extra PresentValue that Check demands.
    return row ? row->PresentValue[std::ranges::upper_bound(row->RealValue, value) - row->RealValue.begin()]
               : 0;
}

int GroupRepresentConfig::GetLen(GroupRepresent type) const {
    const GroupRepresentData* row = GetDataByModel(kModels[static_cast<int>(type)]);
    return row ? static_cast<int>(row->PresentValue.size()) : 0;
}

int GroupRepresentConfig::GetHasPayInValidPeriodRepresent(DateTime date) {
    return TimeUtility::DaysLeft(date, NetworkTimeHelper::Instance().GetNowTime()) < kValidDays;
}
