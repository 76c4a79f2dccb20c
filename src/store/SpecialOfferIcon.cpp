#include "store/SpecialOfferIcon.h"

#include "engine/core/Node.h"
#include "store/SpecialOffer.h"
#include "store/SpecialOfferHelper.h"
#include "store/StoreController.h"

COMPONENT_TYPE(SpecialOfferIcon, OPERATION(OnClick))

void SpecialOfferIcon::OnFrame() {
    if (!SpecialOfferHelper::IsOffered())
        GetNode().Destroy();
}

void SpecialOfferIcon::OnClick() {
    SpecialOffer::TryShow(StoreController::Here());
}
