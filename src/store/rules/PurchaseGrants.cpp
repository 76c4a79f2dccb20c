#include "store/rules/PurchaseGrants.h"

#include "config/IAPCatalogConfig.h"
#include "store/rules/SaveBuyItem.h"
#include "userdata/IAPData.h"
#include "utility/NumberText.h"

namespace {

constexpr const char *kCredits = "Credits", *kWithoutPromotion = "CreditsWithoutPromotion";

std::uint64_t CreditsNow(const IAPCatalogData& row) {
    return static_cast<std::uint64_t>(IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(row));
}

std::optional<GrantedPurchase> PayCredits(const IAPCatalogData& row, const IAPData& purchase) {
    const std::uint64_t credits = FindNumber(purchase, kCredits).value_or(CreditsNow(row));
    SaveBuyItem::PayCredits(row, credits, FindNumber(purchase, kWithoutPromotion).value_or(CreditsNow(row)));
    return GrantedPurchase{credits};
}

std::optional<GrantedPurchase> PayCreditsInItsWindow(const IAPCatalogData& row, const IAPData& purchase) {
    return GrantedPurchase{PayCredits(row, purchase)->Credits, /*IsShownByItself=*/true};
}

// A feature that sells something adds its line.
constexpr PurchaseGrant kGrants[] = {
    {ProductFeature::None, PayCredits},
    {ProductFeature::MORE, PayCredits},
    {ProductFeature::SuperVIPCard, PayCreditsInItsWindow},
};

} // namespace

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row) {
    const auto* grant =
        std::ranges::find(kGrants, IAPCatalogConfig::GetFeature(row.Title), &PurchaseGrant::Feature);
    return grant == std::end(kGrants) ? nullptr : grant;
}

std::optional<std::uint64_t> FindNumber(const IAPData& purchase, const std::string& token) {
    const auto found = purchase.tokens.find(token);
    return found == purchase.tokens.end() ? std::nullopt : NumberText::Read<std::uint64_t>(found->second);
}

void NoteCredits(IAPData& purchase) {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    if (!row)
        return;
    const std::string credits = std::to_string(CreditsNow(*row));
    purchase.tokens[kCredits] = credits;
    purchase.tokens[kWithoutPromotion] = credits;
}
