#include "config/check/CommonRules.h"
#include "config/check/MachineTables.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/TrialRecords.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/MapSettingData.h"
#include "utility/StringParsing.h"

#include <numeric>
#include <stdexcept>

namespace content {
namespace {

// Machines ask for the core settings. Those of content that is only checked must not stay.
struct PassingCoreConfig {
    ~PassingCoreConfig() {
        if (!isKept && CoreConfig::HasInstance())
            CoreConfig::Instance().Destroy();
    }
    const bool isKept = CoreConfig::HasInstance();
};

void MachineOpens(const Table& table) {
    if (!table.Find("Payout"))
        return; // no machine yet
    if (BasicOf(table).HasPreparedStops() && !table.Find("RewardResult")) {
        ReportSetting(table, "MultiLineMethod", "needs prepared spins, and the machine has none");
        return;
    }
    try {
        CoreConfig();
    } catch (const std::runtime_error&) {
        return; // the core settings have a mistake, which is theirs
    }
    const std::size_t begin = table.name.find('/') + 1;
    const PassingCoreConfig core;
    try {
        TrialRecords records;
        const CoreMachine machine(table.name.substr(begin, table.name.rfind('_') - begin), records);
        const MachineConfig& config = machine.Config();
        const SymbolSet bonusBets = config.SymbolConfig.GetMatching(SymbolType::BonusBet);
        for (int reel = 0; reel < config.ReelConfig.ReelCount(); ++reel) {
            if (config.BasicConfig.HasSmallGame(SmallGameState::NinelineReSpin) &&
                !config.ReelConfig.GetSingleReel(reel).IsContainAnySymbol(bonusBets))
                ReportSetting(table, "SmallGameTypes", "NinelineReSpin needs a bonus bet on each reel");
        }
    } catch (const std::runtime_error& error) {
        table.all.problems.push_back(
            Schema::PathOf(table.name) + ": nobody can play this machine: " + error.what());
    }
}

void MethodHasItsGenerator(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (basic.ValueFromKey("MultiLineMethod").empty())
        ReportSetting(table, "MultiLineMethod", "is missing; the machine would count as Exhaustive");
    if (basic.IsMultiLine && basic.IsMultiLineRandomSymbol() &&
        !basic.HasSmallGame(SmallGameState::DeluxeVegas))
        ReportSetting(table, "MultiLineMethod", "SmallGame is for machines with the bonus game DeluxeVegas");
}

// Where what is collected goes; without it the meter shows nothing.
void CollectionsHaveTheirPlace(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (basic.TriggerType != TriggerType::Collect)
        return;
    if (basic.CollectionProcessType == CollectionProcessType::Max)
        ReportSetting(
            table, "CollectionProcessType", "SingleLocation or MultiLocation, for a machine that collects");
    if (basic.CollectNum < 2)
        ReportSetting(table, "CollectCount", "must be above 1, or nothing is collected");
}

void EachReelCanMissAlone(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    const std::vector<float>& probs = basic.NearHitProbs;
    if (basic.IsMultiLine || !table.Find("Payout"))
        return;
    const bool areAllPositive = std::ranges::all_of(probs, [](float prob) { return prob > 0; });
    if (std::ssize(probs) != basic.BasicReelCount() || !areAllPositive)
        ReportSetting(table, "NearHitProbs", "each reel of the line needs a share above 0");
    else if (std::accumulate(probs.begin(), probs.end(), 0.0f) > 1.00001f)
        ReportSetting(table, "NearHitProbs", "the shares are more than 1 together");
}

void JackpotHasItsBet(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (basic.IsJackpot && basic.JackpotMinBet == 0)
        ReportSetting(table, "JackpotMinBet", "must be above 0, or nobody wins the jackpot");
    if (basic.IsJackpot && basic.HasPreparedStops() && basic.JackpotPayoutIndexes.empty())
        ReportSetting(table, "JackpotPayoutIndexes", "there must be outcomes that show the jackpot");
}

void ForcedWinLeavesOtherSpins(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    const Sheet* payouts = table.Find("Payout");
    if (basic.ForceWinPayoutId <= 0)
        return;
    if (payouts && basic.ForceWinPayoutId > static_cast<int>(payouts->RowCount()))
        ReportSetting(table, "ForceWinPayoutId", "there is no such row of payouts");
    for (const auto& [key, spins] :
         {std::pair("ForceWinThresholdForNormal", basic.ForceWinThresholdForNormal),
          {"ForceWinThresholdForLucky", basic.ForceWinThresholdForLucky}}) {
        if (spins <= 1)
            ReportSetting(table, key, "must be above 1, or every spin wins the same");
    }
}

// What lies beside the reels in these games has a place only in some panels.
void BonusGamesHaveTheirPanel(const Table& table) {
    constexpr std::pair<SmallGameState, const char*> kPanels[] = {
        {SmallGameState::DemonHunter, "ThemeMachineGamePanel"},
        {SmallGameState::MineCar, "NewMachineGamePanel"}};
    const auto settings = RowsOf<MapSettingData>(table, "MapSetting");
    for (const auto& machine : RowsOf<MachineUnlockSettingData>(table, "MachineUnlockSetting")) {
        const std::string name = "Machine/" + machine.Key + "_Basic";
        const Sheet* sheet = table.Find(name);
        for (const auto& [game, key] : kPanels) {
            if (!sheet || !BasicOf({name, *sheet, table.all}).HasSmallGame(game))
                continue;
            const auto panel = std::ranges::find(settings, key, &MapSettingData::Key);
            const auto row = static_cast<std::size_t>(panel - settings.begin());
            if (panel == settings.end() ||
                std::ranges::count(StringUtility::Split(panel->Val, ','), machine.Key) == 0)
                table.Report(row, key, "must name " + machine.Key + ", for its bonus game");
        }
    }
}

const Rules kPanelRules = {
    {"Game/GameSetting_MapSetting", BonusGamesHaveTheirPanel},
};

const WorkbookRules kRules = {
    {"Machine/*_Basic", CollectionsHaveTheirPlace},
    {"Machine/*_Basic", EachReelCanMissAlone},
    {"Machine/*_Basic", ForcedWinLeavesOtherSpins},
    {"Machine/*_Basic", JackpotHasItsBet},
    {"Machine/*_Basic", MachineOpens},
    {"Machine/*_Basic", MethodHasItsGenerator},
};

} // namespace
} // namespace content
