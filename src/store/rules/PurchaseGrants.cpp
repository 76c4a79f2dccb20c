#include "store/rules/PurchaseGrants.h"

#include "config/IAPCatalogConfig.h"
#include "store/StoreController.h"
#include "store/rules/SaveBuyItem.h"

namespace {

bool PayCredits(const IAPCatalogData& row, const BoughtCredits& credits) {
    SaveBuyItem::PayCredits(row, credits.Credits, credits.WithoutPromotion);
    return true;
}

void ShowCredits(const IAPCatalogData& row, std::uint64_t credits) {
    StoreController::Instance().TryShowBuyTips(
        StoreTipType::Success, credits, static_cast<std::uint64_t>(IAPCatalogConfig::GetVIPPoint(row)));
}

void ShowInItsWindow(const IAPCatalogData&, std::uint64_t) {
    StoreController::Instance().CloseBuyTips();
}

// A feature that sells something adds its line.
constexpr PurchaseGrant kGrants[] = {
    {ProductFeature::None, PayCredits, ShowCredits},
    {ProductFeature::MORE, PayCredits, ShowCredits},
    {ProductFeature::SuperVIPCard, PayCredits, ShowInItsWindow},
};

} // namespace

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row) {
    const auto* grant =
        std::ranges::find(kGrants, IAPCatalogConfig::GetFeature(row.Title), &PurchaseGrant::Feature);
    return grant == std::end(kGrants) ? nullptr : grant;
}
