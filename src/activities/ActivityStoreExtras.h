#pragma once
#include "store/packages/StoreExtraManager.h"

// What an open event adds to the store: a ground, and badges of packages. They go when it closes.
class ActivityStoreExtras {
public:
    // The view, or null without such a template.
    engine::Node* AddGround(const std::string& path);
    engine::Node* AddBuff(const std::string& productId, const std::string& path);
    void Clear();

    const std::map<std::string, StoreExtraManager::Views>& Buffs() const { return _buffs; } // by product
    engine::Node* Ground() const { return _ground; }

private:
    engine::Ref<engine::Node> _ground;
    std::map<std::string, StoreExtraManager::Views> _buffs;
};
