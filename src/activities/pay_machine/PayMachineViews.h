#pragma once
#include "activities/windows/ActivityBillboards.h"

class SimpleCountDown;

// The icon of machines that are still locked. It tells how to open them.
class PayMachineActivityEntrance : public engine::Component {
    COMPONENT(PayMachineActivityEntrance, engine::Component)
public:
    void SetTimerEndTime(std::uint64_t endTime); // seconds since 1970, UTC
    void OnClick();

private:
    engine::Ref<SimpleCountDown> _countDown;
};

class PayMachineBillboard : public ActivityBillboard { // the same in the lobby's carousel
    COMPONENT(PayMachineBillboard, ActivityBillboard)
    void OnBoardClick() override;
};
