#include "core/spin/AdrenergicConfig.h"

AdrenergicConfig::AdrenergicConfig(
    const std::shared_ptr<const AdrenergicSettingSheet>& settings,
    const std::shared_ptr<const AdrenergicTrendsSheet>& trends)
    : SheetConfigBase(settings) {
    if (!trends)
        return;
    // Rows of one trend follow each other; the first one says which strategy it belongs to.
    const auto& rows = trends->DataArray;
    for (auto first = rows.begin(); first != rows.end();) {
        const auto end =
            std::find_if(first, rows.end(), [&](const auto& row) { return row.Id != first->Id; });
        if (first->AdrenergicStrategyCategory != AdrenergicStrategyCategory::Count)
            _strategys[static_cast<int>(first->AdrenergicStrategyCategory)].emplace_back(first, end);
        first = end;
    }
}
