/*
 * Works out what a purchase pays and does. Credits start from the item's base, are inflated to the
 * player's level, then get the VIP additions and, where the item allows it, the promotion. The
 * functions that return whole credits keep Decimal all the way and cut fractions only at the end,
 * so that no step loses digits for the next.
 */
#include "config/IAPCatalogConfig.h"

#include "config/NumericalInflationController.h"
#include "config/VIPConfig.h"
#include "progress/rules/VIPSystem.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

#include <cmath>

namespace {

Decimal CreditsAtThisLevel(const IAPCatalogData& item) {
    return NumericalInflationController::Instance().InflateCredits(
        InflatioType::IAP, Decimal::FromSingle(item.NewCREDITS));
}

// The additions add up rather than multiply: 0.2 for the level and 0.3 for super VIP make a factor
// of 1.5, not 1.56. Items with AffectByVipLevel 0 keep a factor of 1.
Decimal CreditsWithVipAdditions(const IAPCatalogData& item) {
    Decimal factor = 1;
    const auto add = [&factor](const VIPData* vip) {
        if (vip)
            factor = factor + Decimal::FromSingle(vip->StoreAddition);
    };
    if (item.AffectByVipLevel != 0) {
        add(VIPSystem::Instance().GetCurrVIPInforData());
        if (UserBasicData::Instance().IsSuperVIP)
            add(VIPConfig::Instance().FindSuperVIPData());
    }
    return CreditsAtThisLevel(item) * factor;
}

} // namespace

void IAPCatalogConfig::Check(const std::vector<IAPCatalogData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        if (!NumberText::Read<int>(rows[row].ID))
            tell(row, "ID", "must be a whole number");
        if (std::ranges::count(rows, rows[row].ID, &IAPCatalogData::ID) > 1)
            tell(row, "ID", "each product has an id of its own");
    }
}

float IAPCatalogConfig::GetNewCredits(const IAPCatalogData& item) const {
    return CreditsAtThisLevel(item).ToSingle();
}

std::uint64_t IAPCatalogConfig::GetCreditsWithoutPromotion(const IAPCatalogData& item) const {
    return CreditsWithVipAdditions(item).Truncate();
}

std::uint64_t
IAPCatalogConfig::GetCreditsWithPromotion(const IAPCatalogData& item, float promotionFactor) const {
    const Decimal factor = ShouldPromoteItem(item) ? Decimal::FromSingle(promotionFactor) : 1;
    return (CreditsWithVipAdditions(item) * factor).Truncate();
}

// Takes the item's bonus out of the total: 1250 credits with a DiscountRatio of 25 give 1250 * 100
// / 125 = 1000.
std::uint64_t IAPCatalogConfig::GetCreditsUIStartChange(const IAPCatalogData& item) const {
    return (CreditsWithVipAdditions(item) * 100 / (Decimal::FromSingle(item.DiscountRatio) + 100)).Truncate();
}

// At a price of 4.99 and 10 points a dollar this gives 50; an item with AffectByVipLevel 0 gives
// the 10 once, whatever its price.
int IAPCatalogConfig::GetVIPPoint(const IAPCatalogData& item) {
    const int dollars = static_cast<int>(std::nearbyint(item.Price)); // half to even
    return item.OneDLAddVIPPoint * (item.AffectByVipLevel == 0 ? 1 : dollars);
}

// Bonus and promotion multiply: 50 percent and a factor of 1.2 give 0.5 * 1.2 + 0.2 = 0.8, so 80
// percent, the same as 1.5 * 1.2 - 1.
float IAPCatalogConfig::GetDisCountItem(const IAPCatalogData& item, float promotionFactor) {
    const float bonus = item.DiscountRatio / 100;
    const bool isMore = ShouldPromoteItem(item) && promotionFactor > 1;
    return (isMore ? bonus * promotionFactor + (promotionFactor - 1) : bonus) * 100;
}

ProductFeature IAPCatalogConfig::GetFeature(std::string_view title) {
    for (const auto& [name, value] : NamesOf(ProductFeature()).Entries()) {
        if (title.find(name) != title.npos)
            return static_cast<ProductFeature>(value);
    }
    return ProductFeature::None;
}
