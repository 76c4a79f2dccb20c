/*
 * Holds reports in the order of their arrival until someone takes them from the front.
 */
#include "sdk/analytics/ReportQueue.h"

#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserBasicData.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

constexpr std::size_t kMaxWaiting = 2000; // while nobody takes any, new ones are dropped

} // namespace

// Time and player are those of this moment, not of the sending, so a report made before the player
// is known keeps an empty one.
void ReportQueue::Add(ReportChannel channel, const std::string& name, nlohmann::ordered_json columns) {
    if (engine::World::Current().application.serverUrl.empty() || _waiting.size() >= kMaxWaiting)
        return;
    _waiting.push_back(
        {NetworkTimeHelper::Instance().GetNowTimeStamp(),
         UserBasicData::Instance().UDID,
         channel,
         name,
         std::move(columns)});
}

std::vector<Report> ReportQueue::Take(std::size_t limit) {
    // The default limit, -1, turns into the largest size, so everything is taken. With 250 waiting
    // and a limit of 100, 150 stay.
    const auto end = _waiting.begin() + std::min(limit, _waiting.size());
    std::vector<Report> taken(std::make_move_iterator(_waiting.begin()), std::make_move_iterator(end));
    _waiting.erase(_waiting.begin(), end);
    return taken;
}
