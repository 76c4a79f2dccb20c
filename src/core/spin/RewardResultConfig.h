#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/RewardResultData.h"

#include <map>
#include <memory>
#include <utility>
#include <vector>

// Stops worked out ahead for each pair of what the paying lines and the others show.
class RewardResultConfig {
public:
    static constexpr const char* Name = "RewardResult";
    using Rows = std::vector<const RewardResultData*>;

    explicit RewardResultConfig(std::shared_ptr<const RewardResultSheet> sheet);
    static StopIndexes GetStopIndexes(const RewardResultData& row) {
        return {row.reel1, row.reel2, row.reel3};
    }
    const Rows& Find(int payoutId, int nearHitId) const; // in the order of the sheet; empty if there are none

private:
    std::shared_ptr<const RewardResultSheet> _sheet;
    std::map<std::pair<int, int>, Rows> _rows;
};
