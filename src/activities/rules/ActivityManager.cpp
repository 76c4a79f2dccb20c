#include "activities/rules/ActivityManager.h"

#include "activities/rules/DoubleHourBonusActivity.h"
#include "activities/rules/OpenMachineActivity.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TickPool.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/UserLevelSystem.h"

#include <algorithm>

namespace {

template <class Activity>
std::unique_ptr<ActivityBase> Make(const ActivityData& data) {
    return std::make_unique<Activity>(data);
}

// Events of other types stay closed.
const std::map<ActivityType, std::unique_ptr<ActivityBase> (*)(const ActivityData& data)> kActivities = {
    {ActivityType::OpenMachine, Make<OpenMachineActivity>},
    {ActivityType::DoubleHourBonus, Make<DoubleHourBonusActivity>},
};

} // namespace

void ActivityManager::Init() {
    TovrelEventManager::instance().AddListener(this, &ActivityManager::OnEnterMainMapScene);
    TovrelEventManager::instance().AddListener(this, &ActivityManager::OnUserDataLoad);
    ActivityAssetManager::Instance().DownloadSettingComplete.Add(
        this, &ActivityManager::TryOpenAllActivities);
}

void ActivityManager::TryOpenAllActivities() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (!time.IsServerTimeGetted() || !ActivityAssetManager::Instance().IsSettingDownloaded())
        return;
    std::map<ActivityType, ActivityData> due;
    for (const ActivityData& data : ActivityConfig::Instance().GetActivitiesByTime(time.GetNowTimeStamp())) {
        if (kActivities.contains(data.Type) && UserLevelSystem::Instance().Level() >= data.LevelLimit)
            due.emplace(data.Type, data); // the first one of each type
    }
    for (const auto& [type, data] : due) {
        const ActivityBase* open = GetOpenedActivity(type);
        if (open && open->ActivityData.ID == data.ID)
            continue;
        CloseActivity(type);
        OpenedActivities[type] = kActivities.at(type)(data);
        OpenedActivities[type]->OpenActivity();
    }
    for (const auto& [type, make] : kActivities) {
        if (!due.contains(type))
            CloseActivity(type);
    }
    WaitForNextChange();
}

ActivityBase* ActivityManager::GetOpenedActivity(ActivityType type) const {
    const auto found = OpenedActivities.find(type);
    return found == OpenedActivities.end() ? nullptr : found->second.get();
}

float ActivityManager::GetHourBonusFactor() const {
    const ActivityBase* activity = GetOpenedActivity(ActivityType::DoubleHourBonus);
    return activity ? static_cast<const DoubleHourBonusActivity*>(activity)->GetHourBonusFactor() : 1;
}

bool ActivityManager::IsAllActivitiesAssetsPrepared() const {
    return !NetworkTimeHelper::Instance().IsServerTimeGetted() ||
        AssetPreparedActivitiesCount() == CanOpenedActivitiesCount();
}

int ActivityManager::AssetPreparedActivitiesCount() const {
    return ActivityAssetManager::Instance().IsSettingDownloaded();
}

// Those who hear of it find it closed already.
void ActivityManager::CloseActivity(ActivityType type) {
    if (const auto closed = OpenedActivities.extract(type))
        closed.mapped()->CloseActivity();
}

// The last second of an event still belongs to it.
void ActivityManager::WaitForNextChange() {
    const std::int64_t now = NetworkTimeHelper::Instance().GetNowTimeStampLong();
    std::int64_t next = std::numeric_limits<std::int64_t>::max();
    for (const ActivityData& data : ActivityConfig::Instance().ActivityDatas()) {
        for (const std::int64_t change : {data.StartDate, data.EndDate}) {
            if (change > now)
                next = std::min(next, change + 1);
        }
    }
    TickPool& ticks = TickPool::Instance();
    ticks.UnRegisterTicker(_tickerIndex);
    _tickerIndex = ticks.RegisterTicker(static_cast<std::uint64_t>(next), [this] {
        _tickerIndex = TickPool::kNoTicker;
        TryOpenAllActivities();
    });
}

void ActivityManager::OnUserDataLoad(const UserDataLoadEvent&) {
    for (const auto& [type, make] : kActivities)
        CloseActivity(type);
    TryOpenAllActivities();
}
