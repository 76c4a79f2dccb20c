#pragma once
#include "config/Schema.h"
#include "config/check/Rules.h"
#include "core/spin/MachineConfig.h"

#include <set>
#include <stdexcept>

namespace content {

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

BasicConfig BasicOf(const Table& table); // the settings of the table's machine

// A missing key is reported for the line where it could be added.
void ReportSetting(const Table& table, const std::string& key, const std::string& problem);

float Sum(const Sheet* sheet, const std::string& column); // 0 without the sheet or the column
std::set<std::string> SymbolsOfType(const Table& table, SymbolType type);

} // namespace content
