#include "config/check/TableRules.h"

#include "config/Schema.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/MachineConfig.h"
#include "engine/core/Content.h"
#include "tables/JackpotSettingData.h"
#include "tables/LuckyData.h"
#include "tables/MiscData.h"
#include "tables/PayoutData.h"
#include "utility/RTPEncrypter.h"

#include <fnmatch.h>

#include <cmath>
#include <limits>
#include <numeric>
#include <set>
#include <stdexcept>

namespace content {
namespace {

// The settings of a sheet, as the game reads them. Throws std::runtime_error for a number that is none.
template <class Config, class Rows>
Config SettingsOf(const Table& table, const char* name) {
    auto rows = std::make_shared<Rows>();
    const Sheet* sheet = table.Find(name);
    for (std::size_t row = 0; sheet && row < sheet->RowCount(); ++row)
        rows->DataArray.push_back({sheet->Get<std::string>(row, "key"), sheet->Get<std::string>(row, "val")});
    try {
        return Config(std::shared_ptr<const Rows>(rows));
    } catch (const std::runtime_error& error) {
        const std::string problem = error.what(); // begins with the key
        const std::string key = problem.substr(0, problem.find(':'));
        const auto isIt = [&](const auto& row) { return row.key == key; };
        const auto row = std::ranges::find_if(rows->DataArray, isIt) - rows->DataArray.begin();
        const std::string file = Schema::PathOf(Schema::NameOf(name, table.name));
        throw std::runtime_error(file + ":" + std::to_string(row + 2) + ": " + problem);
    }
}

BasicConfig BasicOf(const Table& table) {
    return SettingsOf<BasicConfig, BasicSheet>(table, "Basic");
}

// A missing key is reported for the line where it could be added.
void ReportSetting(const Table& table, const std::string& key, const std::string& problem) {
    std::size_t row = 0;
    while (row < table.sheet.RowCount() && table.sheet.Get<std::string>(row, "key") != key)
        ++row;
    table.Report(row, key, problem);
}

float Sum(const Sheet* sheet, const std::string& column) {
    float sum = 0;
    for (std::size_t row = 0; sheet && sheet->Has(column) && row < sheet->RowCount(); ++row)
        sum += sheet->Get<float>(row, column);
    return sum;
}

// The stops of a reel, from 1.
std::vector<std::string> StripOf(const Table& table, int reel) {
    std::vector<std::string> symbols;
    const std::string column = "reel" + std::to_string(reel);
    for (std::size_t row = 0; table.sheet.Has(column) && row < table.sheet.RowCount(); ++row) {
        const auto symbol = table.sheet.Get<std::string>(row, column);
        if (symbol.empty())
            break;
        symbols.push_back(symbol);
    }
    return symbols;
}

std::set<std::string> SymbolsOfType(const Table& table, SymbolType type) {
    std::set<std::string> names;
    const Sheet* symbols = table.Find("Symbol");
    for (std::size_t row = 0; symbols && row < symbols->RowCount(); ++row) {
        if (symbols->Get<SymbolType>(row, "symbolType") == type)
            names.insert(symbols->Get<std::string>(row, "name"));
    }
    return names;
}

// --- what all machines share

// The game reads all settings when it starts.
void JackpotSettingsRead(const Table& table) {
    SettingsOf<JackpotSettingConfig, JackpotSettingSheet>(table, "JackpotSetting");
}

void AdrenergicSettingsRead(const Table& table) {
    SettingsOf<AdrenergicConfig, AdrenergicSettingSheet>(table, "AdrenergicSetting");
}

void WinTiersAscend(const Table& table) {
    const auto misc = SettingsOf<MiscConfig, MiscSheet>(table, "Misc");
    const std::pair<const char*, int> tiers[] = {
        {"BigWinThreshold", misc.BigWinThreshold},
        {"MegaWinThreshold", misc.MegaWinThreshold},
        {"EpicWinThreshold", misc.EpicWinThreshold},
        {"IncredibleWinThreshold", misc.IncredibleWinThreshold}};
    int below = 0;
    for (const auto& [key, threshold] : tiers) {
        if (threshold <= below)
            ReportSetting(table, key, "must be above " + std::to_string(below) + ", the tier below it");
        below = threshold;
    }
}

// Each spin walks from a root to the lucky mode that the counted returns lead to.
void PoolsCoverAllReturns(const Table& table) {
    constexpr float kNoEnd = std::numeric_limits<float>::infinity();
    std::map<int, float> ends; // of the ranges so far, by cell
    if (const Sheet* cells = table.Find("RTPPoolInit")) {
        for (std::size_t row = 0; row < cells->RowCount(); ++row)
            ends[cells->Get<int>(row, "Id")] = 0;
    }
    std::set<int> reached;
    const std::vector<RTPPoolSubsectionData> rows = TableSheet<RTPPoolSubsectionData>(table.sheet).DataArray;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const RTPPoolSubsectionData& range = rows[row];
        float& end = ends[range.Id];
        if (RTPEncrypter::DecryptConfigFloat(range.RTPMin) != end)
            table.Report(row, "RTPMin", "ranges of a cell begin at 0 and go on where the last one has ended");
        end = RTPEncrypter::DecryptConfigFloat(range.RTPMax);
        end = end == 0 ? kNoEnd : end;
        if (range.RTPPoolResultType == RTPPoolResultType::LuckyMode) {
            if (range.RTPPoolResult < 0 || range.RTPPoolResult >= static_cast<int>(CoreLuckyMode::Count))
                table.Report(row, "RTPPoolResult", "there is no such lucky mode");
        } else if (!ends.contains(range.RTPPoolResult)) {
            table.Report(row, "RTPPoolResult", "there is no such cell");
        } else if (range.RTPPoolResult == range.Id || !reached.insert(range.RTPPoolResult).second) {
            table.Report(row, "RTPPoolResult", "only one range may lead to a cell, and none to its own");
        }
    }
    for (const auto& [cell, end] : ends) {
        if (end != kNoEnd)
            table.Report(
                rows.size(), "RTPMax", "the last range of cell " + std::to_string(cell) + " must end with 0");
    }
}

void PoolRootsExist(const Table& table) {
    const auto lucky = SettingsOf<LuckyConfig, LuckySheet>(table, "Lucky");
    const Sheet* cells = table.Find("RTPPoolInit");
    for (const auto& [key, root] :
         {std::pair("RootRTPPoolId", lucky.NormalRTPPoolRootId),
          {"LuckyRootRTPPoolId", lucky.LuckyRTPPoolRootId}}) {
        std::size_t row = 0;
        while (cells && row < cells->RowCount() && cells->Get<int>(row, "Id") != root)
            ++row;
        if (!cells || row == cells->RowCount())
            ReportSetting(table, key, "there is no cell " + std::to_string(root) + " in RTPPoolInit");
    }
}

void TrendsHoldTogether(const Table& table) {
    const std::vector<AdrenergicTrendsData> waves = TableSheet<AdrenergicTrendsData>(table.sheet).DataArray;
    std::set<int> seen;
    for (std::size_t row = 0; row < waves.size(); ++row) {
        const AdrenergicTrendsData& wave = waves[row];
        const bool isFirst = row == 0 || waves[row - 1].Id != wave.Id;
        if (isFirst && !seen.insert(wave.Id).second)
            table.Report(row, "Id", "rows of one trend follow each other");
        if (!isFirst && waves[row - 1].AdrenergicStrategyCategory != wave.AdrenergicStrategyCategory)
            table.Report(row, "AdrenergicStrategyCategory", "a trend belongs to one strategy");
        if (wave.RTPTrend == RTPTrend::Fluctuation)
            table.Report(
                row, "RTPTrend", "must lead somewhere: Long, Short, or Count for whichever is needed");
        for (const auto& [column, window] :
             {std::pair("SpinCountWindow", &wave.SpinCountWindow),
              {"CredtisRatioWindow", &wave.CredtisRatioWindow}}) {
            if (window->size() != 2 || window->front() > window->back())
                table.Report(row, column, "must be the least and the most");
        }
    }
}

// --- settings of a machine

// Machines ask for the core settings. Those of content that is only checked must not stay.
struct PassingCoreConfig {
    ~PassingCoreConfig() {
        if (!isKept && CoreConfig::HasInstance())
            CoreConfig::Instance().Destroy();
    }
    const bool isKept = CoreConfig::HasInstance();
};

void MachineOpens(const Table& table) {
    if (!table.Find("Payout") || (BasicOf(table).HasPreparedStops() && !table.Find("RewardResult")))
        return; // no machine yet; or one whose spins could not be prepared, which is told
    try {
        CoreConfig();
    } catch (const std::runtime_error&) {
        return; // the core settings have a mistake, which is theirs
    }
    const std::size_t begin = table.name.find('/') + 1;
    const PassingCoreConfig core;
    try {
        const MachineConfig config(table.name.substr(begin, table.name.rfind('_') - begin));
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

// --- settings of bonus games

// Lists in which bonus games look things up.
constexpr struct {
    SmallGameState game;
    const char* key;
    std::size_t entries; // at least
    bool isDrawn;        // one of them by its weight, so not all may be 0
} kGameLists[] = {
    {SmallGameState::DollarRoll, "DollarRollStopPossibility", 1, false},
    {SmallGameState::DollarRoll, "DollarRollFirstPossibility", 1, true},
    {SmallGameState::DollarRoll, "LuckyDollarRollFirstPossibility", 1, true},
    {SmallGameState::DollarRoll, "DollarRollLevelUpPossibility", 1, false},
    {SmallGameState::DollarRoll, "LuckyDollarRollLevelUpPossibility", 1, false},
    {SmallGameState::DollarRoll, "FinalDollarRollDoublePossibility", 9, false},
    {SmallGameState::DollarRoll, "LuckyFinalDollarRollDoublePossibility", 9, false},
    {SmallGameState::DoubleDices, "DoubleDicesResultRatio", 13, false},
    {SmallGameState::DoubleDices, "NormalDoubleDicesStopProb", 1, false},
    {SmallGameState::DoubleDices, "LuckyDoubleDicesStopProb", 1, false},
    {SmallGameState::DoubleDices, "NormalDoubleDicesResultProb", 3, true},
    {SmallGameState::DoubleDices, "LuckyDoubleDicesResultProb", 3, true},
    {SmallGameState::LuckyBucks, "BuckStopWeights", 1, true},
    {SmallGameState::LuckyBucks, "LuckyBuckStopWeights", 1, true},
    {SmallGameState::LuckyBucks, "StopCountWeights", 1, true},
    {SmallGameState::LuckyBucks, "LuckyStopCountWeights", 1, true},
    {SmallGameState::LuckyBucks, "SingleWinCountWeights", 2, true},
};

void BonusGamesHaveTheirLists(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    for (const auto& [game, key, entries, isDrawn] : kGameLists) {
        if (!basic.HasSmallGame(game))
            continue;
        if (basic.GetKeyValues<std::string>(key).size() < entries)
            ReportSetting(table, key, "must have at least " + std::to_string(entries) + " entries");
        else if (isDrawn && std::ranges::max(basic.GetKeyValues<float>(key)) <= 0)
            ReportSetting(table, key, "one must be above 0");
    }
}

void DiceComeToRest(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    for (const char* key : {"NormalDoubleDicesStopProb", "LuckyDoubleDicesStopProb"}) {
        const std::vector<float> chances = basic.GetKeyValues<float>(key);
        if (!chances.empty() && chances.back() >= 1)
            ReportSetting(table, key, "the last chance to go on must be below 1, or the game never ends");
    }
}

void LaddersHaveTheirBills(const Table& table) {
    constexpr int kBills[] = {5, 10, 20, 50, 100, 1000}; // that lie on the board of the game
    for (const int bill : BasicOf(table).GetKeyValues<int>("DollarRollRatio")) {
        if (!std::ranges::count(kBills, bill))
            ReportSetting(table, "DollarRollRatio", "there is no bill of " + std::to_string(bill));
    }
}

// Weights go to the bills of the strip in their order, and the other reels stop at blanks.
void BillsHaveTheirWeights(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (!basic.HasSmallGame(SmallGameState::LuckyBucks))
        return;
    const std::vector<int> strip = basic.GetKeyValues<int>("BuckSymbols");
    const auto bills =
        static_cast<std::size_t>(std::ranges::count_if(strip, [](int bill) { return bill > 0; }));
    if (bills == strip.size())
        ReportSetting(table, "BuckSymbols", "there must be a blank, a 0");
    for (const char* key : {"BuckStopWeights", "LuckyBuckStopWeights"}) {
        if (basic.GetKeyValues<int>(key).size() != bills)
            ReportSetting(table, key, "each bill of BuckSymbols needs a weight");
    }
}

// --- symbols and strips

void CollectionsStayOffStrips(const Table& table) {
    const std::set<std::string> collections = SymbolsOfType(table, SymbolType::Collection);
    for (int reel = 1; reel <= CoreDefine::MaxStripCount; ++reel) {
        const std::vector<std::string> strip = StripOf(table, reel);
        for (std::size_t row = 0; row < strip.size(); ++row) {
            if (collections.contains(strip[row]))
                table.Report(
                    row, "reel" + std::to_string(reel), strip[row] + " is collected, no reel shows it");
        }
    }
}

// After a draw over a length that 4 divides only a few numbers can follow, and without blanks a near hit
// would win.
void StripsSuitOneLine(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (basic.IsMultiLine || !table.Find("Payout"))
        return;
    const std::set<std::string> blanks = SymbolsOfType(table, SymbolType::Blank);
    for (int reel = 1; reel <= basic.ReelCount; ++reel) {
        const std::string column = "reel" + std::to_string(reel);
        const std::vector<std::string> strip = StripOf(table, reel);
        if (strip.size() != 22 && strip.size() != 26 && strip.size() != 30)
            table.Report(strip.size(), column, "strips of machines with one line have 22, 26 or 30 stops");
        // One long picture of equal symbols, which the reel slides over.
        const bool canSlide = basic.FreeSpinType == FreeSpinType::RedHotReSpin && reel == 2;
        for (std::size_t row = 1; row < strip.size(); ++row) {
            if (canSlide && strip[row] == strip[row - 1])
                continue;
            if (blanks.contains(strip[row]) == blanks.contains(strip[row - 1]))
                table.Report(row, column, "blanks and symbols take turns on machines with one line");
        }
    }
}

void WeightsCoverStrips(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (!basic.IsMultiLine || basic.HasPreparedStops())
        return; // their reels don't turn by weights
    for (int reel = 1; reel <= basic.ReelCount; ++reel) {
        const std::size_t length = StripOf(table, reel).size();
        for (const char* kind : {"prob", "luckyProb", "unluckyProb", "smallgameProb"}) {
            const std::string column = kind + std::to_string(reel);
            if (!(Sum(&table.sheet, column) > 0)) {
                table.Report(0, column, "no stop has a weight");
                continue;
            }
            for (std::size_t row = length; row < table.sheet.RowCount(); ++row) {
                if (table.sheet.Get<float>(row, column) != 0)
                    table.Report(row, column, "the strip has ended, so the weight must be 0");
            }
        }
    }
}

// --- payouts and near hits

void SymbolsExist(const Table& table) {
    const Sheet* symbols = table.Find("Symbol");
    std::set<std::string> names{std::string(CoreDefine::WildCardSymbol)};
    for (std::size_t row = 0; symbols && row < symbols->RowCount(); ++row)
        names.insert(symbols->Get<std::string>(row, "name"));
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& name : table.sheet.Texts(row, "symbols")) {
            if (!names.contains(name))
                table.Report(row, "symbols", "there is no symbol \"" + name + "\"");
        }
    }
}

void IdsCountRows(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        if (table.sheet.Get<int>(row, "id") != static_cast<int>(row) + 1)
            table.Report(row, "id", "must be " + std::to_string(row + 1) + ", the number of the row");
    }
}

void RowsFitTheirType(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        const bool isFixed = table.sheet.Has("isFixed") && table.sheet.Get<bool>(row, "isFixed");
        if (type == PayoutType::All && table.sheet.Texts(row, "symbols").size() != 1)
            table.Report(row, "symbols", "rows of type All have one symbol");
        if (type == PayoutType::All && isFixed)
            table.Report(row, "isFixed", "wilds multiply rows of type All");
        if (type == PayoutType::Ordered && !isFixed)
            table.Report(row, "isFixed", "must be true: wilds don't multiply rows of type Ordered");
    }
}

// Players count symbols, and not the types or lines of the rows that pay them.
void MoreSymbolsNeverPayLess(const Table& table) {
    const std::vector<PayoutData> rows = TableSheet<PayoutData>(table.sheet).DataArray;
    const auto symbolsOf = [](const PayoutData& row) {
        return std::set(row.symbols.begin(), row.symbols.end());
    };
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto paysMoreForFewer = [&](const PayoutData& other) {
            return other.count < rows[row].count && other.ratio > rows[row].ratio &&
                symbolsOf(other) == symbolsOf(rows[row]);
        };
        const auto better = std::ranges::find_if(rows, paysMoreForFewer);
        if (better != rows.end())
            table.Report(row, "ratio", "is less than fewer of them pay in row " + std::to_string(better->id));
    }
}

// Where each reel turns by its own odds, a jackpot or a promised win is put on a line.
void PromisedRowsCanBeShown(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    if (!basic.IsMultiLine || !basic.IsMultiLineSymbolProb() || basic.IsMultiRowMachine)
        return;
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        const bool isPromised = table.sheet.Get<int>(row, "id") == basic.ForceWinPayoutId ||
            (table.sheet.Has("jackpotType") && !table.sheet.Get<std::string>(row, "jackpotType").empty());
        if (isPromised && type != PayoutType::Ordered && type != PayoutType::UnOrdered)
            table.Report(row, "payoutType", "jackpots and forced wins need type Ordered or UnOrdered here");
    }
}

// Bonus games and forced wins name rows by their number, whatever the mode.
void LuckChangesOddsOnly(const Table& table) {
    const Sheet* normal = table.Find("Payout");
    if (!normal)
        return;
    if (normal->RowCount() != table.sheet.RowCount())
        table.Report(table.sheet.RowCount(), "id", "must have as many rows as the sheet Payout");
    for (std::size_t row = 0; row < std::min(normal->RowCount(), table.sheet.RowCount()); ++row) {
        for (const char* column : {"symbols", "payoutType", "count"}) {
            const bool isInBoth = normal->Has(column) && table.sheet.Has(column);
            if (isInBoth && normal->Texts(row, column) != table.sheet.Texts(row, column))
                table.Report(row, column, "must be the same as in the sheet Payout");
        }
    }
}

void OddsLeaveRoomForLosses(const Table& table) {
    if (BasicOf(table).IsMultiLine)
        return; // only their distributions are drawn
    const Sheet* nearHits = table.Find(table.name.ends_with("_LuckyPayout") ? "LuckyNearHit" : "NearHit");
    const float sum = Sum(&table.sheet, "overallHit") + Sum(nearHits, "overallHit");
    if (!(sum <= 1))
        table.Report(0, "overallHit", "wins and near hits are more than all spins together");
}

void CountedNearHitsHaveTheirPayout(const Table& table) {
    const Sheet* payouts = table.Find("Payout");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        const int id = table.sheet.Get<int>(row, "id");
        if ((type == PayoutType::UnOrdered || type == PayoutType::AnyUnOrdered) &&
            (!payouts || id > static_cast<int>(payouts->RowCount())))
            table.Report(row, "id", "there must be a row of payouts with this id");
    }
}

// A symbol that slides onto the line from both sides cannot miss it.
void NearHitsStayBesideTheLine(const Table& table) {
    const Sheet* symbols = table.Find("Symbol");
    if (!symbols || !symbols->Has("slideType") || !BasicOf(table).HasSlide)
        return;
    std::set<std::string> sliding;
    for (std::size_t row = 0; row < symbols->RowCount(); ++row) {
        if (symbols->Get<SlideType>(row, "slideType") == SlideType::UpDown)
            sliding.insert(symbols->Get<std::string>(row, "name"));
    }
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& name : table.sheet.Texts(row, "symbols")) {
            if (sliding.contains(name))
                table.Report(row, "symbols", name + " slides onto the line from both sides, so it wins");
        }
    }
}

// --- wheels

// A whole number below their sum is drawn.
void WheelWeightsAreWhole(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const float weight = table.sheet.Get<float>(row, "prob");
        if (weight != std::floor(weight))
            table.Report(row, "prob", "must be a whole number");
    }
    if (Sum(&table.sheet, "prob") == 0)
        table.Report(0, "prob", "no cell can win");
}

// Rows of rings share their places.
void PlacesOnWheelsHaveOnePrize(const Table& table) {
    std::map<std::pair<std::size_t, std::string>, std::string> prizes; // by ring and angle
    for (std::size_t row = 0; row < table.sheet.RowCount() && table.sheet.Has("angle"); ++row) {
        const std::vector<std::string> ratios = table.sheet.Texts(row, "ratio");
        const std::vector<std::string> angles = table.sheet.Texts(row, "angle");
        if (ratios.size() != angles.size()) {
            table.Report(row, "angle", "each ratio must have its place");
            continue;
        }
        for (std::size_t ring = 0; ring < angles.size(); ++ring) {
            const auto place = prizes.try_emplace({ring, angles[ring]}, ratios[ring]).first;
            if (place->second != ratios[ring])
                table.Report(row, "angle", "another row has another ratio there");
        }
    }
}

constexpr struct {
    const char* tables; // * stands for any characters
    void (*rule)(const Table& table);
} kRules[] = {
    {"Core/CoreSetting_AdrenergicSetting", AdrenergicSettingsRead},
    {"Core/CoreSetting_AdrenergicTrends", TrendsHoldTogether},
    {"Core/CoreSetting_JackpotSetting", JackpotSettingsRead},
    {"Core/CoreSetting_Lucky", PoolRootsExist},
    {"Core/CoreSetting_Misc", WinTiersAscend},
    {"Core/CoreSetting_RTPPoolSubsection", PoolsCoverAllReturns},
    {"Machine/*_*NearHit", CountedNearHitsHaveTheirPayout},
    {"Machine/*_*NearHit", NearHitsStayBesideTheLine},
    {"Machine/*_*NearHit", SymbolsExist},
    {"Machine/*_*Payout", IdsCountRows},
    {"Machine/*_*Payout", MoreSymbolsNeverPayLess},
    {"Machine/*_*Payout", OddsLeaveRoomForLosses},
    {"Machine/*_*Payout", PromisedRowsCanBeShown},
    {"Machine/*_*Payout", RowsFitTheirType},
    {"Machine/*_*Payout", SymbolsExist},
    {"Machine/*_*Wheel*", PlacesOnWheelsHaveOnePrize},
    {"Machine/*_*Wheel*", WheelWeightsAreWhole},
    {"Machine/*_*luckyPayout", LuckChangesOddsOnly},
    {"Machine/*_LuckyPayout", LuckChangesOddsOnly},
    {"Machine/*_Basic", BillsHaveTheirWeights},
    {"Machine/*_Basic", LaddersHaveTheirBills},
    {"Machine/*_Basic", BonusGamesHaveTheirLists},
    {"Machine/*_Basic", CollectionsHaveTheirPlace},
    {"Machine/*_Basic", DiceComeToRest},
    {"Machine/*_Basic", EachReelCanMissAlone},
    {"Machine/*_Basic", ForcedWinLeavesOtherSpins},
    {"Machine/*_Basic", JackpotHasItsBet},
    {"Machine/*_Basic", MachineOpens},
    {"Machine/*_Basic", MethodHasItsGenerator},
    {"Machine/*_Reel", CollectionsStayOffStrips},
    {"Machine/*_Reel", StripsSuitOneLine},
    {"Machine/*_Reel", WeightsCoverStrips},
};

} // namespace

void ApplyRules(const Table& table) {
    for (const auto& [tables, rule] : kRules) {
        if (fnmatch(tables, table.name.c_str(), 0) != 0)
            continue;
        try {
            rule(table);
        } catch (const std::runtime_error& error) { // a setting that cannot be read
            table.all.problems.push_back(error.what());
        }
    }
}

} // namespace content
