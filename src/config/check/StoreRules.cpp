#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/DealData.h"
#include "tables/NewPiggyBankData.h"

namespace content {
namespace {

void DealsAreForSale(const Table& table) {
    const std::vector<DealData> deals = RowsOf<DealData>(table, "Deal");
    for (std::size_t row = 0; row < deals.size(); ++row) {
        const std::string& id = deals[row].Parameter;
        if (deals[row].DealType == DealItemType::Discount)
            IdExists(table, row, "Parameter", id, "Discount");
        else if (!id.empty())
            IdExists(table, row, "Parameter", id, "Game/GameSetting_IAPCatalog", "ID");
    }
}

void OffersExist(const Table& table) {
    const Sheet* offers = table.Find("OneTimeOffer");
    for (std::size_t row = 0; offers && row < table.sheet.RowCount(); ++row) {
        if (table.sheet.Get<int>(row, "ConfigIndex") >= static_cast<int>(offers->RowCount()))
            table.Report(row, "ConfigIndex", "OneTimeOffer has no such row");
    }
}

void PiggyBanksFillInTurn(const Table& table) {
    const std::vector<NewPiggyBankData> banks = RowsOf<NewPiggyBankData>(table, "NewPiggyBank");
    for (std::size_t row = 0; row < banks.size(); ++row) {
        if (banks[row].Level != static_cast<int>(row) + 1)
            table.Report(row, "Level", "must be " + std::to_string(row + 1) + ": every level has its row");
        if (banks[row].MaxCoins <= banks[row].MinCoins + banks[row].InitCoins)
            table.Report(row, "MaxCoins", "leaves no room for coins");
    }
}

// Products that features name in their code, and what their titles must lead to.
constexpr std::pair<std::string_view, ProductFeature> kKnownProducts[] = {
    {"1", ProductFeature::None},
    {"23", ProductFeature::WheelOfLuck},
    {"42", ProductFeature::SuperVIPCard},
    {"46", ProductFeature::WheelOfLuck},
    {"47", ProductFeature::WheelOfLuck},
    {"48", ProductFeature::WheelOfLuck},
    {"58", ProductFeature::TimeLimited},
    {"62", ProductFeature::TimeLimited},
    {"70", ProductFeature::TimeLimited},
    {"82", ProductFeature::TimeLimited},
    {"101", ProductFeature::TimeLimited},
    {"102", ProductFeature::None},
};

void KnownProductsExist(const Table& table) {
    const std::vector<IAPCatalogData> products = RowsOf<IAPCatalogData>(table, "IAPCatalog");
    for (const auto& [id, feature] : kKnownProducts) {
        const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
        if (product == products.end() || IAPCatalogConfig::GetFeature(product->Title) != feature)
            table.Report(
                product - products.begin(),
                "Title",
                "product " + std::string(id) + " must lead to " + std::string(engine::NameOf(feature)));
    }
}

const Rules kRules = {
    {"Game/GameSetting_Dice", ProductsLeadTo, "IAPId", ProductFeature::Dice, ProductFeature::Dice},
    {"Game/GameSetting_Dice", ProductsLeadTo, "PayUserIAPId", ProductFeature::Dice, ProductFeature::Dice},
    {"Game/GameSetting_IAPCatalog", KnownProductsExist},
    {"Game/GameSetting_NewPiggyBank",
     ProductsLeadTo,
     "ProductId",
     ProductFeature::PiggyBank,
     ProductFeature::PiggyBank},
    {"Game/GameSetting_NewPiggyBank", PiggyBanksFillInTurn},
    {"Game/GameSetting_PiggyInfo",
     ProductsLeadTo,
     "CurItemId",
     ProductFeature::PiggyBank,
     ProductFeature::PiggyBank},
    {"Game/GameSetting_Revive", ProductsLeadTo, "IAPID", ProductFeature::Revive, ProductFeature::Revive},
    {"Game/GameSetting_VIPPackage",
     ProductsLeadTo,
     "IAPID",
     ProductFeature::BecomeAVIP,
     ProductFeature::VIPBoom3},
    {"IAP/IAPSetting_Deal", DealsAreForSale},
    {"System/SystemSetting_OTOStrategy", OffersExist},
};

} // namespace
} // namespace content
