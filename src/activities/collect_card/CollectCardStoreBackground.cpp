#include "activities/collect_card/CollectCardStoreBackground.h"

#include "store/StoreController.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(CollectCardStoreBackground, OPERATION(OnInfoClick))

void CollectCardStoreBackground::OnInfoClick() {
    StoreController::Instance().TryCloseBigStore([] { PopWindowManager::Instance()->TryPopCollectCard(); });
}
