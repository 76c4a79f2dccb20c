#pragma once
#include "config/MapWheelConfig.h"
#include "framework/SimpleSingleton.h"

#include <cstdint>

enum class RewardType;

// The bonus that the lobby gives every hour, so that nobody has to stop for want of credits. It pays credits
// some times in a row, then a spin of the wheel, and begins anew. What it pays grows with the player's level
// and VIP level, and while an event doubles it.
class HourBonusManager : public SimpleSingleton<HourBonusManager> {
public:
    static constexpr int OriginInterval = 3600; // seconds

    bool CanGetHourBonus() const;                                // never before the server has told the time
    std::int64_t GetLeftTime() const;                            // seconds; negative when it is over
    int HourBonusInterval() const { return _hourBonusInterval; } // seconds from one to the next
    void SetIntervalRate(float rate);                            // of the wait; clubs shorten it

    int StepCount() const;
    int GetCurGotStep() const; // of the next reward, from 0
    RewardType GetCurRewardType() const;
    std::uint64_t GetHourBonusWithoutActive() const; // that a step with credits pays when there is no event
    RewardType GetReward();                          // pays at once, and tells what it was

    // Spins of the wheel that the player has won elsewhere. They change neither the step nor the wait.
    int FreeWheelBonusCount() const;
    void GainFreeWheelReward(); // pays one of them

    // The last spin of the wheel.
    MapWheel Wheel() const;
    int ResultWheelIndex = 0;
    std::uint64_t ResultWheelReward = 0;

private:
    std::uint64_t GetCreditsReward() const;
    std::uint64_t GetWheelReward();
    void Pay(RewardType type, std::uint64_t credits);

    int _hourBonusInterval = OriginInterval;
};
