#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"

#include <cstdint>
#include <string>

// An outside campaign whose rewards players get for their moments coins.
struct MomentsItem {
    explicit MomentsItem(std::string id) : Id(std::move(id)) {}

    std::string Id, Name;
    std::uint64_t Price = 0; // moments coins

    // What the service of the campaigns tells.
    int RemainingCountInCurrentMonth = 0, RemainingCount = 0;
    std::string ImageUrl;
};

// Asks the service of the campaigns.
namespace MomentsAdapter {

// Calls back in any case. If the service tells nothing, the item has neither rewards nor a picture.
engine::Step GetRewardInfo(MomentsItem item, Callback<const MomentsItem&> callback);

} // namespace MomentsAdapter
