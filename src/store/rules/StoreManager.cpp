#include "store/rules/StoreManager.h"

#include "tables/IAPCatalogData.h"
#include "utility/Decimal.h"

void StoreManager::OnInitialized(std::vector<StoreProduct> products) {
    _products = std::move(products);
}

const StoreProduct* StoreManager::GetProductById(std::string_view id) const {
    if (!_products)
        return nullptr;
    const auto product = std::ranges::find(*_products, id, &StoreProduct::id);
    return product == _products->end() ? nullptr : &*product;
}

std::string StoreManager::GetPriceString(const IAPCatalogData* row) {
    return row ? '$' + Decimal::FromSingle(row->Price).ToString() : "$99.99";
}

std::string StringUtility::GetPriceTextByProductIap(const IAPCatalogData* iap) {
    if (!iap)
        return "";
    const StoreProduct* product = StoreManager::Instance().GetProductById(iap->ID);
    return product ? product->localizedPriceString : StoreManager::GetPriceString(iap);
}
