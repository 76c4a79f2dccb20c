#include "activities/windows/DiscountActivityController.h"

#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"

void DiscountActivityController::Init() {
    TovrelEventManager::instance().AddListener(this, &DiscountActivityController::OnActivityStateChange);
    if (const ActivityBase* sale = ActivityManager::Instance().GetOpenedActivity(ActivityType::Discount))
        AddGround(sale->ActivityData); // it has opened before
}

void DiscountActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::Discount)
        return;
    _store.Clear();
    if (event.IsOpening)
        AddGround(*event.ActivityData);
}

void DiscountActivityController::AddGround(const ActivityData& data) {
    if (data.Param.empty())
        return;
    engine::Node* ground = _store.AddGround(ActivityBase::PathOf(data, data.Param));
    if (!ground)
        return;
    std::vector<SimpleCountDown*> countDowns;
    ground->GetAllBelow(countDowns);
    for (SimpleCountDown* countDown : countDowns)
        countDown->Init(static_cast<std::uint64_t>(data.EndDate));
}
