#pragma once
#include "config/ConfigTable.h"
#include "tables/ActivityData.h"

struct ActivitiesConfig {
    static constexpr const char *SubDir = "Activities/", *ExcelName = "ActivitiesSetting";
};

// When events are on. There are none before LoadData, which waits for the download of the schedule.
class ActivityConfig : public ConfigTable<ActivityConfig, ActivityData, ActivitiesConfig> {
public:
    static constexpr const char* Name = "Activity";
    static void Check(const std::vector<ActivityData>& rows, const TellMistake& tell);

    void Init(); // starts the download, and loads when it has ended, well or not
    void LoadData();

    // All that this version of the application can open, in the order of the schedule.
    const std::vector<ActivityData>& ActivityDatas() const { return _activityDatas; }
    static bool CanOpenActivity(const ActivityData& data);
    std::vector<ActivityData> GetActivitiesByType(ActivityType type) const;
    std::vector<ActivityData> GetActivitiesByTime(std::uint64_t timeStamp) const; // seconds since 1970

private:
    std::vector<ActivityData> _activityDatas;
};
