/*
 * Opens the package window on a click and destroys its own node on the first frame in which the
 * package is no longer offered.
 */
#include "store/offers/SpecialOfferIcon.h"

#include "engine/core/Node.h"
#include "store/StoreController.h"
#include "store/offers/SpecialOffer.h"
#include "store/offers/SpecialOfferHelper.h"

COMPONENT_TYPE(SpecialOfferIcon, OPERATION(OnClick))

void SpecialOfferIcon::OnFrame() {
    if (!SpecialOfferHelper::IsOffered())
        GetNode().Destroy();
}

void SpecialOfferIcon::OnClick() {
    SpecialOffer::TryShow(StoreController::Here());
}
