#include "store/rules/PurchaseGrants.h"

#include "config/IAPCatalogConfig.h"
#include "store/rules/SaveBuyItem.h"

namespace {

bool PayCredits(const IAPCatalogData& row, const BoughtCredits& credits) {
    SaveBuyItem::PayCredits(row, credits.Credits, credits.WithoutPromotion);
    return true;
}

// A feature that sells something adds its line.
constexpr PurchaseGrant kGrants[] = {
    {ProductFeature::None, PayCredits},
    {ProductFeature::MORE, PayCredits},
    {ProductFeature::SuperVIPCard, PayCredits, /*IsShownByItself=*/true},
};

} // namespace

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row) {
    const auto* grant =
        std::ranges::find(kGrants, IAPCatalogConfig::GetFeature(row.Title), &PurchaseGrant::Feature);
    return grant == std::end(kGrants) ? nullptr : grant;
}
