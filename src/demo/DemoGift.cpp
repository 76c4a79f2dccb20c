#include "demo/DemoGift.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/StartOfDayCountDown.h"
#include "framework/TovrelEventManager.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(DemoGift, FIELD(_credits), FIELD(_ready), FIELD(_waiting), FIELD(_nextGift), OPERATION(OnTake))

void DemoGift::OnCreate() {
    StartOfDayCountDown::Instance().onStartOfDay.Add(this, &DemoGift::OnStartOfDay);
    World::Current().status.Add(this, "gift", [this] { return _ready->IsActive() ? "ready" : "taken"; });
    SetReady(true);
}

void DemoGift::OnTake() {
    SetReady(false);
    TovrelEventManager::instance().Raise(DemoGiftTaken{_credits, &GetNode()});
}

void DemoGift::OnStartOfDay() {
    SetReady(true);
}

void DemoGift::SetReady(bool value) {
    _ready->SetActive(value);
    _waiting->SetActive(!value);
    const auto today = DayOf(NetworkTimeHelper::Instance().GetNowTime());
    _nextGift->Init(TimeUtility::ConvertDateToTimeStamp(today + std::chrono::days(1)));
}
