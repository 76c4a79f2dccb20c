/*
 * Creates the views of an event from template paths, hands them to the store's manager and
 * remembers them, so that Clear can take back just those.
 */
#include "activities/ActivityStoreExtras.h"

#include "framework/UIUtility.h"

using engine::Node;

Node* ActivityStoreExtras::AddGround(const std::string& path) {
    _ground = UIUtility::CreateObj(path);
    StoreExtraManager::Instance().RegisteActivityBackGround(_ground);
    return _ground;
}

Node* ActivityStoreExtras::AddBuff(const std::string& productId, const std::string& path) {
    Node* buff = UIUtility::CreateObj(path);
    if (buff) {
        StoreExtraManager::Instance().RegisteActivityBuff(productId, {buff});
        _buffs[productId].emplace_back(buff);
    }
    return buff;
}

void ActivityStoreExtras::Clear() {
    StoreExtraManager& store = StoreExtraManager::Instance();
    // Both members are emptied by the exchange, so a second Clear has no badges to unregister.
    store.UnregisteActivityBackGround(std::exchange(_ground, nullptr));
    for (const auto& [productId, buffs] : std::exchange(_buffs, {}))
        store.UnregisteActivityBuff(productId, buffs);
}
