#include "activities/double_special_win/DoubleSpecialWinActivityController.h"

#include "activities/double_special_win/DoubleSpecialWinViews.h"
#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/StoreTipsExtraGrid.h"

namespace {

// Templates in the event's bundle.
constexpr const char *kTagName = "DoubleSpecialWinTag", *kStoreExtraBuffName = "StoreExtraBuff",
                     *kTipExtraGridName = "TipExtraGrid", *kStoreBackgroundName = "StoreBackGround";
constexpr const char* kProducts[] = {"1", "2", "3", "4", "5", "6"}; // that wear a badge

} // namespace

void DoubleSpecialWinActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &DoubleSpecialWinActivityController::OnActivityStateChange);
    events.AddListener(this, &DoubleSpecialWinActivityController::OnSceneLoadFinish);
    if (ActivityManager::Opened<DoubleSpecialWinActivity>())
        ActivityOpen();
}

void DoubleSpecialWinActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::DoubleSpecialWin)
        return;
    _store.Clear();
    _tag.Remove();
    if (event.IsOpening)
        ActivityOpen();
}

void DoubleSpecialWinActivityController::ActivityOpen() {
    auto& activity = *ActivityManager::Opened<DoubleSpecialWinActivity>();
    activity.OnBuffStateChange.Add(this, &DoubleSpecialWinActivityController::Refresh);
    activity.OnAddBuff.Add(this, &DoubleSpecialWinActivityController::TryRegisterTipExtraGrid);
    _tag.Show(activity.PathOf(kTagName), activity.ActivityData.PriorityLevel);
    _store.AddGround(activity.PathOf(kStoreBackgroundName));
    for (const char* product : kProducts)
        _store.AddBuff(product, activity.PathOf(kStoreExtraBuffName));
    Refresh();
}

void DoubleSpecialWinActivityController::Refresh() {
    const auto* activity = ActivityManager::Opened<DoubleSpecialWinActivity>();
    if (!activity)
        return;
    const DoubleSpecialWinBuff state = activity->GetBuffState();
    const std::uint64_t end = DoubleSpecialWinActivity::EndOfToday();
    if (_tag)
        _tag->RefreshActiveState(state, end);
    if (engine::Node* ground = _store.Ground())
        ground->Get<DoubleSpecialWinStoreBackGround>()->Refresh(state == DoubleSpecialWinBuff::CanAdd, end);
    for (const auto& [product, buffs] : _store.Buffs()) {
        for (const auto& buff : buffs)
            buff->SetActive(state == DoubleSpecialWinBuff::CanAdd);
    }
}

void DoubleSpecialWinActivityController::TryRegisterTipExtraGrid() {
    if (_tipExtraGrid)
        _tipExtraGrid->GetNode().Destroy();
    if (const engine::Node* grid = UIUtility::CreateObj(
            ActivityManager::Opened<DoubleSpecialWinActivity>()->PathOf(kTipExtraGridName)))
        _tipExtraGrid = grid->Get<StoreTipsExtraGrid>();
    StoreTipsExtraGridContainer::Instance().AddGrid(_tipExtraGrid);
}
