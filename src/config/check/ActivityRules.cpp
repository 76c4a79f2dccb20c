#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/ActivityData.h"
#include "tables/ChargeActivityData.h"
#include "utility/StringParsing.h"

namespace content {
namespace {

void EventsEnd(const Table& table) {
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        if (events[row].EndDate <= events[row].StartDate)
            table.Report(row, "EndDate", "must be after StartDate");
    }
}

// The title says which pack has been bought.
void ChargePacksAreForSale(const Table& table) {
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<ChargeActivityData> packs = RowsOf<ChargeActivityData>(table, "ChargeActivity");
    if (packs.size() != 4)
        table.Report(packs.size(), "Id", "there must be 4 packs");
    for (std::size_t row = 0; row < packs.size(); ++row) {
        const std::string title = "Charge" + std::to_string(row);
        for (const std::string& id : StringUtility::Split(packs[row].ProductId, ';')) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            if (!packs[row].IsFree && (product == products.end() || !product->Title.starts_with(title)))
                table.Report(row, "ProductId", "the title of product " + id + " must begin with " + title);
        }
    }
}

const Rules kRules = {
    {"Activities/ActivitiesSetting_Activity", EventsEnd},
    {"Activities/ActivitiesSetting_ChargeActivity", ChargePacksAreForSale},
};

} // namespace
} // namespace content
