/*
 * Brings up the window of the chain of packs and takes its billboard away when no pack is left.
 * Closing the big store leads to SafePopChargeWindow, which checks the pause and the scene first,
 * while a click on the billboard goes straight to TryPopChargeWindow.
 */
#include "activities/charge/ChargeActivityController.h"

#include "activities/charge/ChargeActivityView.h"
#include "activities/charge/rules/ChargeActivity.h"
#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "store/BigStoreController.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(ChargeBillboard)

namespace {

constexpr const char* kChargeTemplatesName = "ChargeActivityPopWindow"; // in the event's bundle

} // namespace

void ChargeActivityController::Init() {
    BigStoreController::OnBigStoreClose().Add(this, &ChargeActivityController::SafePopChargeWindow);
}

void ChargeActivityController::SafePopChargeWindow() {
    const auto* activity = ActivityManager::Opened<ChargeActivity>();
    if (activity && activity->ShouldPopActiveWindow() && ScenesController::Instance().IsInMainMapScene())
        TryPopChargeWindow();
}

void ChargeActivityController::TryPopChargeWindow() {
    const auto* activity = ActivityManager::Opened<ChargeActivity>();
    if (!activity)
        return;
    // If the manager gives no window, Open is not run, so the pause before the next try does not
    // start either.
    if (engine::Node* window =
            PopWindowManager::Instance()->TryPopWindow(activity->PathOf(kChargeTemplatesName)))
        window->Get<ChargeActivityView>()->Open();
}

void ChargeBillboard::OnStart() {
    ActivityBillboard::OnStart();
    if (auto* activity = ActivityManager::Opened<ChargeActivity>())
        activity->OnActivityStateChange.Add(this, &ChargeBillboard::OnCloseBill);
}

void ChargeBillboard::OnCloseBill() {
    // The event comes after every pack taken, so the billboard must stay until the last one is.
    if (!ChargeActivity::CanBuy())
        BillBoardManager::Instance().Delete(*this);
}
