#include "activities/windows/ActivityWindowManager.h"

#include "activities/ScheduledViews.h"
#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "ui/billboards/BillBoardBase.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"

using engine::Node;

namespace {

// It opens when its turn comes.
void TryPop(const std::string& path) {
    Node* view = PopWindowManager::Instance()->TryPopWindow(path);
    if (auto* window = ScheduledViews::Expect<PopUpControler>(view, path))
        window->Open();
}

} // namespace

void ActivityWindowManager::Init() {
    TovrelEventManager::instance().AddListener(this, &ActivityWindowManager::OnActivityStateChange);
    TovrelEventManager::instance().AddListener(this, &ActivityWindowManager::OnLoadSceneFinished);
}

void ActivityWindowManager::TryShow() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (!time.IsServerTimeGetted())
        return;
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    for (const auto& [type, activity] : ActivityManager::Instance().OpenedActivities()) {
        if (!activity->ShouldPopActiveWindow())
            continue;
        if (const std::string& window = activity->ActivityData.PopWindow; !window.empty())
            TryPop(activity->PathOf(window));
        (*records.LastPopActiveWindowTimeStamp)[type] = time.GetNowTimeStamp();
    }
    records.Save();
}

void ActivityWindowManager::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.IsOpening) {
        if (ScenesController::Instance().IsInMainMapScene())
            TryShowBillBoard(*ActivityManager::Instance().GetOpenedActivity(event.ActivityType));
        return;
    }
    if (const auto billBoard = _activityBillBoardBase.extract(event.ActivityType);
        billBoard && billBoard.mapped())
        BillBoardManager::Instance().Delete(*billBoard.mapped());
    TryShowActivityCloseWindow(*event.ActivityData);
}

void ActivityWindowManager::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    if (event.SceneName != ScenesController::MainMapSceneName)
        return;
    for (const auto& [type, activity] : ActivityManager::Instance().OpenedActivities())
        TryShowBillBoard(*activity);
}

void ActivityWindowManager::TryShowBillBoard(const ActivityBase& activity) {
    const ActivityData& data = activity.ActivityData;
    engine::Ref<BillBoardBase>& billBoard = _activityBillBoardBase[data.Type];
    if (billBoard || data.Billboard.empty() || !activity.CanBillBoard())
        return;
    const std::string path = activity.PathOf(data.Billboard);
    billBoard = ScheduledViews::Expect<BillBoardBase>(UIUtility::CreateObj(path), path);
    if (billBoard)
        BillBoardManager::Instance().Add(*billBoard);
}

// Not for an event that was taken from the schedule, or that closes only to open again.
void ActivityWindowManager::TryShowActivityCloseWindow(const ActivityData& data) {
    const bool isOver = NetworkTimeHelper::Instance().GetNowTimeStampLong() >= data.EndDate;
    if (isOver && !data.CloseWindow.empty() &&
        ScenesController::GetCurrSceneName() != ScenesController::StartLoadingSceneName)
        TryPop(ActivityBase::PathOf(data, data.CloseWindow));
}
