#pragma once
#include "tables/ActivityData.h"

// A timed event while it is open. What a type of event does beyond telling so is a class derived from this,
// with a line in ActivityManager.cpp.
class ActivityBase {
public:
    explicit ActivityBase(const ::ActivityData& data) : ActivityData(data) {}
    virtual ~ActivityBase() = default;

    virtual void OpenActivity();
    virtual void CloseActivity() { Tell(/*isOpening=*/false); }

    const ::ActivityData ActivityData; // its row of the schedule

private:
    void Tell(bool isOpening) const;
};
