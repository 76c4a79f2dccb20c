#pragma once
#include "activities/rules/ActivityBase.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <memory>

struct EnterMainMapSceneEvent;
struct UserDataLoadEvent;

// Opens and closes timed events as the schedule has them, one of each type at a time. It looks at the
// schedule when that has come, when an event begins or ends, when the player comes to the lobby, and anew for
// another player's data. In between nothing opens, so a level just reached counts from the next visit to the
// lobby on.
class ActivityManager : public SimpleSingleton<ActivityManager> {
public:
    void Init();
    void TryOpenAllActivities(); // nothing happens before the server has told the time

    bool IsActivityOpen(ActivityType type) const { return GetOpenedActivity(type) != nullptr; }
    ActivityBase* GetOpenedActivity(ActivityType type) const; // null if there is none
    float GetHourBonusFactor() const;                         // 1 without an event

    // What the loading screen waits for: so far the schedule alone, since no event brings content of its own.
    bool IsAllActivitiesAssetsPrepared() const; // or there is no server
    int AssetPreparedActivitiesCount() const;
    int CanOpenedActivitiesCount() const { return 1; }

private:
    void CloseActivity(ActivityType type);
    void WaitForNextChange();
    void OnUserDataLoad(const UserDataLoadEvent& event);
    void OnEnterMainMapScene(const EnterMainMapSceneEvent&) { TryOpenAllActivities(); }

    std::map<ActivityType, std::unique_ptr<ActivityBase>> OpenedActivities;
    int _tickerIndex = -1;
};
