#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/ActivityData.h"
#include "tables/ChargeActivityData.h"
#include "tables/MachineUnlockSettingData.h"
#include "utility/NumberText.h"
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

// What the value means depends on the type.
void EventsSayWhatTheyBring(const Table& table) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        const auto& [type, value] = std::tie(events[row].Type, events[row].ActivityValue);
        const bool hasFactor = type == ActivityType::Discount || type == ActivityType::DoubleHourBonus ||
            type == ActivityType::PigBankDay;
        if (hasFactor && NumberText::Read<float>(value).value_or(0) <= 1)
            table.Report(row, "ActivityValue", "must be a factor above 1");
        if (type != ActivityType::OpenMachine && type != ActivityType::Mission)
            continue;
        for (const std::string& machine : StringUtility::Split(value)) {
            if (std::ranges::count(machines, machine, &MachineUnlockSettingData::Key) == 0)
                table.Report(row, "ActivityValue", "there is no machine " + machine);
        }
    }
}

// The store shows the event's buffs and its ground only if these columns say so.
void MachinesWithCashBackCanBePlayed(const Table& table) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        const ActivityData& event = events[row];
        if (event.Type != ActivityType::CashbackOpenMachine)
            continue;
        const int id = NumberText::Read<int>(event.Param).value_or(-1);
        const auto machine = std::ranges::find(machines, id, &MachineUnlockSettingData::Id);
        if (machine == machines.end())
            table.Report(row, "Param", "must be the id of a machine");
        else if (event.LevelLimit < machine->Val)
            table.Report(row, "LevelLimit", "players can't play " + machine->Key + " yet");
        if (event.ActivityValue.empty())
            table.Report(row, "ActivityValue", "must name the badge of the store's packages");
        if (event.Prefab.empty())
            table.Report(row, "Prefab", "must name the store's ground");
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
        for (const auto& [column, texts] :
             {std::pair("ProductId", &packs[row].ProductId), {"Credits", &packs[row].Credits}}) {
            if (StringUtility::Split(*texts, ';').size() != 3)
                table.Report(row, column, "must have a value for each of three kinds of payers");
        }
        for (const std::string& id : StringUtility::Split(packs[row].ProductId, ';')) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            if (!packs[row].IsFree && (product == products.end() || !product->Title.starts_with(title)))
                table.Report(row, "ProductId", "the title of product " + id + " must begin with " + title);
        }
    }
}

const Rules kRules = {
    {"Activities/ActivitiesSetting_Activity", EventsEnd},
    {"Activities/ActivitiesSetting_Activity", EventsSayWhatTheyBring},
    {"Activities/ActivitiesSetting_Activity", MachinesWithCashBackCanBePlayed},
    {"Activities/ActivitiesSetting_ChargeActivity", ChargePacksAreForSale},
};

} // namespace
} // namespace content
