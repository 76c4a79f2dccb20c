/*
 * Checks the payouts and near hits of a machine against its symbols, its basic settings and one
 * another. kRules assigns the checks by patterns of sheet names, so one check can run for several
 * sheets of a machine, and SymbolsExist serves payouts and near hits alike. Each check works on
 * table.sheet and finds the sheets beside it with Find, which may give none. Checks keep no state
 * between them and report problems by row and column.
 */
#include "config/check/CommonRules.h"
#include "config/check/MachineTables.h"
#include "core/spin/CoreDefine.h"
#include "tables/PayoutData.h"

#include <set>

namespace content {
namespace {

void SymbolsExist(const Table& table) {
    const Sheet* symbols = table.Find("Symbol");
    // The wild card may be used without a row in the sheet Symbol. If that sheet is missing, it is
    // the only name accepted.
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

// The first row has id 1. CountedNearHitsHaveTheirPayout relies on this when it compares an id
// with the number of payout rows.
void IdsCountRows(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        if (table.sheet.Get<int>(row, "id") != static_cast<int>(row) + 1)
            table.Report(row, "id", "must be " + std::to_string(row + 1) + ", the number of the row");
    }
}

void RowsFitTheirType(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        // Without the column a row counts as not fixed, which suits type All but gets each Ordered
        // row reported.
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
    // Compared as sets, so order and repeats don't matter: A,B,A names the same symbols as B,A.
    const auto symbolsOf = [](const PayoutData& row) {
        return std::set(row.symbols.begin(), row.symbols.end());
    };
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // A row with count 3 and ratio 5 is reported if count 2 of the same symbols has ratio 8.
        // An equal ratio passes.
        const auto paysMoreForFewer = [&](const PayoutData& other) {
            return other.count < rows[row].count && other.ratio > rows[row].ratio &&
                symbolsOf(other) == symbolsOf(rows[row]);
        };
        // Only the first such row is named. A row can't match itself, as its count isn't below its
        // own.
        const auto better = std::ranges::find_if(rows, paysMoreForFewer);
        if (better != rows.end())
            table.Report(row, "ratio", "is less than fewer of them pay in row " + std::to_string(better->id));
    }
}

// Where each reel turns by its own odds, a jackpot or a promised win is put on a line.
void PromisedRowsCanBeShown(const Table& table) {
    const BasicConfig basic = BasicOf(table);
    // Machines outside this case may promise rows of any type.
    if (!basic.IsMultiLine || !basic.IsMultiLineSymbolProb() || basic.IsMultiRowMachine)
        return;
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        // A row is promised if the settings force it by its id or if it has a text in jackpotType.
        // That column is optional, so Has must come before Get.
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
    // Rows that both sheets have are compared even after their numbers were found to differ.
    for (std::size_t row = 0; row < std::min(normal->RowCount(), table.sheet.RowCount()); ++row) {
        for (const char* column : {"symbols", "payoutType", "count", "ratio"}) {
            // A column that either sheet lacks is not compared. Columns outside this list, such as
            // overallHit, may differ.
            const bool isInBoth = normal->Has(column) && table.sheet.Has(column);
            if (isInBoth && normal->Texts(row, column) != table.sheet.Texts(row, column))
                table.Report(row, column, "must be the same as in the sheet Payout");
        }
    }
}

// Adds the odds of wins and near hits. Sums of 0.3 and 0.6 leave a tenth of the spins for plain
// losses, while 0.3 and 0.8 are reported.
void OddsLeaveRoomForLosses(const Table& table) {
    if (BasicOf(table).IsMultiLine)
        return; // only their distributions are drawn
    const Sheet* nearHits = table.Find(table.name.ends_with("_LuckyPayout") ? "LuckyNearHit" : "NearHit");
    // Sum gives 0 for a missing sheet of near hits, so the payouts are then judged alone.
    const float sum = Sum(&table.sheet, "overallHit") + Sum(nearHits, "overallHit");
    // Negated so that a sum that is NaN is reported too, since each comparison with NaN is false.
    if (!(sum <= 1))
        table.Report(0, "overallHit", "wins and near hits are more than all spins together");
}

void CountedNearHitsHaveTheirPayout(const Table& table) {
    const Sheet* payouts = table.Find("Payout");
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto type = table.sheet.Get<PayoutType>(row, "payoutType");
        const int id = table.sheet.Get<int>(row, "id");
        // With 20 rows of payouts the id 20 passes and 21 is reported. If there is no sheet
        // Payout, each near hit of these two types is reported.
        if ((type == PayoutType::UnOrdered || type == PayoutType::AnyUnOrdered) &&
            (!payouts || id > static_cast<int>(payouts->RowCount())))
            table.Report(row, "id", "there must be a row of payouts with this id");
    }
}

// A symbol that slides onto the line from both sides cannot miss it.
void NearHitsStayBesideTheLine(const Table& table) {
    const Sheet* symbols = table.Find("Symbol");
    // The settings are read last, when it is known that there are slide types to judge by.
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

// A sheet gets the checks of all patterns that it matches. Those that end in a star also take
// names with more text after NearHit or Payout.
const WorkbookRules kRules = {
    {"Machine/*_*NearHit*", HasRows}, // which bonus games show instead of a win
    {"Machine/*_*Payout*", HasRows},  // else the machine takes bets and never pays
    {"Machine/*_*NearHit", CountedNearHitsHaveTheirPayout},
    {"Machine/*_*NearHit", NearHitsStayBesideTheLine},
    {"Machine/*_*NearHit", SymbolsExist},
    {"Machine/*_*Payout", IdsCountRows},
    {"Machine/*_*Payout", MoreSymbolsNeverPayLess},
    {"Machine/*_*Payout", OddsLeaveRoomForLosses},
    {"Machine/*_*Payout", PromisedRowsCanBeShown},
    {"Machine/*_*Payout", RowsFitTheirType},
    {"Machine/*_*Payout", SymbolsExist},
    {"Machine/*_*luckyPayout", LuckChangesOddsOnly},
    {"Machine/*_LuckyPayout", LuckChangesOddsOnly},
    {"Machine/*_Payline", HasRows},
};

} // namespace
} // namespace content
