#pragma once
#include "engine/core/Object.h"
#include "tables/ActivityData.h"

class ActivityDailyBonusHandler;

// A timed event while it is open. What a type of event does beyond telling so is a class derived from this,
// with a line in ActivityManager.cpp. Every opening makes a new object, also when the player's data are
// loaded again: what has to last is in the player's records.
class ActivityBase : public engine::Object {
public:
    explicit ActivityBase(const ::ActivityData& data) : ActivityData(data) {}

    // False if it can't open: then nobody has heard of it.
    virtual bool OpenActivity();
    virtual void CloseActivity() { Tell(/*isOpening=*/false, /*isFirst=*/false); }

    // Whether this run is new to the player. Runs differ in their StartDate: a row comes again with the same
    // ID. FreshData begins a new one.
    virtual bool IsFirstOpen() const { return true; }
    virtual void FreshData() {}
    virtual void Tick(float /*seconds*/) {} // every frame

    // Its windows and its place among the billboards of the lobby.
    virtual bool CanBillBoard() const { return true; }
    virtual bool ShouldPopActiveWindow() const; // once a day, for those who may see it there, too

    // Its calendar of daily rewards, if it has one.
    virtual ActivityDailyBonusHandler* DailyBonusHandler() const { return nullptr; }

    // Of one of its views: the template with this name in its bundle.
    std::string PathOf(const std::string& view) const { return PathOf(ActivityData, view); }
    static std::string PathOf(const ::ActivityData& data, const std::string& view);

    const ::ActivityData ActivityData; // its row of the schedule

private:
    void Tell(bool isOpening, bool isFirst) const;
};
