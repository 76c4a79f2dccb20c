/*
 * Checks config tables by name, with one Tables shared by all steps as the source of the sheets.
 * CheckTables first runs the checks that a workbook can pass or fail alone, then follows the
 * references of each column and applies the remaining rules. Names whose sheet is not found are
 * skipped, so one of them does not stop the others.
 */
#include "config/check/CheckTables.h"

#include "config/ConfigManager.h"
#include "config/check/Rules.h"

#include <set>

namespace content {
namespace {

void CheckReferences(const Table& table, const Column& column) {
    const std::string name = Schema::NameOf(column.targetSheet, table.name);
    const Sheet* target = table.all.Find(name);
    if (!target && table.all.Exists(name))
        return; // it has mistakes, which are told
    // Collected once, so that each text costs one lookup and not a walk through the target.
    std::set<std::string> known;
    for (std::size_t row = 0; target && row < target->RowCount(); ++row) {
        for (const std::string& text : target->Texts(row, column.targetColumn))
            known.insert(text);
    }
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        for (const std::string& text : table.sheet.Texts(row, column.name)) {
            // Told once for the column, at the first text that needs the target; a column without
            // texts gets no report.
            if (!target)
                return table.all.unknown.push_back(
                    Schema::PathOf(table.name) + ": refers to " + name + ", which is missing");
            if (!known.contains(text)) {
                const std::string what = column.targetSheet + "." + column.targetColumn;
                table.Report(row, column.name, "there is no \"" + text + "\" in " + what);
            }
        }
    }
}

} // namespace

void CheckTables(const std::vector<std::string>& names, Tables& all) {
    CheckTablesAlone(names, all);
    for (const std::string& name : names) {
        const Sheet* sheet = all.Find(name);
        if (!sheet)
            continue;
        const Table table{name, *sheet, all};
        for (const Column& column : all.ColumnsOf(name)) {
            if (!column.targetSheet.empty())
                CheckReferences(table, column);
        }
        Rules::Apply(table);
    }
}

void CheckTablesAlone(const std::vector<std::string>& names, Tables& all) {
    for (const std::string& name : names) {
        if (const Sheet* sheet = all.Find(name)) {
            const Table table{name, *sheet, all};
            WorkbookRules::Apply(table);
            // The callback holds a pointer to this table, so it must not be used after this block.
            ConfigManager::Check(name, *sheet, std::bind_front(&Table::Report, &table));
        }
    }
}

} // namespace content
