#pragma once
#include "config/ConfigTable.h"
#include "engine/core/Enum.h"
#include "tables/IAPCatalogData.h"

// What a purchase does beside paying credits: the first of these names that the product's title contains.
ENUM(
    ProductFeature,
    SuperVIPCard,
    PiggyBank,
    Dice,
    WheelOfLuck,
    TimeLimited,
    BecomeAVIP,
    VIPBoom1,
    VIPBoom2,
    VIPBoom3,
    MORE, // of the store for players who have run out of credits
    Revive,
    PassBuy,
    PassLevel,
    SnakeLadderProp,
    BingoProp,
    CashBack,
    Charge,
    None)

// What players can buy. Promotion factors are those of the store's current discount, 1 without one.
class IAPCatalogConfig : public ConfigTable<IAPCatalogConfig, IAPCatalogData> {
public:
    static constexpr const char* Name = "IAPCatalog";
    static constexpr const char* _imageDirPath = "Images/UI/Store/";
    static void Check(const std::vector<IAPCatalogData>& rows, const TellMistake& tell);

    const IAPCatalogData* FindIAPItemByID(std::string_view id) const { return Find(&IAPCatalogData::ID, id); }
    const std::vector<IAPCatalogData>& ListSheet() const { return Rows(); }

    float GetNewCredits(const IAPCatalogData& item) const; // as they are at the player's level
    // Exactly: players see every digit.
    std::uint64_t GetCreditsWithoutPromotion(const IAPCatalogData& item) const; // with what VIPs get on top
    std::uint64_t GetCreditsWithPromotion(const IAPCatalogData& item, float promotionFactor) const;
    std::uint64_t GetCreditsUIStartChange(const IAPCatalogData& item) const; // before its own bonus

    static bool ShouldPromoteItem(const IAPCatalogData& item) { return item.ShouldPromotion; }
    static int GetVIPPoint(const IAPCatalogData& item);
    static float GetDisCountItem(const IAPCatalogData& item, float promotionFactor); // all bonuses in percent
    static ProductFeature GetFeature(std::string_view title);
};
