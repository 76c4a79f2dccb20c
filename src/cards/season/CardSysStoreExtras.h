#pragma once
#include "cards/rules/CardSysConfig.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/packages/StoreExtraManager.h"

class CardSeasonActivity;

// The package of cards that comes with a product.
class CardSysStoreExtra : public engine::Component {
    COMPONENT(CardSysStoreExtra, engine::Component)
public:
    void SetNode(int level);

private:
    std::vector<engine::Ref<engine::Node>> gobs; // by the package's level, from 0 on
};

// A line of the tip after a purchase: a package has come.
class CardSysStoreTipsExtraGrid : public StoreTipsExtraGrid {
    COMPONENT(CardSysStoreTipsExtraGrid, StoreTipsExtraGrid)
public:
    void SetGrid(ZvsCardRarity kind);

private:
    std::string nomalSprite, goldenSprite;
};

// Shows both while a season is open.
class CardSysStoreExtras {
public:
    void Register(const CardSeasonActivity& season);
    void Unregister();
    void RegisterTipExtraGrid(ZvsCardRarity kind); // a purchase has brought such a package

private:
    std::map<std::string, StoreExtraManager::Views> _storeExtras; // by product
    engine::Ref<CardSysStoreTipsExtraGrid> _tipExtraGrid;
};
