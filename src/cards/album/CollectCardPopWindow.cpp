/*
 * Fills a window with a cell for each sample card, updating the cell before its animation starts,
 * since the animation's state depends on that update.
 */
#include "cards/album/CollectCardPopWindow.h"

#include "cards/album/CollectCardView.h"
#include "cards/rules/CollectCardManager.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(CollectCardPopWindow, FIELD(cards), FIELD(cellTemplate))

void CollectCardPopWindow::Show() {
    PopUpWithExitButton::Show();
    for (const RevealedCard& revealed : SampleCards()) {
        auto* cell = UIUtility::CreateObj(cellTemplate, cards)->Get<CollectCardPopCell>();
        cell->UpdateView(revealed);
        cell->PlayCollectAnima();
    }
}
