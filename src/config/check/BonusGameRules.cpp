/*
 * Checks the settings of bonus games in the Basic tables of machines, and the cells of their
 * wheels. The rules for Basic tables read lists by key through BasicOf and report by key, while
 * those for wheels go through the sheet and report by row. They guard what a draw relies on: lists
 * long enough, weights that can be drawn, and an end to the game.
 */
#include "config/check/MachineTables.h"

#include <cmath>

namespace content {
namespace {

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
        // Lists of games that the machine doesn't have may be missing.
        if (!basic.HasSmallGame(game))
            continue;
        // The length comes first: max and min need at least one entry, which each minimum in
        // kGameLists ensures. The entries are counted as text. A list gets one message at most.
        if (basic.GetKeyValues<std::string>(key).size() < entries)
            ReportSetting(table, key, "must have at least " + std::to_string(entries) + " entries");
        else if (isDrawn && std::ranges::max(basic.GetKeyValues<float>(key)) <= 0)
            ReportSetting(table, key, "one must be above 0");
        else if (isDrawn && std::ranges::min(basic.GetKeyValues<float>(key)) < 0)
            ReportSetting(table, key, "none may be below 0");
    }
}

// Looks only at the last chance: 0.5, 1 is reported, while 1, 0.5 passes, since the game can still
// end there.
void DiceComeToRest(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    for (const char* key : {"NormalDoubleDicesStopProb", "LuckyDoubleDicesStopProb"}) {
        const std::vector<float> chances = basic.GetKeyValues<float>(key);
        // back() needs an entry. A missing list is reported by BonusGamesHaveTheirLists if the
        // machine has the game.
        if (!chances.empty() && chances.back() >= 1)
            ReportSetting(table, key, "the last chance to go on must be below 1, or the game never ends");
    }
}

void LaddersHaveTheirBills(const Table& table) {
    constexpr int kBills[] = {5, 10, 20, 50, 100, 1000}; // that lie on the board of the game
    // Only the values are compared with the board; their order and number don't matter here.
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
    // Entries above 0 are bills. A strip of 0, 5, 0, 10 has 2 of them, so both lists of weights
    // need 2 entries, not 4.
    const std::vector<int> strip = basic.GetKeyValues<int>("BuckSymbols");
    const auto bills =
        static_cast<std::size_t>(std::ranges::count_if(strip, [](int bill) { return bill > 0; }));
    // Equal sizes mean that no entry is blank. This also catches an empty strip, where both are 0.
    if (bills == strip.size())
        ReportSetting(table, "BuckSymbols", "there must be a blank, a 0");
    for (const char* key : {"BuckStopWeights", "LuckyBuckStopWeights"}) {
        if (basic.GetKeyValues<int>(key).size() != bills)
            ReportSetting(table, key, "each bill of BuckSymbols needs a weight");
    }
}

// A whole number below their sum is drawn.
void WheelWeightsAreWhole(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const float weight = table.sheet.Get<float>(row, "prob");
        // 2 passes and 2.5 is reported.
        if (weight != std::floor(weight))
            table.Report(row, "prob", "must be a whole number");
    }
    // Concerns the column as a whole, so it is reported at the first row.
    if (Sum(&table.sheet, "prob") == 0)
        table.Report(0, "prob", "no cell can win");
}

// Rows of rings share their places.
void PlacesOnWheelsHaveOnePrize(const Table& table) {
    // Remembers the first ratio seen at each place, so that later rows can be compared with it.
    std::map<std::pair<std::size_t, std::string>, std::string> prizes; // by ring and angle
    // Does nothing on sheets without the column, as Has is part of the condition.
    for (std::size_t row = 0; row < table.sheet.RowCount() && table.sheet.Has("angle"); ++row) {
        const std::vector<std::string> ratios = table.sheet.Texts(row, "ratio");
        const std::vector<std::string> angles = table.sheet.Texts(row, "angle");
        if (ratios.size() != angles.size()) {
            table.Report(row, "angle", "each ratio must have its place");
            // Ratios and angles are paired by index below, which would run past the shorter list.
            continue;
        }
        for (std::size_t ring = 0; ring < angles.size(); ++ring) {
            // try_emplace keeps what is already there. If one row puts ratio 5 at angle 90 of a
            // ring and a later one puts 10 there, the later row is reported; 5 again would pass.
            // Angles are compared as text, so 90 and 90.0 are different places.
            const auto place = prizes.try_emplace({ring, angles[ring]}, ratios[ring]).first;
            if (place->second != ratios[ring])
                table.Report(row, "angle", "another row has another ratio there");
        }
    }
}

// Paths are patterns here, so the rules apply to the sheets of many machines.
const WorkbookRules kRules = {
    {"Machine/*_*Wheel*", PlacesOnWheelsHaveOnePrize},
    {"Machine/*_*Wheel*", WheelWeightsAreWhole},
    {"Machine/*_Basic", BillsHaveTheirWeights},
    {"Machine/*_Basic", LaddersHaveTheirBills},
    {"Machine/*_Basic", BonusGamesHaveTheirLists},
    {"Machine/*_Basic", DiceComeToRest},
};

} // namespace
} // namespace content
