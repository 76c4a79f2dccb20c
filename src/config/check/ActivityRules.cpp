/*
 * Checks the tables of events and what they refer to, such as machines, products and prices. Each
 * rule gets a Table, reads typed rows with RowsOf and reports mistakes by row and column, then
 * goes on, so one run can show several. The rules share no state; kRules ties them to their
 * tables. Many go through the events and skip those of other types, because the meaning of
 * ActivityValue, Param and Prefab depends on the type.
 */
#include "activities/cashback/rules/CashBackActivity.h"
#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/ActivityData.h"
#include "tables/ChargeActivityData.h"
#include "tables/DoubleSpecialWinData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/PayMachineData.h"
#include "tables/WinningBoostData.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"

#include <cmath>
#include <limits>

namespace content {
namespace {

void EventsEnd(const Table& table) {
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        // Equal dates are a mistake too, as the event would have no duration.
        if (events[row].EndDate <= events[row].StartDate)
            table.Report(row, "EndDate", "must be after StartDate");
    }
}

// A share of each win up to a cap, or a match for the best one: 1;5000000 or 2
bool IsBoost(const std::string& value) {
    // The text after "1;" must be a number above 0. One that can't be read counts as 0, so "1;"
    // and "1;0" both fail.
    return value == "2" ||
        (value.starts_with("1;") && NumberText::Read<std::uint64_t>(value.substr(2)).value_or(0) > 0);
}

// What the value means depends on the type.
void EventsSayWhatTheyBring(const Table& table) {
    // Takes the events type by type: some need a factor, the winning boost has its own format, and
    // three types list machines by their keys.
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        // Both names are references into the row, so nothing is copied.
        const auto& [type, value] = std::tie(events[row].Type, events[row].ActivityValue);
        const bool hasFactor = type == ActivityType::Discount || type == ActivityType::DoubleHourBonus ||
            type == ActivityType::PigBankDay;
        // Text that can't be read counts as 0 and is reported like a factor that is too small.
        // Exactly 1 is reported as well, since it would change nothing.
        if (hasFactor && NumberText::Read<float>(value).value_or(0) <= 1)
            table.Report(row, "ActivityValue", "must be a factor above 1");
        if (type == ActivityType::WinningBoost && !IsBoost(value))
            table.Report(row, "ActivityValue", "must be 2, or 1; and the most that a player can earn");
        // Only these three types name machines in the value; for others the text must not be
        // looked up as keys.
        if (type != ActivityType::OpenMachine && type != ActivityType::Mission && type != ActivityType::Pass)
            continue;
        for (const std::string& machine : StringUtility::Split(value)) {
            if (std::ranges::count(machines, machine, &MachineUnlockSettingData::Key) == 0)
                table.Report(row, "ActivityValue", "there is no machine " + machine);
        }
    }
}

// A cashback event counts wins in one of two ways. If the value is kBonusGames, Param lists the
// ids of machines; otherwise value and Param together are conditions, which CountConditionsRead
// checks.
void CashBackCounts(const Table& table) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        const ActivityData& event = events[row];
        if (event.Type != ActivityType::CashBack)
            continue;
        if (event.ActivityValue.empty())
            table.Report(row, "ActivityValue", "no win would count");
        if (event.ActivityValue != CashBackActivity::kBonusGames) {
            CountConditionsRead(table, row, "ActivityValue", event.ActivityValue, event.Param);
            // Param holds conditions here and not ids, so the lookup below would report them
            // wrongly.
            continue;
        }
        const std::vector<std::string> ids = StringUtility::Split(event.Param);
        for (const std::string& id : ids) {
            // Read gives an optional, and an empty one equals no id, so text that isn't a number
            // is reported here as well.
            if (std::ranges::count(machines, NumberText::Read<int>(id), &MachineUnlockSettingData::Id) == 0)
                table.Report(row, "Param", "there is no machine with the id " + id);
        }
        // This bundle sends players to one fixed machine, so its id must be in the list. The ids
        // are compared as text: "056" would not do.
        if (event.BundleName == "cashbacksuperbonusgame" && std::ranges::count(ids, "56") == 0)
            table.Report(row, "Param", "players are sent to M56, where nothing would count");
    }
}

// Machines return 92 % on average. With more than 8 % of each win they would pay out more than they take.
void CashBackStaysSmall(const Table& table) {
    const auto levels = RowsOf<CashBackActivityData>(table, "CashBackActivity");
    for (std::size_t row = 0; row < levels.size(); ++row) {
        // Rows count from 0 and levels from 1, so row 0 must hold level 1.
        if (levels[row].Level != static_cast<int>(row) + 1)
            table.Report(row, "Level", "must be " + std::to_string(row + 1) + ": every level has its row");
        // The limit is slightly above 0.08 because the sum of two floats may round up: 0.05 + 0.03
        // must pass, while 0.05 + 0.04 is reported.
        if (levels[row].FreeIncrease + levels[row].PayIncrease > 0.0801f)
            table.Report(row, "PayIncrease", "with FreeIncrease it must not be above 0.08");
    }
}

// The store shows the event's buffs and its ground only if these columns say so.
void MachinesWithCashBackCanBePlayed(const Table& table) {
    // Param is a single machine id for this type. The event's level limit must not let in players
    // who are below the level of that machine.
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        const ActivityData& event = events[row];
        if (event.Type != ActivityType::CashbackOpenMachine)
            continue;
        // -1 stands for text that isn't a number, so that it takes the same path as an id without
        // a machine.
        const int id = NumberText::Read<int>(event.Param).value_or(-1);
        const auto machine = std::ranges::find(machines, id, &MachineUnlockSettingData::Id);
        // The end must be ruled out before machine->Val is read. For a machine with Val 20, a
        // LevelLimit of 15 is reported and 20 passes.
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

// The lobby asks the event only about machines whose row says so.
void PayMachinesWaitForPayers(const Table& table) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<PayMachineData> rows = RowsOf<PayMachineData>(table, "PayMachine");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto machine =
            std::ranges::find(machines, rows[row].MachineName, &MachineUnlockSettingData::Key);
        // An unknown machine and one with another handler type get the same message; the first
        // test also keeps end() from being dereferenced.
        if (machine == machines.end() ||
            machine->ShouldShowHandlerType != MachineShouldShowHandlerType::PayMachine)
            table.Report(row, "MachineName", "must be a machine with the ShouldShowHandlerType PayMachine");
    }
}

// Players are told a price from which on any purchase opens the machine.
void PayMachinesOpenFromAPriceOn(const Table& table) {
    // Finds the cheapest product that opens the machine, then reports those that cost as much or
    // more and don't open it.
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<PayMachineData> rows = RowsOf<PayMachineData>(table, "PayMachine");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // Product ids are text in the catalog and numbers in the event's list, so they are read
        // before comparing. An id that isn't a number opens nothing.
        const auto opens = [&ids = rows[row].UnlockProductIds](const IAPCatalogData& product) {
            return std::ranges::count(ids, NumberText::Read<int>(product.ID)) > 0;
        };
        // Stays at the maximum if no product opens the machine; then ordinary prices are below it
        // and nothing is reported.
        float price = std::numeric_limits<float>::max();
        for (const IAPCatalogData& product : products)
            price = opens(product) ? std::min(price, product.Price) : price;
        // With products at 5, 10 and 20 of which only the one at 10 opens the machine, the price
        // is 10: the one at 20 is reported, the one at 5 is not.
        for (const IAPCatalogData& product : products) {
            if (product.Price >= price && !opens(product))
                table.Report(
                    row,
                    "UnlockProductIds",
                    "product " + product.ID + " costs as much as others that open it, or more");
        }
    }
}

void CardsAreShownInTheStore(const Table& table) {
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        if (events[row].Type != ActivityType::CollectCard)
            continue;
        // For this type Prefab is the panel and Param the ground, whereas events of the type
        // CashbackOpenMachine keep the ground in Prefab.
        if (events[row].Prefab.empty())
            table.Report(row, "Prefab", "must name the panel of the store's packages");
        if (events[row].Param.empty())
            table.Report(row, "Param", "must name the store's ground");
    }
}

// The title says which pack has been bought.
void ChargePacksAreForSale(const Table& table) {
    // The place of a pack in the table decides which title its products need, so rows can't be
    // reordered without changing the products.
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<ChargeActivityData> packs = RowsOf<ChargeActivityData>(table, "ChargeActivity");
    if (packs.size() != 4)
        table.Report(packs.size(), "Id", "there must be 4 packs");
    for (std::size_t row = 0; row < packs.size(); ++row) {
        // Counts from 0: the first pack needs titles that begin with Charge0, the fourth Charge3.
        const std::string title = "Charge" + std::to_string(row);
        // Both columns hold lists split by semicolons, with one entry for each kind of payer, so
        // they must be equally long.
        for (const auto& [column, texts] :
             {std::pair("ProductId", &packs[row].ProductId), {"Credits", &packs[row].Credits}}) {
            if (StringUtility::Split(*texts, ';').size() != 3)
                table.Report(row, column, "must have a value for each of three kinds of payers");
        }
        for (const std::string& id : StringUtility::Split(packs[row].ProductId, ';')) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            // Free packs need no product. For the others the end is tested first, since Title
            // can't be read from a missing product.
            if (!packs[row].IsFree && (product == products.end() || !product->Title.starts_with(title)))
                table.Report(row, "ProductId", "the title of product " + id + " must begin with " + title);
        }
    }
}

void LuckComesInWholeNumbers(const Table& table) {
    const auto days = RowsOf<DoubleSpecialWinData>(table, "DoubleSpecialWin");
    for (std::size_t row = 0; row < days.size(); ++row) {
        // 2.0 passes and 2.5 is reported.
        if (days[row].LuckyFactor != std::floor(days[row].LuckyFactor))
            table.Report(row, "LuckyFactor", "must be a whole number");
    }
}

void BoostsNameTheirPictures(const Table& table) {
    const std::vector<WinningBoostData> boosts = RowsOf<WinningBoostData>(table, "WinningBoost");
    for (std::size_t row = 0; row < boosts.size(); ++row) {
        const std::vector<std::string>& parms = boosts[row].StoreBuffParms;
        // The size is tested first, so that both entries exist when they are read. Further entries
        // are not looked at.
        if (parms.size() < 2 || !NumberText::Read<unsigned>(parms[0]) ||
            !NumberText::Read<unsigned>(parms[1]))
            table.Report(row, "StoreBuffParms", "must begin with the numbers of two pictures");
    }
}

// Pairs of a table's path and a rule; what follows the function is passed on to it, as the column
// is to ProductsLeadTo. A table may have several rules, and a rule several tables: the boosts of
// both folders are checked by the same function.
const Rules kRules = {
    {"Activities/ActivitiesSetting_Activity", EventsEnd},
    {"Activities/ActivitiesSetting_Activity", EventsSayWhatTheyBring},
    {"Activities/ActivitiesSetting_Activity", CashBackCounts},
    {"Activities/*ActivitiesSetting_CashBackActivity", CashBackStaysSmall},
    {"Activities/*ActivitiesSetting_CashBackActivity",
     ProductsLeadTo,
     "ProductID",
     ProductFeature::CashBack,
     ProductFeature::CashBack},
    {"Activities/ActivitiesSetting_Activity", MachinesWithCashBackCanBePlayed},
    {"Activities/ActivitiesSetting_Activity", CardsAreShownInTheStore},
    {"Activities/ActivitiesSetting_PayMachine", PayMachinesWaitForPayers},
    {"Activities/ActivitiesSetting_PayMachine", PayMachinesOpenFromAPriceOn},
    {"Activities/ActivitiesSetting_ChargeActivity", ChargePacksAreForSale},
    {"Activities/ActivitiesSetting_DoubleSpecialWin", LuckComesInWholeNumbers},
    {"Activities/ActivitiesSetting_WinningBoost", BoostsNameTheirPictures},
    {"TopWinMatch/ActivitiesSetting_WinningBoost", BoostsNameTheirPictures},
};

} // namespace
} // namespace content
