#pragma once
#include <cstdint>

enum class ProductFeature;
struct IAPCatalogData;

// The credits of a purchase, as the player was shown them.
struct BoughtCredits {
    std::uint64_t Credits = 0, WithoutPromotion = 0;
};

// What a product does beside what every purchase does.
struct PurchaseGrant {
    ProductFeature Feature;
    // Within the save of the whole purchase. False for "not yet": then nothing may have changed, and the
    // purchase comes again later.
    bool (*TryGrant)(const IAPCatalogData& row, const BoughtCredits& credits);
    bool IsShownByItself = false; // or the player is told what he has bought
};

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row); // null: the product isn't for sale
