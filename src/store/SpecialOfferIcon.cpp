#include "store/SpecialOfferIcon.h"

#include "engine/core/Node.h"
#include "shell/windows/UIManager.h"
#include "store/SpecialOffer.h"
#include "store/SpecialOfferHelper.h"

COMPONENT_TYPE(SpecialOfferIcon, OPERATION(OnClick))

void SpecialOfferIcon::OnFrame() {
    if (!SpecialOfferHelper::IsOffered())
        GetNode().Destroy();
}

void SpecialOfferIcon::OnClick() {
    UIManager::Instance().ShowPopup<SpecialOffer>("Game/SpecialOffer");
}
