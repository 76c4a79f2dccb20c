/*
 * Loads the table of events and keeps those that this build may open. Init asks for the settings,
 * and their arrival runs LoadData, which reloads the rows and filters them into _activityDatas.
 * The getters select copies from that list, so they find nothing before the first load. Check
 * stands apart and reports mistakes in rows through its callback.
 */
#include "config/ActivityConfig.h"

#include "BuildSettings.h"
#include "assets/ActivityAssetManager.h"
#include "utility/VersionUtility.h"

namespace {

template <class Fits>
std::vector<ActivityData> Select(const std::vector<ActivityData>& rows, Fits fits) {
    std::vector<ActivityData> selected;
    std::ranges::copy_if(rows, std::back_inserter(selected), fits);
    return selected;
}

} // namespace

void ActivityConfig::Check(const std::vector<ActivityData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const ActivityData& data = rows[row];
        // The count includes the row itself, so 1 is normal; when two rows share an ID, both are
        // reported.
        if (std::ranges::count(rows, data.ID, &ActivityData::ID) > 1)
            tell(row, "ID", "players' progress is kept by it: each event has a number of its own");
        for (const auto& [column, version] :
             {std::pair("MinVersion", &data.MinVersion), {"MaxVersion", &data.MaxVersion}}) {
            // An empty version is allowed and means no limit on that side.
            if (!version->empty() && !VersionUtility::GetVersionInfo(*version))
                tell(row, column, "must be a version such as 3.43.0");
        }
    }
}

void ActivityConfig::Init() {
    ActivityAssetManager& content = ActivityAssetManager::Instance();
    // Subscribed before the request, so that a completion during the call isn't missed.
    content.DownloadSettingComplete.Add(this, &ActivityConfig::LoadData);
    content.DownloadSetting();
}

void ActivityConfig::LoadData() {
    Reload();
    _activityDatas = Select(Rows(), CanOpenActivity);
}

bool ActivityConfig::CanOpenActivity(const ActivityData& data) {
    using VersionUtility::IsVersionHigher; // whether the second is
    const std::string version = BuildSettings::kVersion;
    // Both limits belong to the range: from 3.43.0 to 3.45.0, either of these builds passes and
    // 3.45.1 does not.
    return data.Type != ActivityType::None && data.Type != ActivityType::Count &&
        (data.MaxVersion.empty() || !IsVersionHigher(data.MaxVersion, version)) &&
        (data.MinVersion.empty() || !IsVersionHigher(version, data.MinVersion));
}

std::vector<ActivityData> ActivityConfig::GetActivitiesByType(ActivityType type) const {
    return Select(_activityDatas, [&](const ActivityData& data) { return data.Type == type; });
}

std::vector<ActivityData> ActivityConfig::GetActivitiesByTime(std::uint64_t timeStamp) const {
    const auto time = static_cast<std::int64_t>(timeStamp);
    return Select(_activityDatas, [&](const ActivityData& data) {
        // Both ends count, and an EndDate of 0 means no end: with 100 to 200, time 200 still fits
        // and 201 doesn't.
        return data.StartDate <= time && (data.EndDate == 0 || time <= data.EndDate);
    });
}
