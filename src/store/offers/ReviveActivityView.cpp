/*
 * Turns an offer from the revive manager into a window that sells back lost credits. The offer is
 * stored in the view before it opens; during a round the opening waits until the win is
 * registered, as that may change the loss or undo it. Show fills in the figures. The window goes
 * when a granted purchase settles the loss, when a delayed one takes the product off sale, or when
 * the player confirms that he wants to leave.
 */
#include "store/offers/ReviveActivityView.h"

#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/StoreManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    ReviveActivityView,
    FIELD(_confirmCloseWidget),
    FIELD(_curBalance),
    FIELD(_lastBalance),
    FIELD(_time),
    FIELD(_lost),
    FIELD(_lostWhenClosed),
    FIELD(_price),
    OPERATION(OnBuyButtonDown),
    OPERATION(OnCloseButtonDown),
    OPERATION(OnContinueButtonDown))

namespace {

// The loss counts as settled once no credits are left to buy back. Show and OnPurchaseGranted both
// rely on this.
bool IsSettled() {
    return UserBasicData::Instance().reviveCanBuyCreditCount.Get() == 0;
}

} // namespace

void ReviveActivityView::Init() {
    ReviveActivityManager& offers = ReviveActivityManager::Instance();
    // Connected before Init, so that an offer raised from there would already find its listener.
    // The manager stands as the owner because the handler is static and no view exists yet.
    offers.OnTargetAchieveCall.Add(&offers, TryPopReviveWindow);
    offers.Init();
}

void ReviveActivityView::TryPopReviveWindow(const ReviveOffer& offer) {
    Node* node = UIManager::Instance().LoadPopupAtPath("Map/Revive/RevivePopWindow");
    auto* view = node ? node->Get<ReviveActivityView>() : nullptr;
    // A window that is open or queued keeps the offer it has; a new one must not change the
    // figures under it.
    if (!view || WindowManager::Instance().IsOpeningOrWaiting(view->_info))
        return;
    view->_offer = offer;
    if (UserBasicData::Instance().IsInRound)
        TovrelEventManager::instance().AddListener(view, &ReviveActivityView::OnRoundEnd);
    else
        view->Open();
}

// The bet that was the last straw may have started a bonus game, and win all of it back.
void ReviveActivityView::OnRoundEnd(const RegisterWinAmountEvent&) {
    // One win is enough. Left in place, the listener would shift the figures again at the next
    // one.
    TovrelEventManager::instance().RemoveListener(this, &ReviveActivityView::OnRoundEnd);
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    if (credits >= _offer.LastCredits)
        return;
    // Moves both figures by the same amount, so the loss stays equal: with 1000 before and 200
    // after, a win that brings 500 gives 1000 + 300 = 1300 and 500, still 800 lost. Credits must
    // be overwritten last, since the sum needs its old value.
    _offer.LastCredits += credits - _offer.Credits; // as much as before would come back
    _offer.Credits = credits;
    Open();
}

void ReviveActivityView::OnStart() {
    SetBackAction([this] {
        // With the question already on screen, going back once more counts as a yes.
        if (_confirmCloseWidget->IsActive())
            Close();
        else
            OnCloseButtonDown();
    });
    StoreManager::Instance().OnPurchaseGrantedEvent.Add(this, &ReviveActivityView::OnPurchaseGranted);
    StoreManager::Instance().OnPurchaseDelayedEvent.Add(this, [this] {
        if (IsLive() && !StoreManager::IsForSale(_offer.ProductId))
            Close();
    });
}

void ReviveActivityView::Show() {
    PopUpControler::Show();
    const bool isOffered = !_offer.ProductId.empty(); // testers also look at it without an offer
    if (isOffered && IsSettled())                     // while the window waited for its turn
        return Close();
    StoreManager::Instance().InitStore();
    _confirmCloseWidget->SetActive(false);
    // Rounds up to whole minutes: 60 seconds give 119 / 60 = 1, 61 give 2. An offer of 0 seconds
    // gives 0 and shares the text for one minute.
    const std::uint64_t minutes = (_offer.Seconds + 59) / 60;
    _time->text = minutes <= 1 ? "A minute ago" : std::to_string(minutes) + " minutes ago";
    _curBalance->text = StringUtility::FormatNumberString(_offer.Credits, true, true);
    _lastBalance->text = StringUtility::FormatNumberString(_offer.LastCredits, true, true);
    _lost->text = _lostWhenClosed->text = StringUtility::FormatNumberStringWithComma(Lost());
    _price->text = StringUtility::GetPriceTextByProductIap(
        IAPCatalogConfig::Instance().FindIAPItemByID(_offer.ProductId));
    AnalysisManager::Instance().TrackRevivePrimaryWindowOpen(Lost());
}

void ReviveActivityView::OnBuyButtonDown() {
    StoreManager::Instance().InitiatePurchase(_offer.ProductId);
}

void ReviveActivityView::OnCloseButtonDown() {
    _confirmCloseWidget->SetActive(true);
    AnalysisManager::Instance().TrackReviveSecondaryWindowOpen(Lost());
}

void ReviveActivityView::OnContinueButtonDown() {
    _confirmCloseWidget->SetActive(false);
}

// A late payment may be for an earlier loss. It settles this one, too.
void ReviveActivityView::OnPurchaseGranted(const IAPData&) {
    if (IsLive() && IsSettled())
        Close();
}
