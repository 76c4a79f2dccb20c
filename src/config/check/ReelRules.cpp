#include "config/check/MachineTables.h"
#include "core/spin/CoreDefine.h"

#include <set>

namespace content {
namespace {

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
    for (int reel = 1; reel <= std::min(basic.ReelCount, CoreDefine::MaxStripCount); ++reel) {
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
    const bool hasExtraReel =
        basic.HasSmallGame(SmallGameState::MineCar) || basic.HasSmallGame(SmallGameState::DemonHunter);
    for (int reel = 1; reel <= std::min(basic.ReelCount + hasExtraReel, CoreDefine::MaxStripCount); ++reel) {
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

const WorkbookRules kRules = {
    {"Machine/*_Reel", CollectionsStayOffStrips},
    {"Machine/*_Reel", StripsSuitOneLine},
    {"Machine/*_Reel", WeightsCoverStrips},
};

} // namespace
} // namespace content
