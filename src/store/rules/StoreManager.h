#pragma once
#include "framework/SimpleSingleton.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct IAPCatalogData;

// A product as the store offers it to this player.
struct StoreProduct {
    std::string id; // of its row in the catalogue
    std::string localizedPriceString;
};

// The way to the store that takes the player's money.
class StoreManager : public SimpleSingleton<StoreManager> {
public:
    static constexpr const char* SuperVipCardProductID = "42";

    void OnInitialized(std::vector<StoreProduct> products); // the store is ready and sells these

    bool IsInitialized() const { return _products.has_value(); }
    const StoreProduct*
    GetProductById(std::string_view id) const; // null if the store doesn't sell it, or not yet

    // The catalogue's price: $4.99; $99.99 for no row.
    static std::string GetPriceString(const IAPCatalogData* row);

private:
    std::optional<std::vector<StoreProduct>> _products; // none until the store is ready
};

namespace StringUtility {

// The price that the store shows for a product of the catalogue; the catalogue's own where the store has
// none. Empty for no row.
std::string GetPriceTextByProductIap(const IAPCatalogData* iap);

} // namespace StringUtility
