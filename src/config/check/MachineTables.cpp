/*
 * Looks up what checks of a machine's sheets need: its basic settings, the sum of a column, its
 * symbols of one type, and the row that holds a setting's key.
 */
#include "config/check/MachineTables.h"

namespace content {

BasicConfig BasicOf(const Table& table) {
    return SettingsOf<BasicConfig, BasicSheet>(table, "Basic");
}

void ReportSetting(const Table& table, const std::string& key, const std::string& problem) {
    std::size_t row = 0;
    while (row < table.sheet.RowCount() && table.sheet.Get<std::string>(row, "key") != key)
        ++row;
    table.Report(row, key, problem);
}

float Sum(const Sheet* sheet, const std::string& column) {
    float sum = 0;
    // The pointer is tested first, so a missing sheet ends the loop before anything is read from
    // it.
    for (std::size_t row = 0; sheet && sheet->Has(column) && row < sheet->RowCount(); ++row)
        sum += sheet->Get<float>(row, column);
    return sum;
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

} // namespace content
