/*
 * Runs the same three jobs over a list of unrelated table classes: making them, reloading them and
 * checking raw cells against their rules. Templates wrap each class in plain functions, whose
 * pointers form one entry of kTables, and the public functions walk that array from top to bottom.
 * The array is thus the single place that decides which tables take part and in what order. Making
 * and reloading work on the singletons, while a check reads only the cells it is given.
 */
#include "config/ConfigManager.h"

#include "cards/rules/CollectCardConfig.h"
#include "config/ActivityConfig.h"
#include "config/AdBonusConfig.h"
#include "config/AdStrategyConfig.h"
#include "config/BackFlowRewardLTLuckyConfig.h"
#include "config/BankruptCompensateConfig.h"
#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/ChestConfig.h"
#include "config/CompensationConfig.h"
#include "config/DiceConfig.h"
#include "config/FriendSettingConfig.h"
#include "config/GroupConfig.h"
#include "config/GroupRepresentConfig.h"
#include "config/GroupRuleConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/LocalNotificationConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/MailTextConfig.h"
#include "config/MapSettingConfig.h"
#include "config/MapWheelConfig.h"
#include "config/NewPiggyBankConfig.h"
#include "config/NumericalInflationController.h"
#include "config/PayRotaryTableConfig.h"
#include "config/PiggyBankConfig.h"
#include "config/PiggyInfoConfig.h"
#include "config/RemoteMachineVersionConfig.h"
#include "config/ReviveActivityConfig.h"
#include "config/SpecialSoundConfig.h"
#include "config/UiWindowsConfig.h"
#include "config/UserLevelConfig.h"
#include "config/UserSourceConfig.h"
#include "config/VIPConfig.h"
#include "config/VIPPackageConfig.h"
#include "core/spin/CoreConfig.h"
#include "lobby/rules/DailyBonusManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "social/rules/ClubConfig.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "store/rules/StoreStampManager.h"

namespace {

// Plain function pointers have the same type for each table, so classes without a common base fit
// into one constant array.
struct TableInfo {
    void (*create)();
    void (*reload)();
    void (*check)(const std::string& name, const Sheet& cells, const TellMistake& tell);
};

template <class Config>
void Create() {
    // The call is made for its effect: the constructor of ConfigTable loads the rows.
    Config::Instance();
}

template <class Config>
void ReloadExisting() {
    // A table that doesn't exist yet is left alone. ConfigTable::Reload asks for the instance, so
    // without this test it would create the table, which loads it, and then load it a second time.
    if (Config::HasInstance())
        Config::Reload();
}

template <class Config>
void CheckIfNamed(const std::string& name, const Sheet& cells, const TellMistake& tell) {
    using Workbook = typename Config::WorkbookType;
    // The name is built from the same parts that ConfigTable uses for loading, so VIPConfig
    // answers to "Game/GameSetting_VIP". The sheet made from the cells is a temporary that lives
    // until Check returns; Check must not keep references to its rows. A table without a Check of
    // its own gets the empty one of ConfigTable.
    if (name == Workbook::SubDir + ExcelConfig::GetExportFileName(Workbook::ExcelName, Config::Name))
        Config::Check(TableSheet<typename Config::RowType>(cells).DataArray, tell);
}

// A listed class must offer Instance, HasInstance, Reload, Check, Name, RowType and WorkbookType,
// or the program doesn't compile.
template <class Config>
constexpr TableInfo kTable = {Create<Config>, ReloadExisting<Config>, CheckIfNamed<Config>};

// In the order in which they are loaded.
constexpr TableInfo kTables[] = {
    kTable<SpecialSoundConfig>,
    kTable<ActiveGroupRuleConfig>,
    kTable<ActivityConfig>,
    kTable<AdBonusConfig>,
    kTable<AdStrategyConfig>,
    kTable<BackFlowRewardLTLuckyConfig>,
    kTable<BankruptCompensateConfig>,
    kTable<BetOptionConfig>,
    kTable<BetUnlockSettingConfig>,
    kTable<CardWeightByBetConfig>,
    kTable<ChestConfig>,
    kTable<ClubConfig>,
    kTable<CollectCardConfig>,
    kTable<CollectCardGroupConfig>,
    kTable<CompensationConfig>,
    kTable<DiceConfig>,
    kTable<FriendSettingConfig>,
    kTable<GroupConfig>,
    kTable<GroupRepresentConfig>,
    kTable<GroupRuleConfig>,
    kTable<IAPCatalogConfig>,
    kTable<MachineUnlockSettingConfig>,
    kTable<MailTextConfig>,
    kTable<MapSettingConfig>,
    kTable<MapWheelConfig>,
    kTable<NewPiggyBankConfig>,
    kTable<OneTimeOfferManager>,
    kTable<PayRotaryTableConfig>,
    kTable<PiggyBankConfig>,
    kTable<PiggyInfoConfig>,
    kTable<RemoteMachineVersionConfig>,
    kTable<ReviveActivityConfig>,
    kTable<ReviveFactorConfig>,
    kTable<UiWindowsConfig>,
    kTable<UserLevelConfig>,
    kTable<UserSourceConfig>,
    kTable<VIPConfig>,
    kTable<VIPPackageConfig>,
    kTable<NumericalInflationController>,
    kTable<NewLocalNotificationConfig>,
    kTable<RewardsManager>,
    kTable<DailyBonusManager>,
    kTable<UnLockSystemConfig>,
    kTable<DiscountManager>,
    kTable<StoreDailyBonusManager>,
    kTable<StoreStampManager>,
};

} // namespace

// A table whose constructor asks another one makes that one earlier than its place in the list
// says.
void ConfigManager::Init() {
    for (const TableInfo& table : kTables)
        table.create();
}

void ConfigManager::Reload() {
    // CoreConfig isn't in kTables, so it needs its own call. It comes before the tables, and like
    // them it is skipped if it doesn't exist yet.
    if (CoreConfig::HasInstance())
        CoreConfig::Instance().Reload();
    for (const TableInfo& table : kTables)
        table.reload();
}

// Each entry compares the name for itself and the loop doesn't stop at a match. A name that fits
// none passes without a mistake being told.
void ConfigManager::Check(const std::string& name, const Sheet& cells, const TellMistake& tell) {
    for (const TableInfo& table : kTables)
        table.check(name, cells, tell);
}
