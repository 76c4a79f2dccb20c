#pragma once
#include <cstdint>
#include <optional>
#include <string>

enum class ProductFeature;
struct IAPCatalogData;
struct IAPData;

// What a purchase has brought.
struct GrantedPurchase {
    std::uint64_t Credits = 0; // for the tip and the reports
    // By a window that is open, which also lets the credits count. Or the player is told what he has bought.
    bool IsShownByItself = false;
    const char* Tip = nullptr; // key of a text for the player, beside the thanks
};

// What a product does beside what every purchase does. What decides about it before the player has paid
// stands in the purchase's tokens: whoever sells the product adds them at StoreManager::NotePurchaseEvent.
struct PurchaseGrant {
    ProductFeature Feature;
    // Within the save of the whole purchase. None for "not yet": then nothing may have changed, and the
    // purchase comes again later.
    std::optional<GrantedPurchase> (*TryGrant)(const IAPCatalogData& row, const IAPData& purchase);
    bool IsSoldOnce = false; // at a time: a second purchase of the feature would bring the same again
};

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row); // null: the product isn't for sale

// Both are for what is sold once, or use the same discount.
bool ExcludeEachOther(const IAPData& one, const IAPData& other);

// A number among the tokens; none if the device's record of the purchase was lost.
std::optional<std::uint64_t> FindNumber(const IAPData& purchase, const std::string& token);

// The credits that the catalogue has for a product, as the player is shown them.
void NoteCredits(IAPData& purchase);
std::uint64_t GetShownCredits(const IAPCatalogData& row, const IAPData& purchase);

// The credits that the store sells for so many dollars: for offers whose tokens were lost.
std::uint64_t CreditsSoldFor(float price);
