#include "config/IAPCatalogConfig.h"

#include "config/VIPConfig.h"
#include "lobby/rules/NumericalInflationController.h"
#include "lobby/rules/VIPSystem.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

#include <cmath>

void IAPCatalogConfig::Check(const std::vector<IAPCatalogData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        if (!NumberText::Read<int>(rows[row].ID))
            tell(row, "ID", "must be a whole number");
        if (std::ranges::count(rows, rows[row].ID, &IAPCatalogData::ID) > 1)
            tell(row, "ID", "each product has an id of its own");
    }
}

float IAPCatalogConfig::GetNewCredits(const IAPCatalogData& item) const {
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::IAP, Decimal::FromSingle(item.NewCREDITS))
        .ToSingle();
}

float IAPCatalogConfig::GetCreditsWithoutPromotion(const IAPCatalogData& item) const {
    const float credits = GetNewCredits(item);
    float sum = credits;
    const auto add = [&](const VIPData* vip) { sum += vip ? credits * vip->StoreAddition : 0; };
    if (item.AffectByVipLevel != 0) {
        add(VIPSystem::Instance().GetCurrVIPInforData());
        if (UserBasicData::Instance().IsSuperVIP)
            add(VIPConfig::Instance().FindSuperVIPData());
    }
    return sum;
}

float IAPCatalogConfig::GetCreditsWithPromotion(const IAPCatalogData& item, float promotionFactor) const {
    return GetCreditsWithoutPromotion(item) * (ShouldPromoteItem(item) ? promotionFactor : 1);
}

float IAPCatalogConfig::GetCreditsUIStartChange(const IAPCatalogData& item) const {
    return GetCreditsWithoutPromotion(item) * 100 / (item.DiscountRatio + 100);
}

int IAPCatalogConfig::GetVIPPoint(const IAPCatalogData& item) {
    const int dollars = static_cast<int>(std::nearbyint(item.Price)); // half to even
    return item.OneDLAddVIPPoint * (item.AffectByVipLevel == 0 ? 1 : dollars);
}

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
