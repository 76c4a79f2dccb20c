/*
 * Adds the season's card packages to the store and to the tip after a purchase. Register builds a
 * panel for each configured reward that has a package and a template, and hands it to
 * StoreExtraManager under its product. The same lists are kept here, because Unregister has to
 * give them back. The tip's grid is made separately, each time RegisterTipExtraGrid is called.
 */
#include "cards/season/CardSysStoreExtras.h"

#include "cards/rules/CardSeasonActivity.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(CardSysStoreExtra, FIELD(gobs))
COMPONENT_TYPE(CardSysStoreTipsExtraGrid, FIELD(nomalSprite), FIELD(goldenSprite))

namespace {

constexpr const char* kStoreExtraName = "StoreExtra"; // in the season's bundle
constexpr const char* kTipExtraGridName = "CardSys/TipGiftCards";

} // namespace

void CardSysStoreExtra::SetNode(int level) {
    // Exactly one object is active if the level is a valid index. A negative or too high level
    // hides them all, since std::cmp_equal compares signed and unsigned values by their true
    // value.
    for (std::size_t i = 0; i < gobs.size(); ++i)
        gobs[i]->SetActive(std::cmp_equal(i, level));
}

void CardSysStoreTipsExtraGrid::SetGrid(ZvsCardRarity kind) {
    iconImage->sprite = kind == ZvsCardRarity::Golden ? goldenSprite : nomalSprite;
}

void CardSysStoreExtras::Register(const CardSeasonActivity& season) {
    const CardSysConfig& config = CardSysConfig::Instance();
    for (const CardSysConfig::StoreRewardInfo& info : config.Basic().store_reward_infos) {
        const auto* package = config.GetCardPackageInfoById(info.package_id);
        engine::Node* panel = package ? UIUtility::CreateObj(season.PathOf(kStoreExtraName)) : nullptr;
        if (!panel)
            continue;
        panel->Get<CardSysStoreExtra>()->SetNode(package->level);
        const std::string product = std::to_string(info.iap_id);
        // Several rewards may share a product; their panels gather in one list.
        _storeExtras[product].emplace_back(panel);
        StoreExtraManager::Instance().RegisteActivityExtraReward(product, _storeExtras[product]);
    }
}

void CardSysStoreExtras::Unregister() {
    for (const auto& [product, panels] : std::exchange(_storeExtras, {}))
        StoreExtraManager::Instance().UnregisteActivityExtraReward(product, panels);
}

void CardSysStoreExtras::RegisterTipExtraGrid(ZvsCardRarity kind) {
    // Only one grid is kept at a time: the one from an earlier package is destroyed before its
    // reference is replaced.
    if (_tipExtraGrid)
        _tipExtraGrid->GetNode().Destroy();
    _tipExtraGrid = UIUtility::CreateObj(kTipExtraGridName)->Get<CardSysStoreTipsExtraGrid>();
    _tipExtraGrid->SetGrid(kind);
    StoreTipsExtraGridContainer::Instance().AddGrid(_tipExtraGrid);
}
