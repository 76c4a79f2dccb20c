#include "store/StoreTipsExtraGrid.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(StoreTipsExtraGrid, FIELD(iconImage), FIELD(rewardText))

void StoreTipsExtraGrid::SetGrid(const PurchaseExtra& extra) {
    iconImage->sprite = extra.icon;
    rewardText->text = extra.text;
}
