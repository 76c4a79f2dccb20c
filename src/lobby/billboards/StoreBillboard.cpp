/*
 * Checks once, at the start, whether the player has ever paid, and removes itself if so; a click
 * opens the store.
 */
#include "lobby/billboards/StoreBillboard.h"

#include "lobby/MainMapBar.h"
#include "ui/billboards/BillBoardManager.h"
#include "userdata/UserBasicData.h"

COMPONENT_TYPE(StoreBillboard, OPERATION(OnClick))

void StoreBillboard::OnStart() {
    if (UserBasicData::Instance().TotalPayAmount > 0)
        BillBoardManager::Instance().Delete(*this);
}

void StoreBillboard::OnClick() {
    MainMapBar::OpenStore();
}
