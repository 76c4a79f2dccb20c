#include "activities/windows/DiscountActivityController.h"

#include "activities/rules/ActivityBase.h"
#include "events/ActivityEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/packages/StoreExtraManager.h"

void DiscountActivityController::Init() {
    TovrelEventManager::instance().AddListener(this, &DiscountActivityController::OnActivityStateChange);
}

void DiscountActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::Discount)
        return;
    StoreExtraManager& store = StoreExtraManager::Instance();
    if (_background)
        store.UnregisteActivityBackGround(_background);
    const ActivityData& data = *event.ActivityData;
    if (!event.IsOpening || data.Param.empty())
        return;
    _background = UIUtility::CreateObj(ActivityBase::PathOf(data, data.Param));
    if (!_background)
        return;
    std::vector<SimpleCountDown*> countDowns;
    _background->GetAllBelow(countDowns);
    for (SimpleCountDown* countDown : countDowns)
        countDown->Init(static_cast<std::uint64_t>(data.EndDate));
    store.RegisteActivityBackGround(_background);
}
