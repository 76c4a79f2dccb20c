/*
 * Turns the state of the cashback event into the texts and buttons of its window, its icon and its
 * badge in the store. The window and the icon keep no copy of that state: on every frame they ask
 * ActivityManager for the opened activity and write their texts anew, and without one they leave
 * them as they are. The window has one button, whose text and action are set together by what the
 * player can do next. The badge differs: it gets its texts once, through Init.
 */
#include "activities/cashback_machine/PayMachineCashBackActivityView.h"

#include "activities/cashback_machine/PayMachineCashBackActivityController.h"
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreController.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "utility/TimeUtility.h"

#include <cstdio>

COMPONENT_TYPE(
    PayMachineCashBackActivityView,
    FIELD(BonusText),
    FIELD(ActionText),
    FIELD(BuffCountDown),
    FIELD(ActivityCountDown))
COMPONENT_TYPE(
    PayMachineCashBackActivityEntrance,
    FIELD(CountDown),
    FIELD(BonusText),
    FIELD(CollectButton),
    OPERATION(OnClick))
COMPONENT_TYPE(CashBackStoreBuff, FIELD(buffText), FIELD(timeText))

namespace {

// Without a buff, what the best one has brought.
std::string FormatBonus(const PayMachineCashBackActivity& activity) {
    return CashBackActivityBaseView::FormatShare(
        activity.IsBuffActive() ? activity.Bonus() : activity.LastBonus());
}

// EndTime belongs to the last buff in line. With 10 minutes of a high share and 20 of a lower one
// behind it, this counts down from 30 minutes, while the bonus text shows the share that runs now.
std::string FormatBuffEnd(const PayMachineCashBackActivity& activity) {
    return TimeUtility::FormatCountDownDHMS(
        static_cast<std::int64_t>(TimeUtility::CountdownOfDateFromNowOn(activity.EndTime())));
}

std::string FormatActivityEnd() {
    const std::int64_t seconds =
        ActivityManager::Instance().GetActivityLastTime(ActivityType::CashbackOpenMachine);
    // Catches zero and negative rests too, so the last text before the event goes is 0h1m.
    if (seconds <= 60)
        return "0h1m";
    const int minutes = static_cast<int>(seconds / 60), hours = minutes / 60;
    char text[32];
    // Above one hour the minutes are dropped: 90000 seconds are 1500 minutes or 25 hours and read
    // 1d01h. Exactly 3600 still takes the other branch and reads 1h00m.
    if (seconds > 3600)
        std::snprintf(text, sizeof text, "%dd%02dh", hours / 24, hours % 24);
    else
        std::snprintf(text, sizeof text, "%dh%02dm", hours, minutes % 60);
    return text;
}

} // namespace

void PayMachineCashBackActivityView::Show() {
    UpdateView();
    CashBackActivityBaseView::Show();
}

void PayMachineCashBackActivityView::UpdateView() {
    const auto* activity = ActivityManager::Opened<PayMachineCashBackActivity>();
    if (!activity)
        return; // testers look at the window at any time
    UpdatePrize(activity->UnCollectPrize(), activity->CouldCollect());
    UpdateStatus(*activity);
    BonusText->text = FormatBonus(*activity);
    BuffCountDown->text = FormatBuffEnd(*activity);
    ActivityCountDown->text = FormatActivityEnd();
}

void PayMachineCashBackActivityView::UpdateStatus(const PayMachineCashBackActivity& activity) {
    // The order of the branches matters: earnings can wait to be collected while another buff
    // still runs, and then collecting comes first.
    if (activity.CouldCollect()) {
        ActionText->text = "COLLECT";
        // The action looks the activity up again, because the event may have closed between this
        // frame and the click.
        _actionClick = [] {
            if (auto* open = ActivityManager::Opened<PayMachineCashBackActivity>())
                open->CollectPrize();
        };
    } else if (activity.IsBuffActive()) {
        ActionText->text = "HURRY UP";
        // The name is copied into the action, which so needs no activity later. Outside the lobby
        // the click does nothing.
        _actionClick = [machine = activity.MachineName()] {
            if (ScenesController::Instance().IsInMainMapScene())
                TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
        };
    } else {
        ActionText->text = "ACTIVATE IT";
        _actionClick = [] { StoreController::Instance().TryShowBigStore(); };
    }
}

void PayMachineCashBackActivityEntrance::OnFrame() {
    const auto* activity = ActivityManager::Opened<PayMachineCashBackActivity>();
    if (!activity)
        return;
    BonusText->text = FormatBonus(*activity);
    CollectButton->SetActive(activity->CouldCollect());
    // Outside a machine the icon counts to the end of the event, inside one to the end of the
    // buffs.
    if (!ScenesController::Instance().IsInGameScene())
        CountDown->text = "Ends in: " + FormatActivityEnd();
    else
        CountDown->text = activity->IsBuffActive() ? FormatBuffEnd(*activity) : "NO TIME LEFT";
}

void PayMachineCashBackActivityEntrance::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    PayMachineCashBackActivityController::Instance().TryPopCashBackView();
}

void CashBackStoreBuff::Init(const std::vector<std::string>& texts) {
    // The base takes the texts first, as _parms is read right after it. Two are needed: the share,
    // then the time.
    StoreExtraBuff::Init(texts);
    buffText->text = _parms[0];
    timeText->text = _parms[1];
}
