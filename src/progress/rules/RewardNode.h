#pragma once
#include "tables/RewardType.h"
#include "utility/StringUtility.h"

// One thing that a player is given. What value and parameter mean depends on the type: kAddReward in
// RewardsManager.cpp.
struct RewardNode {
    int Id = 0; // in the table of rewards; 0 if it doesn't come from there
    ::RewardType RewardType = ::RewardType::None;
    std::int64_t RewardValue = 0;
    std::string RewardParam;
    std::string RewardDesc;    // as players read it
    std::string ShowedPrice{}; // in the store, where a feature tells it

    void SetAsCreditsReward(std::uint64_t credits, const CreditsFormateHandler& format = {}) {
        RewardType = ::RewardType::Credits;
        RewardValue = static_cast<std::int64_t>(credits);
        RewardDesc =
            format ? format(credits) : StringUtility::ConvertNumberToStringWithoutDot(credits) + " CREDITS";
    }
};
