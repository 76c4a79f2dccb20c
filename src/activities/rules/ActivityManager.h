#pragma once
#include "activities/rules/ActivityBase.h"
#include "assets/SettingBundles.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

struct BuySuccessEvent;
struct EnterMainMapSceneEvent;
struct UserDataLoadEvent;

// Opens and closes timed events as the schedule has them, one of each type at a time. It looks at the
// schedule when that has come, when an event begins or ends, when the player comes to the lobby, and anew for
// another player's data; if the server hasn't told the time by then, as soon as it does. In between nothing
// opens: a level just reached, or the content of an event that has just been downloaded, counts from the next
// visit to the lobby on.
class ActivityManager : public SimpleSingleton<ActivityManager> {
public:
    using Activities = std::map<ActivityType, std::unique_ptr<ActivityBase>>;

    void Init();
    void Tick(float seconds);
    void TryOpenAllActivities();                 // nothing happens before the server has told the time
    void OpenActivity(const ActivityData& data); // now, whatever the schedule says

    const Activities& OpenedActivities() const { return _openedActivities; }
    bool IsActivityOpen(ActivityType type) const { return GetOpenedActivity(type) != nullptr; }
    bool IsActivityOpen(int id) const;                        // of this row
    ActivityBase* GetOpenedActivity(ActivityType type) const; // null if there is none
    template <class Activity>
    static Activity* Opened() { // of this class
        for (const auto& [type, activity] : Instance()._openedActivities) {
            if (auto* opened = dynamic_cast<Activity*>(activity.get()))
                return opened;
        }
        return nullptr;
    }
    // What the schedule has now, whether it has opened for the player or not. None before the server has told
    // the time.
    std::optional<ActivityData> GetDueActivity(ActivityType type) const;
    std::int64_t GetActivityLastTime(ActivityType type) const; // seconds to go. -1: it is closed, 0: no end
    float GetCreditsFactor() const;                            // 1 without an event, as the next
    float GetHourBonusFactor() const;

    // What the loading screen waits for: the schedule, and what its events bring with them.
    bool IsAllActivitiesAssetsPrepared() const; // or there is no server
    int AssetPreparedActivitiesCount() const;
    int CanOpenedActivitiesCount() const { return _assets.AllAssetCount(); }

private:
    bool CheckActivity(const ActivityData& data);
    void CloseActivity(ActivityType type);
    void WaitForNextChange();
    void OnServerTime();
    void OnUserDataLoad(const UserDataLoadEvent& event);
    void OnEnterMainMapScene(const EnterMainMapSceneEvent&) { TryOpenAllActivities(); }
    void OnBuySuccess(const BuySuccessEvent& event);

    Activities _openedActivities;
    SettingBundles _assets;
    std::set<std::string> _bundles; // that events have needed in this run
    int _tickerIndex = -1;
    bool _waitsForTime = false; // to look at the schedule
};
