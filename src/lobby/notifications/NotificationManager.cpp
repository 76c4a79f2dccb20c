#include "lobby/notifications/NotificationManager.h"

#include "config/LocalNotificationConfig.h"
#include "engine/core/Node.h"
#include "events/SceneEvents.h"
#include "framework/FrameTimer.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "social/rules/MailInfoManager.h"
#include "ui/scenes/GameCycleListener.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/SimpleTipView.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserDeviceLocalData.h"

void NotificationManager::Init() {
    GameCycleListener::Instance().Event_GamePause.Add(this, &NotificationManager::OnGamePause);
    TovrelEventManager::instance().AddListener(this, &NotificationManager::OnWindowsClosed);
    // When the player comes back the server tells the time anew. Until then the gift would trust a clock that
    // he may have set.
    NetworkTimeHelper::Instance().ServerTimeHasGottenEvent.Add(
        this, &NotificationManager::CheckNotificationBonus);
    CheckNotificationBonus(); // at a start it has mostly told the time by now
}

void NotificationManager::ToggleNotificationSend(bool enable) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (!enable)
        device.NotificationOpenTime = 0;
    else if (time.IsServerTimeGetted() && device.NotificationOpenTime.Get() == 0)
        device.NotificationOpenTime = time.GetNowTimeStamp();
    if (device.NotificationToggle == enable)
        return;
    device.NotificationToggle = enable;
    Event_NotificationStateChanged.Raise();
}

void NotificationManager::GoToNotificationSetting() {
    LocalNotificationService::Instance().OpenSettings();
}

void NotificationManager::CheckIfNeedPopTip() {
    // An offer may have closed while the player still answers whether he pays.
    _waitsForWindows =
        WindowManager::Instance().IsThereOpeningWindow() || PopWindowManager::Instance()->IsTipShown();
    if (_waitsForWindows)
        return;
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const auto pause = NotificationMiscConfig::Instance().GetValue<std::uint64_t>("CD");
    // After a clock was set back this is a very long time, and the invitation comes.
    const std::uint64_t elapsed = now - device.LastNotificationTipTime;
    LogUtility::Log("CheckIfNeedPopTip: duration:", elapsed, "  cd:", pause);
    if (elapsed <= pause || IsNotificationWorking())
        return;
    device.LastNotificationTipTime = now;
    PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Notification/NotificationTipView");
}

// A button that leads on from a window closes it first, and opens the next one within the same frame. They
// also close when the player leaves the lobby, which asks again at the next visit.
void NotificationManager::OnWindowsClosed(const AllPopWindowsCloseEvent&) {
    if (!std::exchange(_waitsForWindows, false))
        return;
    FrameTimer::Instance().WaitForFrame([this] {
        const ScenesController& scenes = ScenesController::Instance();
        if (scenes.IsInMainMapScene() && !scenes.IsAsyncLoading())
            CheckIfNeedPopTip();
    });
}

bool NotificationManager::IsNotificationSettingEnable() const {
    return LocalNotificationService::Instance().IsPermitted();
}

bool NotificationManager::IsNotificationSendEnable() const {
    return UserDeviceLocalData::Instance().NotificationToggle;
}

void NotificationManager::OnGamePause(bool isAway) {
    const bool isPermitted = IsNotificationSettingEnable();
    if (isAway) {
        CheckNotificationBonus();
    } else {
        const bool mustThank = std::exchange(_waitForPopupThanksTip, false);
        if (isPermitted != _lastSetting) {
            ToggleNotificationSend(isPermitted);
            Event_NotificationStateChanged.Raise();
            if (isPermitted && mustThank)
                PopWindowManager::Instance()->PopTip<SimpleTipView>(
                    "Map/Notification/NotificationRewardTipView");
        }
    }
    _lastSetting = isPermitted;
}

void NotificationManager::CheckNotificationBonus() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    const std::uint64_t start = device.NotificationOpenTime;
    if (!IsNotificationWorking() || !time.IsServerTimeGetted() || start == 0)
        return;
    const std::uint64_t now = time.GetNowTimeStamp();
    if (now < start) {
        device.NotificationOpenTime = now; // noted by a wrong clock; the wait begins now
    } else if (now - start > NotificationMiscConfig::Instance().GetValue<std::uint64_t>("Duration")) {
        MailInfoManager::Instance().SendLocalNotificationRewardMail();
        device.NotificationOpenTime = now;
    }
}
