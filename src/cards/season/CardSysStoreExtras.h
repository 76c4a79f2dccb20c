#pragma once
#include "cards/rules/CardSysConfig.h"
#include "store/packages/StoreExtraManager.h"

class CardSeasonActivity;
class StoreTipsExtraGrid;

// Shows in the store which packages of cards come with a purchase, and in the tip after it that one has come.
class CardSysStoreExtras {
public:
    void Register(const CardSeasonActivity& season);
    void Unregister();
    void RegisterTipExtraGrid(ZvsCardRarity kind); // a purchase has brought such a package

private:
    std::map<std::string, StoreExtraManager::Views> _storeExtras; // by product
    engine::Ref<StoreTipsExtraGrid> _tipExtraGrid;
};
