#include "store/rules/StoreAnalysisData.h"

#include "config/IAPCatalogConfig.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "store/rules/DiceManager.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/ReviveActivityManager.h"
#include "store/rules/StoreManager.h"
#include "utility/DeviceUtility.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

namespace {

constexpr const char* kOrderID = "OrderID"; // token of a purchase

// What the product pays, as the player was shown it.
std::uint64_t CreditsOf(const IAPCatalogData& row, const IAPData& purchase) {
    if (IAPCatalogConfig::GetFeature(row.Title) == ProductFeature::PiggyBank)
        return NewPiggyBankManager::Instance().GetCurrentCoins();
    if (const auto wheel = PayRotaryTableSystem::ResultOf(purchase))
        return wheel->Credits;
    if (const auto roll = DiceManager::ResultOf(purchase))
        return roll->Credits;
    if (const auto loss = ReviveActivityManager::ResultOf(purchase))
        return *loss;
    return GetShownCredits(row, purchase);
}

} // namespace

void StoreAnalysisData::NoteOrder(IAPData& purchase) {
    const std::int64_t utc = engine::World::Current().clock.Utc();
    purchase.tokens[kOrderID] = DeviceUtility::GetDeviceId() + '_' +
        TimeUtility::ConvertDateTime2String(TimeUtility::ConvertTimeStampToDate(
            static_cast<std::uint64_t>(utc / 1000)));
}

void StoreAnalysisData::FillData(engine::Json& columns) const {
    const auto add = [&columns](const char* column, const std::string& text) {
        if (!text.empty())
            columns[column] = text;
    };
    const StoreProduct* product = StoreManager::Instance().GetProductById(Purchase.LocalItemId);
    const auto order = Purchase.tokens.find(kOrderID);
    add("str0", StoreEntrance);
    add("str1", OpenPosition);
    add("str2", Purchase.LocalItemId);
    add("str3", product ? product->storeSpecificId : "");
    add("str5", BuyStatusInformation);
    add("str7", Purchase.TransactionId);
    add("str8", order == Purchase.tokens.end() ? "" : order->second);
    columns["integer0"] = NewPiggyBankManager::Instance().GetCurrentCoins();

    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData* row = catalogue.FindIAPItemByID(Purchase.LocalItemId);
    columns["double0"] =
        row ? *NumberText::Read<double>(NumberText::Write(row->Price)) : 0.0; // 4.99, exactly
    if (!row)
        return;
    columns["integer2"] = CreditsOf(*row, Purchase);
    columns["integer3"] =
        static_cast<std::int64_t>(catalogue.GetCreditsWithoutPromotion(*row)) * row->CreditsAddLongLucky;
    columns["str9"] = IAPCatalogConfig::ShouldPromoteItem(*row) ? "True" : "False";
}
