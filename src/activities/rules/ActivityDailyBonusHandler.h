#pragma once
#include "activities/rules/ActivityBase.h"
#include "progress/rules/RewardNode.h"
#include "utility/DateTime.h"

#include <vector>

struct ActivityDailyBonusData {
    std::vector<int> rewardIds; // in the table Rewards, one for each day of the calendar
    bool breakSign = false;     // a missed day begins anew
};

// The calendar of a timed event: a reward for each of its days, once a day of the player's own calendar,
// until the last one is taken. Each run of the event begins with the first. An event that has one derives
// from this and keeps both values in the player's records.
class ActivityDailyBonusHandler : public engine::Object {
public:
    ActivityDailyBonusHandler(const ActivityBase& activity, ActivityDailyBonusData data)
        : _activity(&activity), _data(std::move(data)) {}

    bool CanGainBonus(); // never before the server has told the time
    void GetDayBonus();  // pays today's, if it is still to be had

    int TotalDays() const { return static_cast<int>(_data.rewardIds.size()); }
    std::vector<RewardNode> GetReward(int day) const; // days count from 0; nothing after the last one
    std::int64_t GetMinRewardValue(int day) const;    // -1 if there is nothing

    virtual int WhichDay() const = 0; // the next one
    virtual DateTime LastGainDate() const = 0;

protected:
    virtual void SetWhichDay(int day) = 0;
    virtual void SetLastGainDate(DateTime date) = 0;

private:
    void AdjustWhichDay();

    engine::Ref<const ActivityBase> _activity;
    const ActivityDailyBonusData _data;
};
