#include "store/rules/StoreAnalysisData.h"

#include "config/IAPCatalogConfig.h"
#include "engine/core/Json.h"
#include "store/rules/DiscountManager.h"

void StoreAnalysisData::FillData(engine::Json& columns) const {
    const std::pair<const char*, const std::string&> texts[] = {
        {"str0", StoreEntrance},
        {"str1", OpenPosition},
        {"str2", LocalItemId},
        {"str3", StoreSpecificId},
        {"str5", BuyStatusInformation},
        {"str7", TransactionId},
        {"str8", OrderID}};
    for (const auto& [column, text] : texts) {
        if (!text.empty())
            columns[column] = text;
    }
    columns["double0"] = RealMoney;
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData* row = catalogue.FindIAPItemByID(LocalItemId);
    if (!row)
        return;
    const float factor = DiscountManager::Instance().GetDiscountFactor();
    columns["integer2"] = static_cast<std::int64_t>(catalogue.GetCreditsWithPromotion(*row, factor));
    columns["integer3"] =
        static_cast<std::int64_t>(catalogue.GetCreditsWithoutPromotion(*row)) * row->CreditsAddLongLucky;
    columns["str9"] = IAPCatalogConfig::ShouldPromoteItem(*row) ? "True" : "False";
}
