#pragma once
#include "framework/SimpleSingleton.h"
#include "utility/DateTime.h"

// When spins give twice the experience: on one day of each week, and for some hours to players who come back
// after days away. These hours end with the run. The settings DoubleLevelUpOn and DoubleLevelUpDay choose the
// day, the rows doubleLevelUp_HOURS of the table LocalNotification the hours.
class DoubleLevelUpHelper : public SimpleSingleton<DoubleLevelUpHelper> {
public:
    bool IsInDouble() const;
    bool ShouldShowBill() const; // on the double day and its eve
    std::chrono::weekday DoubleDay() const;
    int DaysLeft() const; // until the double day; 0 all through it

    // Gives the player the hours that are due. Else the days away count from now on.
    bool TryStartHours();
    int Hours() const { return _hours; } // that were given last; 0 if none

private:
    bool InDoubleHours() const;

    int _hours = 0;
    DateTime _showTime; // when they began
};
