/*
 * Checks the core settings: win tiers, trends, and the cells that lead from returns to a lucky
 * mode. The list at the end pairs sheet names with functions, which each get the sheet as a Table
 * and work without shared state. Settings are read through SettingsOf, rows through TableSheet,
 * and other sheets through Find, which may give null.
 */
#include "config/check/MachineTables.h"
#include "core/spin/CoreConfig.h"
#include "tables/JackpotSettingData.h"
#include "tables/LuckyData.h"
#include "tables/MiscData.h"
#include "utility/RTPEncrypter.h"

#include <limits>
#include <set>

namespace content {
namespace {

// The game reads all settings when it starts.
void JackpotSettingsRead(const Table& table) {
    // The values are read and dropped, as nothing is compared here.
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
    // Starts at 0, so the lowest tier must be positive.
    int below = 0;
    for (const auto& [key, threshold] : tiers) {
        if (threshold <= below)
            ReportSetting(table, key, "must be above " + std::to_string(below) + ", the tier below it");
        // Moves on even after a mistake, so each tier is compared with its neighbour: 10, 5, 7, 20
        // gives one report, for 5.
        below = threshold;
    }
}

// Each spin walks from a root to the lucky mode that the counted returns lead to.
void PoolsCoverAllReturns(const Table& table) {
    constexpr float kNoEnd = std::numeric_limits<float>::infinity();
    std::map<int, float> ends; // of the ranges so far, by cell
    if (const Sheet* cells = table.Find("RTPPoolInit")) {
        // Cells begin at 0 even if no range follows, so that the last loop tells those without
        // ranges.
        for (std::size_t row = 0; row < cells->RowCount(); ++row)
            ends[cells->Get<int>(row, "Id")] = 0;
    }
    // Cells that some range leads to already; the insert below both tests and notes them.
    std::set<int> reached;
    const std::vector<RTPPoolSubsectionData> rows = TableSheet<RTPPoolSubsectionData>(table.sheet).DataArray;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const RTPPoolSubsectionData& range = rows[row];
        // A reference, so that setting end below moves the cell on. A cell that RTPPoolInit lacks
        // is added here with 0.
        float& end = ends[range.Id];
        // The floats are compared exactly. With ranges 0 to 0.9 and 0.9 to 0, end goes from 0 to
        // 0.9 and then to infinity; a third range of that cell that begins at 0.9 would be told.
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
        // Stops at the root or at RowCount, which the test below takes as not found; without the
        // sheet both roots are told.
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
        // The row test keeps waves[row - 1] within the vector. For the Ids 1, 1, 2, 1 the rows 0,
        // 2 and 3 are first, and row 3 is told because 1 was seen.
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
            // The size is tested first, since front and back need an element; equal ends such as
            // 5,5 are allowed.
            if (window->size() != 2 || window->front() > window->back())
                table.Report(row, column, "must be the least and the most");
        }
    }
}

const WorkbookRules kRules = {
    {"*/CoreSetting_AdrenergicSetting", AdrenergicSettingsRead},
    {"Core/CoreSetting_AdrenergicTrends", TrendsHoldTogether},
    {"Core/CoreSetting_JackpotSetting", JackpotSettingsRead},
    {"Core/CoreSetting_Lucky", PoolRootsExist},
    {"Core/CoreSetting_Misc", WinTiersAscend},
    {"Core/CoreSetting_RTPPoolSubsection", PoolsCoverAllReturns},
};

} // namespace
} // namespace content
