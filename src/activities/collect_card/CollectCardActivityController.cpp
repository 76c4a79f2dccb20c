/*
 * Brings the card event into the store: a panel for each product that has cards, a background, and
 * an extra grid in the tips after a purchase. Changes of the event's state drive the first two:
 * whatever is registered is taken down, and an opening builds it again. Purchases take a path of
 * their own, as the cards are read from the purchase and the grid is made from a template path
 * kept since the last opening.
 */
#include "activities/collect_card/CollectCardActivityController.h"

#include "activities/ScheduledViews.h"
#include "activities/collect_card/CollectCardStoreExtra.h"
#include "activities/collect_card/rules/CollectCardActivity.h"
#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/StoreTipsExtraGrid.h"

namespace {

constexpr const char* kTipExtraGridName = "TipGiftCards"; // in the event's bundle

} // namespace

void CollectCardActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &CollectCardActivityController::OnActivityStateChange);
    events.AddListener(this, &CollectCardActivityController::OnBuySuccess);
    OpenActivity(); // it may have opened before
}

void CollectCardActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::CollectCard)
        return;
    // Done for an opening too: Init may already have registered the panels of this same event, and
    // they would be there twice.
    UnregisterStoreExtra();
    if (event.IsOpening)
        OpenActivity();
}

void CollectCardActivityController::OpenActivity() {
    const auto* activity = ActivityManager::Opened<CollectCardActivity>();
    if (!activity)
        return;
    // Kept as a member because a purchase can succeed when no activity is open that could be asked
    // for the path.
    _tipTemplate = activity->PathOf(kTipExtraGridName);
    RegisterStoreExtra(*activity);
    RegisterStoreBackground(*activity);
}

void CollectCardActivityController::RegisterStoreExtra(const CollectCardActivity& activity) {
    const std::string path = activity.PathOf(activity.ActivityData.Prefab);
    for (const std::string& id : activity.GetIAPIds()) {
        auto* panel = ScheduledViews::Expect<CollectCardStoreExtra>(UIUtility::CreateObj(path), path);
        // All panels come from the same path, so if one cannot be made, the others are not tried.
        // Those registered before stay in the map and are still taken down later.
        if (!panel)
            return;
        panel->InitItemView(activity.GetGiftInfoByIAPId(id));
        // The same list is needed again to unregister the panel, so it is kept by product.
        _storeRegisterObjects[id] = {&panel->GetNode()};
        StoreExtraManager::Instance().RegisteActivityExtraReward(id, _storeRegisterObjects[id]);
    }
}

// Its template counts down to the end of the event.
void CollectCardActivityController::RegisterStoreBackground(const CollectCardActivity& activity) {
    _background = UIUtility::CreateObj(activity.PathOf(activity.ActivityData.Param));
    StoreExtraManager::Instance().RegisteActivityBackGround(_background);
}

void CollectCardActivityController::UnregisterStoreExtra() {
    StoreExtraManager& store = StoreExtraManager::Instance();
    // The exchange empties the member at once while the loop runs over the old content, so a
    // second call finds no panels to unregister.
    for (const auto& [id, panels] : std::exchange(_storeRegisterObjects, {}))
        store.UnregisteActivityExtraReward(id, panels);
    store.UnregisteActivityBackGround(_background);
}

void CollectCardActivityController::OnBuySuccess(const PaySuccessEvent& event) {
    std::int64_t count = 0;
    // Cards of several kinds are added up: two of one and three of another show as +5. A purchase
    // without cards gives 0 and shows no grid.
    for (const RewardNode& card : CollectCardActivity::GetBoughtCards(*event.Purchase))
        count += card.RewardValue;
    if (count > 0)
        TryRegisterTipExtraGrid(count);
}

void CollectCardActivityController::TryRegisterTipExtraGrid(std::int64_t cardNumber) {
    // The grid of the purchase before goes first. After two purchases in a row there is one grid,
    // with the number of the later one and not the sum.
    if (_tipExtraGrid)
        _tipExtraGrid->GetNode().Destroy();
    const engine::Node* grid = UIUtility::CreateObj(_tipTemplate);
    if (!grid) // the payment has arrived when the event was over, and its views not here
        return;
    _tipExtraGrid = grid->Get<StoreTipsExtraGrid>();
    // Filled in before the container gets it, so it is handed over with its texts set.
    _tipExtraGrid->SetGrid("+" + std::to_string(cardNumber), "Zelvora Cards");
    StoreTipsExtraGridContainer::Instance().AddGrid(_tipExtraGrid);
}
