#include "tools/content/Scramble.h"

#include "config/Schema.h"
#include "config/Sheet.h"
#include "engine/core/Files.h"
#include "tools/content/Files.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"

#include <algorithm>
#include <chrono>

namespace content {
namespace {

using std::chrono::days, std::chrono::sys_days;

// Day 0 of the schedule, a Sunday. It never moves: each build would begin all events anew.
constexpr sys_days kDay0 = std::chrono::year(2026) / 12 / 20;
constexpr days kPeriod{182}; // after which all that is over comes again

bool IsDated(const std::vector<Column>& columns, const std::string& name) {
    const auto column = std::ranges::find(columns, name, &Column::name);
    return column != columns.end() && std::ranges::any_of(column->plain, &Column::isDate);
}

// By how much all days of a row have moved.
days ShiftOf(const Cells& cells, const Cells& header, const std::vector<Column>& columns) {
    days last{0};
    for (std::size_t i = 0; i < std::min(cells.size(), header.size()); ++i) {
        if (IsDated(columns, header[i]))
            last = std::max(last, days(NumberText::Read<int>(cells[i]).value_or(0)));
    }
    const days age = std::chrono::floor<days>(std::chrono::system_clock::now()) - kDay0;
    return age < last ? days(0) : ((age - last) / kPeriod + 1) * kPeriod;
}

std::string TimeStampOf(days day) {
    return std::to_string(std::chrono::seconds((kDay0 + day).time_since_epoch()).count());
}

// The marked cells; all else stays as it is, mistakes too.
std::string ScrambleTable(
    const std::string& file, const std::vector<Column>& columns, std::vector<std::string>& problems) {
    std::vector<Cells> rows = ReadTable(file);
    const Cells header = rows.front();
    std::string result = Join(header);
    for (std::size_t number = 2; number <= rows.size(); ++number) {
        Cells& cells = rows[number - 1];
        if (!cells.empty())
            cells.resize(std::max(cells.size(), header.size())); // editors cut off empty cells at the end
        const days shift = ShiftOf(cells, header, columns);
        for (std::size_t i = 0; i < std::min(cells.size(), header.size()); ++i) {
            const auto column = std::ranges::find(columns, header[i], &Column::name);
            if (column == columns.end())
                continue;
            for (const Column& plain : column->plain) {
                const bool isForAllRows = plain.name == column->name;
                if (!isForAllRows && (plain.name != cells[0] || cells[i].empty()))
                    continue;
                try {
                    cells[i] = plain.isDate ? TimeStampOf(days(StringUtility::Convert<int>(cells[i])) + shift)
                                            : Scramble(cells[i], plain);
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
