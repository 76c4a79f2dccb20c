/*
 * Shows a cash back event that is tied to one machine: in the store, as an icon and in a window.
 * When the event opens, UpdateViews dresses the store and decides on the icon; a change of its
 * state first clears both, so nothing of a former run stays. Purchases that bring a buff add a
 * line to the store's tips.
 */
#include "activities/cashback_machine/PayMachineCashBackActivityController.h"

#include "activities/cashback_machine/PayMachineCashBackActivityView.h"
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "core/spin/PlayedMachine.h"
#include "events/ActivityEvents.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "store/StoreTipsExtraGrid.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"

#include <cstdio>

namespace {

// In the event's bundle.
constexpr const char *kAssetName = "Active_PayMachineCollector",
                     *kEntranceAssetName = "Active_PayMachineCashbackActivityEntrance",
                     *kBackgroundName = "Active_CashBackBackground", *kBuffName = "Active_CashBackBuff";

std::string FormatShare(float share) { // 0.1 is 10.00%
    // Two decimals in each case: 0.055 is 5.50%, where CashBackActivityBaseView::FormatShare gives
    // 5.5%. snprintf cuts what is longer than 15 characters.
    char text[16];
    std::snprintf(text, sizeof text, "%.2f%%", share * 100);
    return text;
}

// In the lobby, and in the event's machine, once the player may play that.
bool ShouldShowEntrance(const PayMachineCashBackActivity& activity) {
    const ScenesController& scenes = ScenesController::Instance();
    // PlayedMachine matters in the game scene alone; in the lobby it is enough that the machine is
    // shown and unlocked.
    return activity.IsMachineShown() &&
        MachineUnlockManager::Instance().CheckMachineUnlock(activity.MachineName()) &&
        (scenes.IsInMainMapScene() ||
         (scenes.IsInGameScene() && PlayedMachine::Instance().Name == activity.MachineName()));
}

} // namespace

void PayMachineCashBackActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PayMachineCashBackActivityController::OnActivityStateChange);
    events.AddListener(this, &PayMachineCashBackActivityController::OnLoadSceneFinished);
    events.AddListener(this, &PayMachineCashBackActivityController::RefreshMapMachines);
    events.AddListener(this, &PayMachineCashBackActivityController::OnBuySuccess);
}

void PayMachineCashBackActivityController::TryPopCashBackView() {
    const auto* activity = ActivityManager::Opened<PayMachineCashBackActivity>();
    // One window at a time; if none came at the last try, _view is empty and the next call tries
    // again.
    if (!activity || _view)
        return;
    _view = PopWindowManager::Instance()->TryPopWindow(activity->PathOf(kAssetName));
    if (_view)
        _view->Get<PayMachineCashBackActivityView>()->Open();
}

void PayMachineCashBackActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::CashbackOpenMachine)
        return;
    // Clearing comes first even at an opening: TryRegisterStore adds only where the store has
    // nothing yet, so old decorations would keep new ones out.
    UnRegisterAll();
    if (event.IsOpening)
        UpdateViews();
}

void PayMachineCashBackActivityController::UpdateViews() {
    if (const auto* activity = ActivityManager::Opened<PayMachineCashBackActivity>()) {
        TryRegisterStore(*activity);
        UpdateEntrance(*activity);
    }
}

void PayMachineCashBackActivityController::OnBuySuccess(const BuySuccessEvent& event) {
    // Other purchases give no buff and leave the tips as they are. A share of 0.055 for 30 minutes
    // reads 5.5% back, for 30 mins.
    if (const auto buff = PayMachineCashBackActivity::GetBoughtBuff(*event.Purchase)) {
        StoreTipsExtraGridContainer::Instance().AddGrid(
            CashBackActivityBaseView::FormatShare(buff->Share) + " back",
            "for " + std::to_string(buff->Minutes) + " mins",
            "Images/Icons/cashback");
    }
}

void PayMachineCashBackActivityController::UpdateEntrance(const PayMachineCashBackActivity& activity) {
    if (ShouldShowEntrance(activity))
        _entrance.Show(activity.PathOf(kEntranceAssetName), activity.ActivityData.PriorityLevel);
    else
        _entrance.Remove();
}

void PayMachineCashBackActivityController::TryRegisterStore(const PayMachineCashBackActivity& activity) {
    if (!activity.IsMachineShown())
        return;
    const ActivityData& data = activity.ActivityData;
    // Background and buffs are checked apart, each for being there already, so that a second call
    // adds nothing twice. The background needs a Prefab in the event's data, the buffs an
    // ActivityValue.
    if (!_store.Ground() && !data.Prefab.empty())
        _store.AddGround(activity.PathOf(kBackgroundName));
    if (!_store.Buffs().empty() || data.ActivityValue.empty())
        return;
    for (const CashbackOpenMachineActivityData& row : activity.Buffs()) {
        // The row's ID as text is both the store's key and the product the buff is given: ID 7,
        // Buff 0.1 and Time 30 lead to 10.00%, 30mins and 7.
        const std::string product = std::to_string(row.ID);
        if (const engine::Node* buff = _store.AddBuff(product, activity.PathOf(kBuffName)))
            buff->Get<CashBackStoreBuff>()->Init(
                {FormatShare(row.Buff), std::to_string(row.Time) + "mins", product});
    }
}

void PayMachineCashBackActivityController::UnRegisterAll() {
    _store.Clear();
    _entrance.Remove();
}
