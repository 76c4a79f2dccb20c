/*
 * Fills the event's windows from the open CashBackActivity and the player's record.
 * CashBackActivityView gets its event through Init, sets what the button does and then opens
 * itself; the other two look the event up in Show and may find none. Buying goes through Pay, and
 * collecting through the controller, so that the icon follows.
 */
#include "activities/cashback/CashBackActivityView.h"

#include "activities/cashback/CashBackActivityController.h"
#include "activities/cashback/CashBackActivityEntrance.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "store/deals/DealItemExtraInfo.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/UserMachineData.h"

COMPONENT_TYPE(
    CashBackActivityView,
    FIELD(FreePanel),
    FIELD(PayPanel),
    FIELD(RightPanelInit),
    FIELD(RightPanel),
    FIELD(ProgressBar),
    FIELD(LvText),
    FIELD(BonusText),
    FIELD(PayBonusText),
    FIELD(PayReward),
    FIELD(PayButton),
    FIELD(actionButton))
COMPONENT_TYPE(CashBackPopUpWIndow, FIELD(CountDown), FIELD(PayReward), FIELD(PayButton))
COMPONENT_TYPE(CashBackView, FIELD(FreePanel), FIELD(PayPanel), FIELD(CountDown))

namespace {

// From the lobby into a machine that counts. In machines the player goes on where he is.
void GoSpin(const std::string& bundle) {
    if (!ScenesController::Instance().IsInMainMapScene())
        return;
    const std::string machine =
        bundle == "cashbacksuperbonusgame" ? "M56" : UserMachineData::Instance().CurrentMachine.Get();
    if (!machine.empty())
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
}

} // namespace

void CashBackActivityView::Init(const CashBackActivity& event) {
    const bool isPayed = CashBackActivity::IsPayed(), isWaiting = !event.CouldCollect();
    // Level 1 is displayed both before it is reached and while its prize waits, so the number
    // alone doesn't tell who is new. With 0 wins it is 0 + 1, with level 1 waiting it is 1 + 0.
    const bool isNew = !isWaiting && event.GetDisplayLevel() == 1; // no level has been reached
    FreePanel->SetActive(!isPayed);
    PayPanel->SetActive(isPayed);
    RightPanelInit->GetNode().SetActive(isNew);
    RightPanelInit->UpdateView(event);
    RightPanel->SetActive(!isNew);
    ProgressBar->UpdateProgress(event.GetProgress());
    LvText->text = "Lv." + std::to_string(event.GetDisplayLevel());
    BonusText->text = FormatShare(event.GetBonus());
    PayBonusText->text = "+" + FormatShare(event.GetPayBonus());
    PayReward->SetExtraInfo(event.ProductId());
    PayButton->clicked.Add(this, &CashBackActivityView::PayClick);
    // A waiting prize makes the button collect; otherwise it leads to a machine. The bundle's name
    // is copied into the callback, which therefore doesn't need the event at the click.
    _actionClick = isWaiting ? Callback<>(CashBackActivityController::OnClick_Collect)
                             : [bundle = event.ActivityData.BundleName] { GoSpin(bundle); };
    // isWaiting goes in as couldCollect, which is the opposite of the event's CouldCollect.
    InitView(
        static_cast<std::uint64_t>(event.ActivityData.EndDate),
        CashBackActivity::UnCollectPrize(),
        isWaiting);
    actionButton->clicked.Add(this, &CashBackActivityView::OnActionClick);
    Open();
}

void CashBackActivityView::PayClick() {
    // The event is looked up again, as it may have ended since Init.
    if (const auto* event = ActivityManager::Opened<CashBackActivity>())
        event->Pay();
    Close();
}

void CashBackPopUpWIndow::Show() {
    ActivityPopView::Show();
    const auto* event = ActivityManager::Opened<CashBackActivity>();
    if (!event)
        return; // testers look at the window at any time
    CountDown->Init(static_cast<std::uint64_t>(event->ActivityData.EndDate), "", [this] { Close(); });
    PayReward->SetExtraInfo(event->ProductId());
    PayButton->clicked.Add(this, &CashBackPopUpWIndow::OnGotoClick);
    // Players who have the ticket already need no offer, so the window closes again at once.
    if (CashBackActivity::IsPayed())
        Close();
}

void CashBackPopUpWIndow::Goto() {
    // Pay itself does nothing for players who have the ticket.
    if (const auto* event = ActivityManager::Opened<CashBackActivity>())
        event->Pay();
}

void CashBackView::Show() {
    PopUpWithExitButton::Show();
    FreePanel->SetActive(!CashBackActivity::IsPayed());
    PayPanel->SetActive(CashBackActivity::IsPayed());
    // The panels above come from the player's record and need no event; the count-down needs its
    // end date.
    if (const auto* event = ActivityManager::Opened<CashBackActivity>())
        CountDown->Init(static_cast<std::uint64_t>(event->ActivityData.EndDate), "", [this] { Close(); });
}
