#include "sdk/analytics/ReportQueue.h"

#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"

#include <utility>

namespace {

constexpr std::size_t kMaxWaiting = 2000; // while nobody takes any, new ones are dropped

} // namespace

void ReportQueue::Add(ReportChannel channel, const std::string& name, nlohmann::ordered_json columns) {
    if (engine::World::Current().application.serverUrl.empty() || _waiting.size() >= kMaxWaiting)
        return;
    _waiting.push_back({NetworkTimeHelper::Instance().GetNowTimeStamp(), channel, name, std::move(columns)});
}

std::vector<Report> ReportQueue::Take() {
    return std::exchange(_waiting, {});
}
