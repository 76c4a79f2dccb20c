/*
 * Checks whether the game can rely on its tables: that products are for sale, missions and groups
 * leave no gap, and levels and limits rise. ApplyGameRules at the end is the way in; it compares
 * the name of the table with three lists and calls what matches. Functions for one subject stand
 * in kRules, those that work on a given column in kColumnRules, and kProductColumns gives the
 * features that the products of a column may lead to. The functions keep no state between calls:
 * they read sheets through the Table, report mistakes through it and go on, so one run can tell
 * many.
 */
#include "config/check/GameRules.h"

#include "config/Bands.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreDefine.h"
#include "tables/ActivityData.h"
#include "tables/BetOptionData.h"
#include "tables/BetUnlockSettingData.h"
#include "tables/ChargeActivityData.h"
#include "tables/DealData.h"
#include "tables/FranticSpinData.h"
#include "tables/GroupData.h"
#include "tables/GroupRepresentData.h"
#include "tables/GroupRule2Data.h"
#include "tables/GroupRuleData.h"
#include "tables/JackpotNewData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/MapSettingData.h"
#include "tables/NewMissionData.h"
#include "tables/NewMissionGroupData.h"
#include "tables/NewPiggyBankData.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"
#include "tables/RewardsData.h"
#include "utility/StringParsing.h"

#include <set>

namespace content {
namespace {

// The rows of the table itself or of another one of its workbook; none if that cannot be read.
template <class Row>
std::vector<Row> RowsOf(const Table& table, const char* name) {
    const Sheet* sheet = table.Find(name);
    return sheet ? TableSheet<Row>(*sheet).DataArray : std::vector<Row>();
}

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
        // Counted from 0 by the place in the table: the third row needs titles that begin with
        // Charge2.
        const std::string title = "Charge" + std::to_string(row);
        for (const std::string& id : StringUtility::Split(packs[row].ProductId, ';')) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            // Free packs pass with any id. The end test stands before the title is read, since end
            // has no product.
            if (!packs[row].IsFree && (product == products.end() || !product->Title.starts_with(title)))
                table.Report(row, "ProductId", "the title of product " + id + " must begin with " + title);
        }
    }
}

// For ids that stand in a text among others, which the schema cannot follow.
void IdExists(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& id,
    const char* target,
    const char* targetColumn = "Id") {
    const Sheet* sheet = table.Find(target);
    for (std::size_t other = 0; sheet && other < sheet->RowCount(); ++other) {
        // Texts gives a list, so the cell must hold this id and nothing else: 5 does not match a
        // cell with 5 and 6.
        if (sheet->Texts(other, targetColumn) == std::vector{id})
            return;
    }
    // A target that cannot be found leads here too, so each id that points to it is told.
    table.Report(row, column, "there is no \"" + id + "\" in " + target);
}

void WheelRewardsExist(const Table& table) {
    const std::vector<FranticSpinData> cells = RowsOf<FranticSpinData>(table, "FranticSpin");
    for (std::size_t row = 0; row < cells.size(); ++row) {
        for (const std::string& id : StringUtility::Split(cells[row].RewardIds, ';'))
            IdExists(table, row, "RewardIds", id, "Game/GameSetting_Rewards");
    }
}

void PackedRewardsExist(const Table& table) {
    const std::vector<RewardsData> rewards = RowsOf<RewardsData>(table, "Rewards");
    for (std::size_t row = 0; row < rewards.size(); ++row) {
        // RewardParam is read as a list of rewards for packs only; other types are left alone.
        if (rewards[row].RewardType != RewardType::RewardPack)
            continue;
        // Each part begins with an id and may go on after a comma. From 12,3;40 come the parts
        // 12,3 and 40, and so the ids 12 and 40; without a comma find gives npos and substr keeps
        // the whole part.
        for (const std::string& part : StringUtility::Split(rewards[row].RewardParam, ';'))
            IdExists(table, row, "RewardParam", part.substr(0, part.find(',')), "Rewards");
    }
}

void DealsAreForSale(const Table& table) {
    const std::vector<DealData> deals = RowsOf<DealData>(table, "Deal");
    for (std::size_t row = 0; row < deals.size(); ++row) {
        const std::string& id = deals[row].Parameter;
        // The type decides which table Parameter leads to. Other deals may leave it empty, but for
        // a discount an empty one is looked up like any id.
        if (deals[row].DealType == DealItemType::Discount)
            IdExists(table, row, "Parameter", id, "Discount");
        else if (!id.empty())
            IdExists(table, row, "Parameter", id, "Game/GameSetting_IAPCatalog", "ID");
    }
}

void OffersExist(const Table& table) {
    const Sheet* offers = table.Find("OneTimeOffer");
    for (std::size_t row = 0; offers && row < table.sheet.RowCount(); ++row) {
        // Rows count from 0: with 5 offers the highest index is 4. The cast keeps the comparison
        // signed.
        if (table.sheet.Get<int>(row, "ConfigIndex") >= static_cast<int>(offers->RowCount()))
            table.Report(row, "ConfigIndex", "OneTimeOffer has no such row");
    }
}

// Compares only the last row of BetUnlockSetting with the first list of BetOption: with 12 options
// there, the last index must be 11.
void EveryBetOpensOnce(const Table& table) {
    const auto levels = RowsOf<BetUnlockSettingData>(table, "BetUnlockSetting");
    const auto lists = RowsOf<BetOptionData>(table, "BetOption");
    if (levels.empty() || lists.empty())
        return;
    // ssize is signed, so a list without options gives -1 and not a huge number.
    const std::ptrdiff_t highest = std::ssize(lists.front().Options) - 1;
    if (levels.back().BetOptionsIndex != highest)
        table.Report(
            levels.size() - 1,
            "BetOptionsIndex",
            "must be " + std::to_string(highest) + ", the highest bet of the first list");
}

void MachinesCanBePlayed(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto machine = table.sheet.Get<std::string>(row, "Key");
        // The _Basic sheet stands for the whole machine: the key Foo needs Machine/Foo_Basic.
        if (!table.Find("Machine/" + machine + "_Basic"))
            table.Report(row, "Key", "machine " + machine + " has no workbook");
    }
}

void NewPlayersCanPlay(const Table& table) {
    const auto settings = RowsOf<MapSettingData>(table, "MapSetting");
    const auto setting = std::ranges::find(settings, "NewPlayerEnterMachine", &MapSettingData::Key);
    if (setting == settings.end() || setting->Val.empty())
        return; // they begin in the lobby
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "MachineUnlockSetting");
    const auto machine = std::ranges::find(machines, setting->Val, &MachineUnlockSettingData::Key);
    // A level of 0 or 1 is open from the start. VIP machines are refused at any level, and so is a
    // name that the unlock table lacks.
    if (machine == machines.end() || machine->NewUserUnlockLevel > 1 ||
        machine->MapMachineType == MapMachineType::Vip)
        table.Report(setting - settings.begin(), setting->Key, setting->Val + " is not open at level 1");
}

// Keys whose values SettingsAreNumbers reads as unsigned 64-bit numbers. The search is linear, so
// their order is free; a key that is not here may hold any text as far as that check goes.
constexpr std::string_view kWholeSettings[] = {
    "AutoBetThreshold",
    "BackFlowRewardLimitedDay",
    "DefaultScrollSecond",
    "DoubleLevelUpDay",
    "DoubleLevelUpOn",
    "EnableTinyRoom",
    "EnableVipRoom",
    "EnableVipRoomBillboard",
    "HalloweenOn",
    "HourBonusStep",
    "InOutGameAds",
    "LightEffectMinBet",
    "LobbyID",
    "MachineComment_DayInterval",
    "MachineComment_FirstNoCommentDayPeriod",
    "MachineComment_MinInterval",
    "MachineComment_RewardVal",
    "MachineComment_TimesTopLimitPerDay",
    "MinSpinCountOfPopTimeLimitStore",
    "NewPlayerCollectCardCount",
    "PauseMinutesOfReloadGame",
    "PauseMinutesOnNewDayOfReloadGame",
    "RewardAdsCD",
    "ShowAdsAtFirstTime",
    "ShowPlaqueAdNeedTime",
    "TotalSpinCountToOpenScoreApp",
};

void SettingsAreNumbers(const Table& table) {
    const std::vector<MapSettingData> settings = RowsOf<MapSettingData>(table, "MapSetting");
    for (std::size_t row = 0; row < settings.size(); ++row) {
        // Binds the fields of the row in the order of their declaration, so a field added to
        // MapSettingData would break this line.
        const auto& [key, value] = settings[row];
        const bool isNumber = std::ranges::find(kWholeSettings, key) != std::end(kWholeSettings);
        // An empty value passes. The key takes the place of the column in the report, which tells
        // more than the name of the value column would.
        if (isNumber && !value.empty() && !NumberText::Read<std::uint64_t>(value))
            table.Report(row, key, "\"" + value + "\" is not a whole number");
    }
}

void CommentsAreAskedFor(const Table& table) {
    for (const char* setting :
         {"DayInterval", "FirstNoCommentDayPeriod", "MinInterval", "RewardVal", "TimesTopLimitPerDay"}) {
        // Gives keys such as MachineComment_DayInterval. Only their presence is tested here; the
        // same five are in kWholeSettings, so SettingsAreNumbers looks at their values.
        const std::string key = std::string("MachineComment_") + setting;
        const auto settings = RowsOf<MapSettingData>(table, "MapSetting");
        // A missing key has no row, so the report takes the number after the last one.
        if (std::ranges::find(settings, key, &MapSettingData::Key) == settings.end())
            table.Report(settings.size(), key, "must be there");
    }
}

void JackpotsGrow(const Table& table) {
    std::map<std::string, int> lists; // how many of the two lists name a machine
    for (const MapSettingData& setting : RowsOf<MapSettingData>(table, "MapSetting")) {
        if (setting.Key != "SingleJackpotMachines" && setting.Key != "FourJackpotMachines")
            continue;
        // Counts each time a name stands there, so a name that is twice in one list also makes 2
        // and fails below.
        for (const std::string& machine : StringUtility::Split(setting.Val))
            ++lists[machine];
    }
    std::set<std::pair<std::string, JackpotPoolType>> seen;
    const std::vector<JackpotNewData> pools = RowsOf<JackpotNewData>(table, "JackpotNew");
    for (std::size_t row = 0; row < pools.size(); ++row) {
        const JackpotNewData& pool = pools[row];
        // A machine in neither list is added here with 0, so 0 and 2 are both told and only 1
        // passes.
        if (lists[pool.MachineName] != 1)
            table.Report(
                row, "MachineName", "must stand in one of SingleJackpotMachines and FourJackpotMachines");
        if (!seen.emplace(pool.MachineName, pool.JackpotType).second)
            table.Report(row, "JackpotType", "the machine has this pool already");
        // Exactly two numbers, the first one smaller: 5,9 passes, while 5,5 and a single 5 do not.
        const auto isRange = [](const std::vector<std::int64_t>& range) {
            return range.size() == 2 && range[0] < range[1];
        };
        if (!isRange(pool.Addition))
            table.Report(row, "Addition", "must be a lower and a higher number");
        // isRange stands first because Max[0] needs an element. With a PoolInit of 1000, the range
        // 1000,2000 fails and 1001,2000 passes.
        if (!isRange(pool.Max) || pool.Max[0] <= pool.PoolInit)
            table.Report(row, "Max", "must be a lower and a higher number above PoolInit");
    }
}

// Nobody may fall through the rules that choose a player's group.
template <class Rule>
void LastRuleAcceptsEveryone(
    const Table& table, std::initializer_list<std::pair<const char*, std::vector<int> Rule::*>> columns) {
    const std::vector<Rule> rules = RowsOf<Rule>(table, table.name.c_str());
    const auto measures = RowsOf<GroupRepresentData>(table, "GroupRepresent");
    // Each pair joins a Model of GroupRepresent with the member that holds the accepted values in
    // a rule; the same member pointer also gives the column name for the report.
    for (const auto& [model, column] : columns) {
        const auto measure = std::ranges::find(measures, model, &GroupRepresentData::Model);
        // back needs a row, and a model that is not listed has no values to compare with.
        if (rules.empty() || measure == measures.end())
            continue;
        // If the model has the values 0, 1 and 2 and the last row lists 0 and 2, only 1 is told.
        // Rows above the last are not looked at, since they may be narrower.
        for (const int value : measure->PresentValue) {
            if (std::ranges::find(rules.back().*column, value) == (rules.back().*column).end())
                table.Report(
                    rules.size() - 1,
                    NameOfColumn(column),
                    "the last row must accept everyone, also " + std::to_string(value));
        }
    }
}

void EveryPayerHasAGroup(const Table& table) {
    using Rule = GroupRuleData;
    // The third model is HistoryMaxPay while the member is HistoryMaxPaid; the text must match the
    // Model column and not the member.
    LastRuleAcceptsEveryone<Rule>(
        table,
        {{"PayCount", &Rule::PayCount},
         {"PayAmout", &Rule::PayAmout},
         {"HistoryMaxPay", &Rule::HistoryMaxPaid}});
    const std::vector<Rule> rules = RowsOf<Rule>(table, "GroupRule");
    if (!rules.empty() && rules.back().HasPayInWeek.size() != 2)
        table.Report(rules.size() - 1, "HasPayInWeek", "the last row must accept everyone: 0,1");
}

void EveryPlayerHasAGroup(const Table& table) {
    using Rule = GroupRule2Data;
    LastRuleAcceptsEveryone<Rule>(table, {{"Spin", &Rule::Spin}, {"Session", &Rule::Session}});
}

void EveryGroupHasItsOffers(const Table& table) {
    const std::vector<GroupData> rows = RowsOf<GroupData>(table, "Group");
    // A row counts only if it has both, the group in its list and the number in ActiveID; two rows
    // with one each do not help.
    const auto expect = [&](int group, int active) {
        const bool isThere = std::ranges::any_of(rows, [&](const GroupData& row) {
            return std::ranges::find(row.GroupID, group) != row.GroupID.end() &&
                row.ActiveID.find(std::to_string(active)) != row.ActiveID.npos;
        });
        if (!isThere)
            table.Report(
                rows.size(),
                "GroupID",
                "there is nothing for group " + std::to_string(group) + " with " + std::to_string(active) +
                    " in ActiveID");
    };
    // Asked for whatever the rule tables hold, even if they are empty.
    expect(1, 1);
    // Every payer group is paired with every player group: 3 rows and 4 rows make 12 pairs, each
    // with a report of its own if it is missing.
    for (const auto& payer : RowsOf<GroupRuleData>(table, "GroupRule")) {
        for (const auto& player : RowsOf<GroupRule2Data>(table, "GroupRule2"))
            expect(payer.ID, player.ID);
    }
}

void EveryPlayerHasMissions(const Table& table) {
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMissionGroup");
    std::map<std::pair<MissionFreshType, int>, std::set<int>> chains; // of each kind and inflation level
    std::set<int> ids;
    // Starts at 1, so level 1 is checked even when the table has no missions.
    int highest = 1;
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        if (!ids.insert(mission.Id).second)
            table.Report(row, "Id", "each mission has a number of its own");
        // The group decides whether a mission is daily or weekly; one whose group is not listed
        // goes into no chain.
        const auto group = std::ranges::find(groups, mission.Group, &NewMissionGroupData::Group);
        if (group != groups.end())
            chains[{group->FreshType, mission.InflatLevel}].insert(mission.SubGroup);
        highest = std::max(highest, mission.InflatLevel);
    }
    // Goes through every level up to the highest, so a gap is told: with missions at 1 and 3 only,
    // level 2 gets a report for each of the seven days.
    for (int level = 1; level <= highest; ++level) {
        // A kind and level without missions gets an empty set here. The reference stays good when
        // the next line adds another, since std::map does not move its elements.
        const std::set<int>& daily = chains[{MissionFreshType::Daily, level}];
        const std::set<int>& weekly = chains[{MissionFreshType::Weekly, level}];
        const std::string place = " at InflatLevel " + std::to_string(level);
        // For daily missions SubGroup is the weekday, from 1 to 7.
        for (int day = 1; day <= 7; ++day) {
            if (!daily.contains(day))
                table.Report(
                    missions.size(),
                    "SubGroup",
                    "there is nothing for weekday " + std::to_string(day) + place);
        }
        // Five are drawn, and not those of the week before.
        if (weekly.size() < 10)
            table.Report(missions.size(), "SubGroup", "there must be 10 weekly chains" + place);
        // The two kinds must not share numbers: if the daily chains are 1 to 7, the weekly ones
        // may be 8 to 17, but not 7 to 16.
        if (std::ranges::any_of(weekly, [&](int chain) { return daily.contains(chain); }))
            table.Report(missions.size(), "SubGroup", "a weekly chain has the number of a daily one" + place);
    }
}

void PassStagesAreForSale(const Table& table) {
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<PassStageData> stages = RowsOf<PassStageData>(table, "PassStage");
    for (std::size_t row = 0; row < stages.size(); ++row) {
        // Comes from the place in the table and not from Stage, so a wrong Stage does not also
        // cause a false report about the product.
        const std::string number = std::to_string(row + 1);
        if (stages[row].Stage != static_cast<int>(row) + 1)
            table.Report(row, "Stage", "must be " + number + ": every stage has its row");
        if (row > 0 && stages[row].PlayerLevel <= stages[row - 1].PlayerLevel)
            table.Report(row, "PlayerLevel", "must be above the row before");
        // The whole title must match: row 0 needs a product with the title PassBuy1.
        if (std::ranges::find(products, "PassBuy" + number, &IAPCatalogData::Title) == products.end())
            table.Report(row, "Stage", "there is no product PassBuy" + number);
    }
}

void ExtraTargetsRise(const Table& table) {
    const auto targets = RowsOf<PassExtraTargetData>(table, "PassExtraTarget");
    CheckRises(targets, &PassExtraTargetData::Score, std::bind_front(&Table::Report, &table));
    for (std::size_t row = 0; row < targets.size(); ++row) {
        // Counts from 0, unlike the stages of PassStage, which begin at 1.
        if (targets[row].Level != static_cast<int>(row))
            table.Report(row, "Level", "must be " + std::to_string(row) + ": every level has its row");
    }
}

void PiggyBanksFillInTurn(const Table& table) {
    const std::vector<NewPiggyBankData> banks = RowsOf<NewPiggyBankData>(table, "NewPiggyBank");
    for (std::size_t row = 0; row < banks.size(); ++row) {
        if (banks[row].Level != static_cast<int>(row) + 1)
            table.Report(row, "Level", "must be " + std::to_string(row + 1) + ": every level has its row");
        // The limit must be above the sum: with MinCoins 100 and InitCoins 50, a MaxCoins of 150
        // is told and 151 passes.
        if (banks[row].MaxCoins <= banks[row].MinCoins + banks[row].InitCoins)
            table.Report(row, "MaxCoins", "leaves no room for coins");
    }
}

// What the title of a product must lead to where a table offers it.
constexpr struct {
    const char *table, *column;
    // Both ends belong to the range, in the order of the enum. A column that allows one feature
    // has it twice. BecomeAVIP to VIPBoom3 lets in whatever stands between them, so a value added
    // to the enum there is accepted as well.
    ProductFeature first, last;
} kProductColumns[] = {
    {"Game/GameSetting_Dice", "IAPId", ProductFeature::Dice, ProductFeature::Dice},
    {"Game/GameSetting_Dice", "PayUserIAPId", ProductFeature::Dice, ProductFeature::Dice},
    {"Game/GameSetting_Group", "Buy", ProductFeature::None, ProductFeature::None},
    {"Game/GameSetting_Group", "Deal", ProductFeature::None, ProductFeature::None},
    {"Game/GameSetting_Group", "SmallBuy", ProductFeature::MORE, ProductFeature::MORE},
    {"Game/GameSetting_NewPiggyBank", "ProductId", ProductFeature::PiggyBank, ProductFeature::PiggyBank},
    {"Game/GameSetting_PiggyInfo", "CurItemId", ProductFeature::PiggyBank, ProductFeature::PiggyBank},
    {"Game/GameSetting_Revive", "IAPID", ProductFeature::Revive, ProductFeature::Revive},
    {"Game/GameSetting_VIPPackage", "IAPID", ProductFeature::BecomeAVIP, ProductFeature::VIPBoom3},
};

// The same for products that features name in their code.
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
        // If the id is missing, product is end and the report names the row after the last. The
        // end test must come first, as the title is read next.
        if (product == products.end() || IAPCatalogConfig::GetFeature(product->Title) != feature)
            table.Report(
                product - products.begin(),
                "Title",
                "product " + std::string(id) + " must lead to " + std::string(engine::NameOf(feature)));
    }
}

void ProductsLeadTo(const Table& table, const char* column, ProductFeature first, ProductFeature last) {
    const std::vector<IAPCatalogData> products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& id : table.sheet.Texts(row, column)) {
            const auto product = std::ranges::find(products, id, &IAPCatalogData::ID);
            if (product == products.end())
                continue; // told as a reference
            // The feature comes from the title alone, so renaming a product can break the tables
            // that offer it.
            const ProductFeature feature = IAPCatalogConfig::GetFeature(product->Title);
            if (feature < first || feature > last)
                table.Report(
                    row,
                    column,
                    "the title of product " + id + ", \"" + product->Title + "\", leads to " +
                        std::string(engine::NameOf(feature)));
        }
    }
}

// Some machines are still to come.
void MachinesExist(const Table& table, const char* column) {
    // The names come from CoreDefine and not from a table, so whether a machine has a workbook is
    // not asked here.
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& machine : table.sheet.Texts(row, column)) {
            if (std::ranges::find(CoreDefine::AllMachineNames, machine) ==
                std::end(CoreDefine::AllMachineNames))
                table.Report(row, column, "there is no machine " + machine);
        }
    }
}

void MachinesAreForVIPs(const Table& table, const char* column) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "MachineUnlockSetting");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        // Has guards Get, so a table without a Key column has all its rows checked. Where there is
        // one, only rows with vip are looked at.
        if (table.sheet.Has("Key") && table.sheet.Get<std::string>(row, "Key") != "vip")
            continue; // bets of any other machines
        for (const std::string& name : table.sheet.Texts(row, column)) {
            const auto machine = std::ranges::find(machines, name, &MachineUnlockSettingData::Key);
            if (machine == machines.end() || machine->MapMachineType != MapMachineType::Vip)
                table.Report(row, column, "the lobby has no VIP machine " + name);
        }
    }
}

// The game finds rows by these texts: the first of several would hide the others.
void KeysAreThereOnce(const Table& table, const char* column) {
    std::set<std::string> keys;
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto key = table.sheet.Get<std::string>(row, column);
        // insert gives false for a key that is there already, so a key in three rows is told for
        // the second and the third.
        if (!keys.insert(key).second)
            table.Report(row, column, key + " is there twice");
    }
}

// Texts may hold numbers, and lists such as 3,100;7,250. What begins as one of these is one.
void NumbersRead(const Table& table, const char* column) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto text = table.sheet.Get<std::string>(row, column);
        // Gives 0 only if the first character is a digit or a minus. Texts like x5, for which it
        // gives 1, and empty ones, for which it gives npos, are left alone.
        if (text.find_first_of("0123456789-") != 0)
            continue;
        for (const std::string& pair : StringUtility::Split(text, ';')) {
            for (const std::string& number : StringUtility::Split(pair)) {
                if (!NumberText::Read<double>(number))
                    table.Report(row, column, "\"" + number + "\" is not a number");
            }
        }
    }
}

// These functions all take the table and a column, so one of them can serve many tables. A column
// may stand here twice, as Machines of BetOption does, and then gets both checks.
constexpr struct {
    const char *table, *column;
    void (*rule)(const Table& table, const char* column);
} kColumnRules[] = {
    {"Game/GameSetting_AdBonus", "BonusType", KeysAreThereOnce},
    {"Game/GameSetting_AdBonus", "UnavailableMachineList", MachinesExist},
    {"Game/GameSetting_BetOption", "Machines", MachinesAreForVIPs},
    {"Game/GameSetting_BetOption", "Machines", MachinesExist},
    {"Game/GameSetting_CardWeightByBet", "CollectWeight", NumbersRead},
    {"Game/GameSetting_CardWeightByBet", "CountWeight", NumbersRead},
    {"Game/GameSetting_CardWeightByBet", "NewPlayerCollectWeight", NumbersRead},
    {"Game/GameSetting_CardWeightByBet", "NewPlayerCountWeight", NumbersRead},
    {"Game/GameSetting_FriendSetting", "Key", KeysAreThereOnce},
    {"Game/GameSetting_JackpotNew", "MachineName", MachinesExist},
    {"Game/GameSetting_MachineUnlockSetting", "Key", MachinesExist},
    {"Game/GameSetting_MailText", "Key", KeysAreThereOnce},
    {"Game/GameSetting_RemoteMachineVersion", "Machine", KeysAreThereOnce},
    {"Game/GameSetting_RemoteMachineVersion", "Machine", MachinesExist},
    {"Game/GameSetting_VIP", "ExclusiveMachine", MachinesAreForVIPs},
    {"LocalNotification/NewLocalNotification_NotificationMisc", "Key", KeysAreThereOnce},
    {"LocalNotification/NewLocalNotification_NotificationMisc", "Value1", NumbersRead},
    {"Localization/Localization_Content", "Key", KeysAreThereOnce},
    {"System/SystemSetting_ClubConfig", "ConfigKey", KeysAreThereOnce},
    {"System/SystemSetting_ClubConfig", "ConfigVal", NumbersRead},
};

// For checks that know their columns themselves. A table may have several lines, as MapSetting
// has; they run in this order and do not depend on each other.
constexpr struct {
    const char* table;
    void (*rule)(const Table& table);
} kRules[] = {
    {"Activities/ActivitiesSetting_Activity", EventsEnd},
    {"Activities/ActivitiesSetting_ChargeActivity", ChargePacksAreForSale},
    {"Activities/ActivitiesSetting_FranticSpin", WheelRewardsExist},
    {"Game/GameSetting_BetUnlockSetting", EveryBetOpensOnce},
    {"Game/GameSetting_Group", EveryGroupHasItsOffers},
    {"Game/GameSetting_GroupRule", EveryPayerHasAGroup},
    {"Game/GameSetting_GroupRule2", EveryPlayerHasAGroup},
    {"Game/GameSetting_IAPCatalog", KnownProductsExist},
    {"Game/GameSetting_JackpotNew", JackpotsGrow},
    {"Game/GameSetting_MachineUnlockSetting", MachinesCanBePlayed},
    {"Game/GameSetting_MapSetting", CommentsAreAskedFor},
    {"Game/GameSetting_MapSetting", NewPlayersCanPlay},
    {"Game/GameSetting_MapSetting", SettingsAreNumbers},
    {"Game/GameSetting_NewPiggyBank", PiggyBanksFillInTurn},
    {"Game/GameSetting_Rewards", PackedRewardsExist},
    {"IAP/IAPSetting_Deal", DealsAreForSale},
    {"NewMission/NewMissionSetting_NewMission", EveryPlayerHasMissions},
    {"NewMission/NewMissionSetting_PassExtraTarget", ExtraTargetsRise},
    {"NewMission/NewMissionSetting_PassStage", PassStagesAreForSale},
    {"System/SystemSetting_OTOStrategy", OffersExist},
};

} // namespace

void ApplyGameRules(const Table& table) {
    for (const auto& [name, column, rule] : kColumnRules) {
        // table.name is a std::string, so the texts are compared and not the pointers, in full and
        // with case. A line whose name has a typing error matches no table, and its check then
        // does not run and says nothing.
        if (name == table.name)
            rule(table, column);
    }
    for (const auto& [name, column, first, last] : kProductColumns) {
        if (name == table.name)
            ProductsLeadTo(table, column, first, last);
    }
    for (const auto& [name, rule] : kRules) {
        if (name == table.name)
            rule(table);
    }
}

} // namespace content
