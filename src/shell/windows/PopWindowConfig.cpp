/*
 * Tries to open windows at set moments: when asked for a given time, when a scene has loaded, and
 * when the player is out of credits. For a given time, the schedule picks and sorts the windows,
 * and a table turns each one into the function that tries to show it; entering the lobby goes the
 * same way. Out-of-credits offers and icons are plain lists of functions, called from first to
 * last. These functions return nothing, so one that opens a window doesn't keep the next from
 * being called. Init connects the scene and credit events.
 */
#include "shell/windows/PopWindowConfig.h"

#include "activities/windows/ActivityWindowManager.h"
#include "ads/UIADSBase.h"
#include "ads/rules/RewardADSManager.h"
#include "config/GroupConfig.h"
#include "config/UiWindowsConfig.h"
#include "config/UserGroup.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/SceneEvents.h"
#include "framework/FrameTimer.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/notifications/NotificationManager.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "missions/rules/PassManager.h"
#include "progress/levels/DoubleLevelUpIcon.h"
#include "progress/levels/DoubleLevelUpNotify.h"
#include "store/StoreController.h"
#include "store/offers/OneTimeOfferView.h"
#include "store/offers/SpecialOfferController.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/offers/SuperVipController.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

// The button to the friends shows the window.
void OfferLogin() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // A newcomer isn't asked: only the time is written down, as if the login had just been
    // offered.
    if (device.IsFirstEnterGame || UserGroup::IsFirstDay())
        device.LastPopFaceBookLogin = NetworkTimeHelper::Instance().GetNowTime();
    else
        TovrelEventManager::instance().Raise(FaceBookLoginPopEvent());
}

// After the windows that others open as the same scene begins, which the invitation would cover.
void InviteToReminders() {
    FrameTimer::Instance().WaitForFrame([] { NotificationManager::Instance().CheckIfNeedPopTip(); });
}

void OfferAd() {
    // Two rows of the table lead here, so a list with both LoginAds_Free and LoginAds_New makes
    // two tries.
    RewardADSManager::Instance().TryPopRewardAd(ADSOpenSourceType::LoginAds, ADSPopWindowType::WatchAd);
}

// What tries to show a window of the table UiWindows. Each knows by itself whether it is due.
struct ShowWindowAction {
    UiWindow window;
    void (*tryShow)();
};
// The order of rows doesn't matter, as the schedule sorts the windows. Each window needs one row
// at most, since the search stops at the first match. The functions are plain pointers, so a
// lambda here can't capture anything.
constexpr ShowWindowAction kShowWindowActions[] = {
    {UiWindow::FacebookLigin, OfferLogin},
    {UiWindow::BecomeVip, SpecialOfferHelper::TryShowSpecialWindow},
    {UiWindow::Activity, [] { ActivityWindowManager::Instance().TryShow(); }},
    {UiWindow::DailyBonus, [] { PopWindowManager::Instance()->TryPopDailyBonus(); }},
    {UiWindow::DoubleLvUpNotify, DoubleLevelUpNotify::TryShow},
    {UiWindow::PassIntro, [] { PassManager::Instance().CheckIfNeedShowIntroWindow(); }},
    {UiWindow::LoginAds_Free, OfferAd},
    {UiWindow::LoginAds_New, OfferAd},
    {UiWindow::SpecialOffer,
     [] { OneTimeOfferView::TryShowSpecialOffer(OneTimeOfferManager::ShowPosition::Login); }},
    {UiWindow::SuperVIPCard, SuperVipController::TryShow},
    {UiWindow::FailAds, UIADSFailed::TryShow},
    {UiWindow::BigWinReward, BigWinAds::TryShowBigWinReward},
    {UiWindow::NotificationTip, InviteToReminders},
};

// What a player without credits is offered, the most important first.
constexpr void (*kOutOfCreditsOffers[])() = {
    StoreController::TryShowOOCStore,
    [] { NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/false); },
    SpecialOfferController::OnOutOfCredits,
    [] {
        RewardADSManager::Instance().TryPopRewardAd(
            ADSOpenSourceType::OutofCredits, ADSPopWindowType::WatchAd);
    },
};

// Small icons of running offers, in lobby and machines.
constexpr void (*kOfferIcons[])() = {
    DoubleLevelUpIcon::TryShow,
    SpecialOfferHelper::TryShowIcon,
};

} // namespace

void PopWindowConfig::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PopWindowConfig::OnLoadSceneFinished);
    events.AddListener(this, &PopWindowConfig::OnOutOfCredits);
}

void PopWindowConfig::ShowWindowsAtTime(ShowWindowTime time) {
    const UiWindowsConfig& schedule = UiWindowsConfig::Instance();
    // The group's windows limit the list before it is sorted, so a window outside the group never
    // reaches its function.
    std::vector<UiWindow> windows =
        schedule.GetWindowsByShowTime(time, GroupConfig::Instance().GetAvailabelWindows());
    schedule.SortUIWindowList(windows);
    for (const UiWindow window : windows) {
        const auto* action = std::ranges::find(kShowWindowActions, window, &ShowWindowAction::window);
        // SpecialOffer can open only during the first call of a run. In the lobby, the call for
        // Everytime comes first, so the one for FirstDayEnterMap already counts as late.
        const bool isTooLate = window == UiWindow::SpecialOffer && _haveShownWindows;
        // A scheduled window without a row is passed over silently, and the rest of the list goes
        // on.
        if (action == std::end(kShowWindowActions) || isTooLate)
            continue;
        // The log tells that a window was tried, not that it opened.
        LogUtility::Log("[PopWindow] ShowWindow: ", engine::NameOf(window));
        action->tryShow();
    }
    // Set even if the list was empty or nothing opened: what counts is the call, not a window.
    _haveShownWindows = true;
}

void PopWindowConfig::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const bool isLobby = event.SceneName == ScenesController::MainMapSceneName;
    // The record is looked up only after a return from the game scene; from elsewhere the first
    // test ends it.
    const bool isRatingDue = event.PreviousSceneName == ScenesController::GameSceneName &&
        ScoreAppSystem::Instance().CheckUserScoredRecord();
    if (isLobby) {
        ShowWindowsAtTime(ShowWindowTime::Everytime);
        // The login is raised directly only on a later visit of the day, and gives way to the
        // rating. Coming back from a machine with a rating due thus brings the windows for
        // Everytime, but no login from here.
        if (device.IsFirstLoginToday)
            ShowWindowsAtTime(ShowWindowTime::FirstDayEnterMap);
        else if (
            !device.IsFirstEnterGame && !isRatingDue &&
            GroupConfig::Instance().IsWindowAvailabe(UiWindow::FacebookLigin))
            TovrelEventManager::instance().Raise(FaceBookLoginPopEvent());
    }
    if (isLobby || event.SceneName == ScenesController::GameSceneName) {
        for (const auto tryShowIcon : kOfferIcons)
            tryShowIcon();
    }
}

void PopWindowConfig::OnOutOfCredits(const OutOfCreditsEvent&) {
    for (const auto tryOffer : kOutOfCreditsOffers)
        tryOffer();
}
