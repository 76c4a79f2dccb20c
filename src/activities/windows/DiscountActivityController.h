#pragma once
#include "activities/ActivityStoreExtras.h"
#include "framework/SimpleSingleton.h"

struct ActivityData;
struct ActivityStateChangeEvent;

// While all packages of the store bring more, the event's ground lies behind them and counts down to its end.
class DiscountActivityController : public SimpleSingleton<DiscountActivityController> {
public:
    void Init();

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void AddGround(const ActivityData& data);

    ActivityStoreExtras _store;
};
