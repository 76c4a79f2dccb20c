#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <set>

enum class StoreType;

// Which kinds of products the player has before him just now. The windows that sell them say so; what is paid
// for asks whether one of them shows it.
class StoreModel : public SimpleSingleton<StoreModel> {
public:
    void OpenStore(StoreType type) { _openStores.insert(type); }
    void CloseStore(StoreType type);
    bool IsStoreOpening(StoreType type) const { return _openStores.contains(type); }

    engine::Event<> OnPanelClose;

private:
    std::set<StoreType> _openStores;
};
