#include "store/BigStoreController.h"

#include "config/GroupConfig.h"
#include "store/StoreItem.h"
#include "store/rules/StoreManager.h"

COMPONENT_TYPE(BigStoreController, FIELD(_storeItems))

void BigStoreController::Show() {
    PopUpWithExitButton::Show();
    StoreManager::Instance().InitStore();
    const std::vector<int>& products = GroupConfig::Instance().GetProductIDArray(StoreType::Buy);
    for (const auto& item : _storeItems)
        item->InitStoreItem(products);
}
