#include "core/spin/RewardResultConfig.h"

RewardResultConfig::RewardResultConfig(std::shared_ptr<const RewardResultSheet> sheet)
    : _sheet(std::move(sheet)) {
    for (const RewardResultData& row : _sheet->DataArray)
        _rows[{row.payoutId, row.nearHitId}].push_back(&row);
}

const RewardResultConfig::Rows& RewardResultConfig::Find(int payoutId, int nearHitId) const {
    static const Rows none;
    const auto found = _rows.find({payoutId, nearHitId});
    return found == _rows.end() ? none : found->second;
}
