/*
 * Keeps the event's icon in machines up to date and opens the event's window. State changes,
 * purchases, loaded scenes and spins lead to UpdateEntrance, which works out anew from the open
 * event, the scene and the machine whether the icon belongs there. The window's collect button
 * comes back here through OnClick_Collect.
 */
#include "activities/cashback/CashBackActivityController.h"

#include "activities/cashback/CashBackActivityEntrance.h"
#include "activities/cashback/CashBackActivityView.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "events/ActivityEvents.h"
#include "events/CreditsEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(CashBackBillboard)

namespace {

constexpr const char *kAssetName = "CashBackView", *kEntranceAssetName = "CashBackEntrance"; // in the bundle

} // namespace

void CashBackActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &CashBackActivityController::OnActivityStateChange);
    events.AddListener(this, &CashBackActivityController::OnBuySuccess);
    events.AddListener(this, &CashBackActivityController::OnLoadSceneFinished);
    MachineController::Instance().EnterMachineEventHandle.Add(
        this, [this](const std::string&, CoreMachine&) { EnterMachine(); });
}

void CashBackActivityController::TryPopCashBackView() {
    const auto* event = ActivityManager::Opened<CashBackActivity>();
    auto& shown = Instance()._cashBackActivityView;
    // A click while the window is open must not bring a second one.
    if (!event || shown)
        return;
    // If no window comes, _cashBackActivityView stays empty and a later click can try again.
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow(event->PathOf(kAssetName))) {
        shown = window->Get<CashBackActivityView>();
        shown->Init(*event);
    }
}

void CashBackActivityController::OnClick_Collect() {
    // The prize has to be 0 before the icon is updated: CouldCollect then holds again, and the
    // icon goes from collecting back to progress.
    CashBackActivity::Collect();
    Instance().UpdateEntrance();
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

// What has counted shows once the banner has gone.
void CashBackActivityController::EnterMachine() {
    MachineController::Instance().PostSpinHandler.Add(
        this, [this](const CoreSpinResult&, const GameData&) { UpdateEntrance(); });
}

void CashBackActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType::CashBack)
        UpdateEntrance();
}

void CashBackActivityController::UpdateEntrance() {
    const auto* event = ActivityManager::Opened<CashBackActivity>();
    // The order matters: a null event ends the test before CountsIn, and the machine's name is
    // asked for in the game scene alone. An event without a list of machines counts in all of
    // them.
    const bool counts = event && ScenesController::GetCurrSceneName() == ScenesController::GameSceneName &&
        event->CountsIn(MachineController::Instance().Name());
    if (!counts) {
        _entrance.Remove();
        return;
    }
    _entrance.Show(event->PathOf(kEntranceAssetName), event->ActivityData.PriorityLevel);
    if (_entrance)
        _entrance->UpdateView(*event);
}
