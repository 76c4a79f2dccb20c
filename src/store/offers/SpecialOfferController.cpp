/*
 * Picks the moments at which the one-time offer and the super offer are tried. Arriving in the
 * main map and leaving the store share one switch, which lets the super offer try at every second
 * of these moments. Running out of credits tries both and leaves the switch as it is.
 */
#include "store/offers/SpecialOfferController.h"

#include "events/SceneEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "store/offers/OneTimeOfferView.h"
#include "store/offers/SuperOfferPopWindow.h"
#include "store/rules/SuperOfferManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

using enum OneTimeOfferManager::ShowPosition;

namespace {

void TryShowSuperOffer() {
    if (!SuperOfferManager::CheckBaseConditions())
        return;
    LogUtility::Log("[Offer] super offer ", SuperOfferManager::GetProductID());
    UserBasicData::Instance().HasPopedSuperOffer = true;
    UIManager::Instance().ShowPopup<SuperOfferPopWindow>("Game/SuperOfferPopWindow");
}

} // namespace

void SpecialOfferController::Init() {
    TovrelEventManager::instance().AddListener(this, &SpecialOfferController::OnLoadSceneFinished);
}

void SpecialOfferController::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    if (event.SceneName != ScenesController::MainMapSceneName)
        return;
    OneTimeOfferView::TryShowSpecialOffer(InMainMap);
    TakeTurn();
}

void SpecialOfferController::OnCloseStore() {
    OneTimeOfferView::TryShowSpecialOffer(CloseStore);
    TakeTurn();
}

void SpecialOfferController::TakeTurn() {
    // Flipped before the test: it starts as false, so the first visit tries the super offer, the
    // second does not, the third does. A turn is used up even if the conditions refuse the offer.
    _isSuperOffersTurn = !_isSuperOffersTurn;
    if (_isSuperOffersTurn)
        TryShowSuperOffer();
}

void SpecialOfferController::OnOutOfCredits() {
    // Must come before the check, so that an offer begun here can be shown at once.
    OneTimeOfferManager::Instance().TriggerOneTimeOffer();
    OneTimeOfferView::TryShowSpecialOffer(OutOfCredits);
    TryShowSuperOffer();
}
