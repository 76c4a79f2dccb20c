#include "activities/winning_boost/WinningBoostActivityController.h"

#include "activities/rules/ActivityManager.h"
#include "activities/windows/ActivityPopViews.h"
#include "activities/winning_boost/WinningBoostViews.h"
#include "activities/winning_boost/rules/WinningBoostActivity.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/BuffStates.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserSocial.h"

using engine::Node;

namespace {

// Templates in the event's bundle.
constexpr const char *kEntranceName = "WinningBoostEntrance",
                     *kCollectWindowName = "WinningBoostCollectWindow",
                     *kStoreBackGroundName = "WinningBoostStoreBackground",
                     *kStoreBuffName = "WinningBoostStoreBuff", *kInfoWindowName = "WinningBoostInfoWindow",
                     *kActivityViewName = "WinningBoostActivityView", *kGuidanceName = "WinningBoostGuidance";
constexpr std::uint64_t kGuidancePause = 300; // seconds

// Null unless its machine shows.
WinningBoostActivity* WorkingActivity() {
    auto* activity = ActivityManager::Opened<WinningBoostActivity>();
    return activity && activity->CanActivityWork() ? activity : nullptr;
}

template <class Window>
Window* TryPop(const char* name) {
    const WinningBoostActivity* activity = WorkingActivity();
    Node* window = activity ? PopWindowManager::Instance()->TryPopWindow(activity->PathOf(name)) : nullptr;
    return window ? window->Get<Window>() : nullptr;
}

WinningBoostBuff Buff() {
    return UserBasicData::Instance().GetWinningBoostBuff();
}

} // namespace

void WinningBoostActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &WinningBoostActivityController::OnActivityStateChange);
    events.AddListener(this, &WinningBoostActivityController::OnPayMachineStateRefresh);
    events.AddListener(this, &WinningBoostActivityController::OnAfterFinishedScene);
    ActivityOpen();
}

// While the game loads, and during any login, the player's records may still give way to others.
void WinningBoostActivityController::Tick() {
    if (ScenesController::GetCurrSceneName() == ScenesController::StartLoadingSceneName ||
        !NetworkTimeHelper::Instance().IsServerTimeGetted() ||
        UserLoginStateHelper::IsLoginWorkflowStatePending())
        return;
    if (!WinningBoostActivity::IsNowAmongActivityDuration()) {
        WinningBoostActivity::MailRewardsOfLastActivity();
    } else if (WinningBoostActivity::IsBuffOver()) {
        TryPopCollectWindow(Buff().rewardCredits);
        WinningBoostActivity::CollectRewards();
    }
}

void WinningBoostActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::WinningBoost)
        return;
    if (event.IsOpening)
        ActivityOpen();
    else
        ActivityClose();
}

void WinningBoostActivityController::ActivityOpen() {
    WinningBoostActivity* activity = WorkingActivity();
    if (!activity || _entrance)
        return;
    activity->OnWinningBoostBuffStateChange.Add(this, &WinningBoostActivityController::UpdateEntranceView);
    const ActivityData& data = activity->ActivityData;
    _entrance.Show(activity->PathOf(kEntranceName), data.PriorityLevel);
    if (const Node* ground = _store.AddGround(activity->PathOf(kStoreBackGroundName)))
        ground->Get<WinningBoostStoreBackground>()->coundown->Init(
            static_cast<std::uint64_t>(data.EndDate), "ENDING IN SECONDS!");
    for (const WinningBoostData& row : activity->Datas()) {
        if (const Node* buff =
                _store.AddBuff(std::to_string(row.ProductID), activity->PathOf(kStoreBuffName))) {
            auto* badge = buff->Get<WinningBoostStoreBuff>();
            badge->Init(row.StoreBuffParms);
            badge->ratio = row.Buff;
        }
    }
    UpdateEntranceView();
}

void WinningBoostActivityController::ActivityClose() {
    _entrance.Remove();
    _store.Clear();
    _hasPopedCollectWindow = false;
    _nextCanShowGuidanceStamp = 0;
}

// After the windows that the lobby opens by itself.
void WinningBoostActivityController::OnAfterFinishedScene(const AfterFinishedSceneEvent& event) {
    UpdateEntranceView();
    if (event.SceneName == ScenesController::MainMapSceneName)
        TryPopGuidance(/*force=*/false);
}

void WinningBoostActivityController::UpdateEntranceView() {
    using enum WinningBoostEntranceState;
    const WinningBoostActivity* activity = WorkingActivity();
    if (!activity || !_entrance)
        return;
    const WinningBoostBuff buff = Buff();
    const std::string scene = ScenesController::GetCurrSceneName();
    if (scene == ScenesController::MainMapSceneName)
        _entrance->UpdateView(buff, MainMap, static_cast<std::uint64_t>(activity->ActivityData.EndDate));
    else if (
        scene == ScenesController::GameSceneName &&
        activity->CanUseBuffAt(MachineController::Instance().Name()))
        _entrance->UpdateView(buff, buff.IsValid() ? MachineUnlock : MachineLock, buff.endTimeStamp);
    else
        _entrance->UpdateView(buff, Hide, 0);
}

void WinningBoostActivityController::OnEntranceClick() {
    if (Buff().IsValid())
        TryPopActivityView();
    else
        TryPopGuidance(/*force=*/true);
}

void WinningBoostActivityController::TryPopInfoWindow() {
    if (auto* window = TryPop<DiscountPopView>(kInfoWindowName)) {
        WindowManager::Instance().ClearAllWindows();
        window->Open();
    }
}

void WinningBoostActivityController::TryPopActivityView() {
    const WinningBoostActivity* activity = WorkingActivity();
    if (!activity)
        return;
    const WinningBoostBuff buff = Buff();
    const auto row = std::ranges::find(activity->Datas(), buff.returnRatio, &WinningBoostData::Buff);
    if (row == activity->Datas().end())
        return; // the table has changed since
    if (auto* window = TryPop<WinningBoostActivityView>(kActivityViewName)) {
        WindowManager::Instance().ClearAllWindows();
        window->ShowBuff(buff, *row);
    }
}

void WinningBoostActivityController::TryPopGuidance(bool force) {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    if (!force && (now < _nextCanShowGuidanceStamp || Buff().IsValid()))
        return;
    if (auto* window = TryPop<WinningBoostActivityView>(kGuidanceName)) {
        _nextCanShowGuidanceStamp = now + kGuidancePause;
        window->Init(static_cast<std::uint64_t>(WorkingActivity()->ActivityData.EndDate));
    }
}

// Once in a run. Later buffs only send their mail.
void WinningBoostActivityController::TryPopCollectWindow(std::uint64_t credits) {
    if (credits == 0 || _hasPopedCollectWindow)
        return;
    if (auto* window = TryPop<WinningBoostCollectWindow>(kCollectWindowName)) {
        window->TryShow(credits);
        _hasPopedCollectWindow = true;
    }
}
