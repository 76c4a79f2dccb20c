#include "tools/content/Scramble.h"

#include "config/Schema.h"
#include "config/Sheet.h"
#include "engine/core/Files.h"
#include "tools/content/Files.h"
#include "utility/StringParsing.h"

#include <algorithm>
#include <chrono>
#include <sstream>

namespace content {
namespace {

std::vector<std::string> Split(const std::string& line) {
    std::vector<std::string> cells;
    std::istringstream parts(line);
    for (std::string cell; std::getline(parts, cell, '\t');) {
        const std::size_t begin = std::min(cell.find_first_not_of(" \r"), cell.size());
        cells.push_back(cell.substr(begin, cell.find_last_not_of(" \r") + 1 - begin));
    }
    return cells;
}

std::string Join(const std::vector<std::string>& cells) {
    std::string line;
    for (const std::string& cell : cells)
        line += (&cell == &cells.front() ? "" : "\t") + cell;
    return line + "\n";
}

// A day of the schedule. Day 0 is the last Sunday, so that a new build always has events.
std::string TimeStampOf(const std::string& day) {
    using namespace std::chrono;
    const auto today = floor<days>(system_clock::now());
    const auto start = today - (weekday(today) - Sunday);
    const seconds date = start.time_since_epoch() + days(StringUtility::Convert<int>(day));
    return std::to_string(date.count());
}

// The marked cells; all else stays as it is, mistakes too.
std::string ScrambleTable(
    const std::string& file, const std::vector<Column>& columns, std::vector<std::string>& problems) {
    std::string text = engine::ReadFile(file).value_or("");
    if (text.starts_with("\uFEFF"))
        text.erase(0, 3);
    text.resize(text.find_last_not_of(" \t\r\n") + 1); // empty lines at the end are no rows
    std::istringstream lines(text);
    std::string line;
    std::getline(lines, line);
    const std::vector<std::string> header = Split(line);
    std::string result = Join(header);
    for (int number = 2; std::getline(lines, line); ++number) {
        std::vector<std::string> cells = Split(line);
        if (!cells.empty())
            cells.resize(std::max(cells.size(), header.size())); // editors cut off empty cells at the end
        for (std::size_t i = 0; i < std::min(cells.size(), header.size()); ++i) {
            const auto column = std::ranges::find(columns, header[i], &Column::name);
            if (column == columns.end())
                continue;
            for (const Column& plain : column->plain) {
                const bool isForAllRows = plain.name == column->name;
                if (!isForAllRows && (plain.name != cells[0] || cells[i].empty()))
                    continue;
                try {
                    cells[i] = plain.isDate ? TimeStampOf(cells[i]) : Scramble(cells[i], plain);
                } catch (const std::exception& error) {
                    problems.push_back(
                        file + ":" + std::to_string(number) + ": " + plain.name + ": " + error.what());
                    cells[i].clear();
                }
            }
        }
        result += Join(cells);
    }
    return result;
}

} // namespace

void ScrambleTables(const Folders& folders, Assets& assets, std::vector<std::string>& problems) {
    engine::Content content; // the check tells the mistakes of the schema
    content.SetReader(ReaderOf(assets));
    const auto schema = content.Load<Schema>(Schema::kPath);
    for (auto& [resource, file] : assets) {
        const std::vector<Column>* columns =
            schema && resource.ends_with(".tsv") ? schema->Find(resource) : nullptr;
        if (!columns ||
            std::ranges::all_of(*columns, [](const Column& column) { return column.plain.empty(); }))
            continue;
        const std::string table = ScrambleTable(file, *columns, problems);
        file = folders.made + "/" + resource;
        if (engine::ReadFile(file) != table) // else it need not be packed again
            WriteFile(file, table);
    }
}

} // namespace content
