/*
 * Turns the tab separated text of a table into typed rows, checked against the columns of its
 * schema. Sheet::Parse loads the schema and hands the text to Sheet::Read, which takes the header
 * first, since its order decides where each later cell goes, and then the rows line by line.
 * Faulty cells throw in the helpers and are caught one by one, so reading goes on with the next
 * cell. Entries in problems refuse the table, entries in unknown don't.
 */
#include "config/Sheet.h"

#include "config/Schema.h"
#include "engine/core/Content.h"
#include "utility/RTPEncrypter.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace {

// Cuts off and returns what stands before the next separator.
std::string_view TakePart(std::string_view& text, char separator) {
    // Without a separator the whole text is the part. A separator at the end leaves nothing
    // behind, so loops that run until the text is empty see two parts in "1,2,", not three.
    const std::size_t end = text.find(separator);
    const std::string_view part = text.substr(0, end);
    text.remove_prefix(end == text.npos ? text.size() : end + 1);
    return part;
}

std::string_view Trim(std::string_view text) {
    while (text.starts_with(' '))
        text.remove_prefix(1);
    while (text.ends_with(' '))
        text.remove_suffix(1);
    return text;
}

// Spreadsheets write a cell that holds quotes in quotes, and double its own.
std::string TakeCell(std::string_view& line) {
    std::string_view text = Trim(TakePart(line, '\t'));
    // A lone quote mark is both start and end, hence the check of the size.
    if (text.size() < 2 || !text.starts_with('"') || !text.ends_with('"'))
        return std::string(text);
    std::string cell;
    for (text = text.substr(1, text.size() - 2); !text.empty(); text.remove_prefix(1)) {
        // Skips the first of two quotes, and the second is then added like any letter: "a ""b"" c"
        // becomes a "b" c.
        if (text.starts_with("\"\""))
            text.remove_prefix(1);
        cell += text.front();
    }
    return cell;
}

// A type of its own lets Read tell a name that the schema lacks, which leaves the cell empty, from
// a faulty value, which refuses the table.
struct UnknownName : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class Error = std::runtime_error>
[[noreturn]] void Refuse(std::string_view text, const std::string& why) {
    throw Error("\"" + std::string(text) + "\" " + why);
}

template <class T>
T ReadValue(std::string_view text, const Column& column) {
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (text == "true" || text == "TRUE" || text == "1")
            return true;
        if (text != "false" && text != "FALSE" && text != "0")
            Refuse(text, "is neither true nor false");
        return false;
    } else {
        if (column.type == ColumnType::Enum) {
            const std::optional<int> value = column.enumNames->Find(text);
            if (!value)
                Refuse<UnknownName>(text, "is not one of the names that the schema lists");
            return static_cast<T>(*value);
        }
        T value{};
        const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
        if (result.ec == std::errc::result_out_of_range)
            Refuse(text, "is too large or too small");
        // from_chars stops at the first character that doesn't fit, so it must have reached the
        // end: "12a" is refused, and "1.5" for whole numbers. For floats it also takes "inf" and
        // "nan", which isfinite refuses.
        const bool isNumber = result.ec == std::errc() && result.ptr == text.data() + text.size();
        if (!isNumber || !std::isfinite(static_cast<double>(value)))
            Refuse(text, std::is_floating_point_v<T> ? "is not a number" : "is not a whole number");
        // Both limits are allowed values themselves.
        if (static_cast<double>(value) < column.min || static_cast<double>(value) > column.max)
            Refuse(text, "is outside the range that the schema gives");
        return value;
    }
}

template <class Cell, class T>
Cell ReadCell(std::string_view text, const Column& column) {
    // An empty text becomes the zero of T, not just any empty cell: the variant must hold the
    // column's type, or std::get in Sheet::Get would throw.
    if (!column.isList)
        return text.empty() ? T() : ReadValue<T>(text, column);
    std::vector<T> list;
    // An empty entry between commas does reach ReadValue, so "1,,2" is refused for numbers.
    while (!text.empty())
        list.push_back(ReadValue<T>(Trim(TakePart(text, ',')), column));
    return list;
}

template <class Cell>
Cell ReadCell(std::string_view text, const Column& column) {
    switch (column.type) {
    case ColumnType::Int:
    case ColumnType::Enum:
        return ReadCell<Cell, int>(text, column);
    case ColumnType::Long:
        return ReadCell<Cell, std::int64_t>(text, column);
    case ColumnType::ULong:
        return ReadCell<Cell, std::uint64_t>(text, column);
    case ColumnType::Float:
        return ReadCell<Cell, float>(text, column);
    case ColumnType::Bool:
        return ReadCell<Cell, bool>(text, column);
    case ColumnType::String:
        return ReadCell<Cell, std::string>(text, column);
    }
    return {};
}

void AddTexts(std::vector<std::string>& texts, const std::string& value) {
    if (!value.empty())
        texts.push_back(value);
}
template <class Number>
void AddTexts(std::vector<std::string>& texts, Number value) {
    // Zeros are left out as an empty cell reads as zero too. This holds within lists: 3,0,5 gives
    // "3" and "5".
    if (value != Number())
        texts.push_back(std::to_string(value));
}
template <class T>
void AddTexts(std::vector<std::string>& texts, const std::vector<T>& list) {
    for (const T& value : list)
        AddTexts(texts, value);
}

} // namespace

std::shared_ptr<const Sheet>
Sheet::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    const auto schema = content.Load<Schema>(Schema::kPath);
    if (!schema)
        return nullptr;
    std::vector<std::string> problems, unknown;
    std::optional<Sheet> sheet = Read(path, text, *schema, problems, unknown);
    // Problems go first, so that the single message reported below is one that refuses the table,
    // if there is one.
    problems.insert(problems.end(), unknown.begin(), unknown.end());
    if (!problems.empty())
        content.Report(problems.front());
    return sheet ? std::make_shared<const Sheet>(std::move(*sheet)) : nullptr;
}

std::optional<Sheet> Sheet::Read(
    const std::string& path,
    std::string_view text,
    const Schema& schema,
    std::vector<std::string>& problems,
    std::vector<std::string>& unknown) {
    // The list may already hold problems from earlier calls, which must not refuse this sheet.
    const std::size_t earlierProblems = problems.size();
    int line = 0;
    const auto tell = [&](std::vector<std::string>& list, const std::string& problem) {
        list.push_back(path + ":" + std::to_string(line) + ": " + problem);
    };
    const auto report = [&](const std::string& problem) { tell(problems, problem); };
    const auto takeLine = [&] {
        ++line;
        std::string_view result = TakePart(text, '\n');
        if (result.ends_with('\r'))
            result.remove_suffix(1);
        return result;
    };

    const std::vector<Column>* columns = schema.Find(path);
    if (!columns) {
        unknown.push_back(path + ": the schema has no such sheet");
        return std::nullopt;
    }

    if (text.find('\0') != text.npos) {
        problems.push_back(path + ": this is not plain text in UTF-8");
        return std::nullopt;
    }
    if (text.starts_with("\uFEFF")) // some editors mark UTF-8 so
        text.remove_prefix(3);
    // Drops blank lines at the end, which would be reported as empty below. In a text of blanks
    // alone nothing is found, and npos + 1 is 0, so nothing is left.
    text = text.substr(0, text.find_last_not_of(" \t\r\n") + 1);

    // The table may have its columns in any order.
    std::vector<const Column*> order;
    std::string_view header = takeLine();
    while (!header.empty()) {
        const std::string name = TakeCell(header);
        const auto column =
            std::find_if(columns->begin(), columns->end(), [&](const Column& c) { return c.name == name; });
        if (column == columns->end())
            tell(unknown, name + ": there is no such column");
        else if (std::find(order.begin(), order.end(), &*column) != order.end())
            report(name + ": this column is there twice");
        // Null holds the place of an unknown column, so that the cells after it still meet their
        // own columns.
        order.push_back(column == columns->end() ? nullptr : &*column);
    }
    Sheet sheet;
    std::vector<Cell> emptyRow;
    // Each column of the schema gets a place, in the schema's order, even an optional one that the
    // table leaves out: Has is true for it and its cells are empty. The loop over the rows relies
    // on this when it uses a column's index in the schema as its place.
    for (const Column& column : *columns) {
        if (!column.isOptional && std::find(order.begin(), order.end(), &column) == order.end())
            report(column.name + ": this column is missing");
        sheet._columns[column.name] = emptyRow.size();
        emptyRow.push_back(ReadCell<Cell>("", column));
    }

    while (!text.empty()) {
        std::string_view cells = takeLine();
        if (cells.find_first_not_of(" \t") == cells.npos)
            report("this line is empty");
        std::vector<Cell>& row = sheet._rows.emplace_back(emptyRow);
        // Editors cut off the tabs of empty cells at the end of a line, so a row may be short.
        for (const Column* column : order) {
            // Past the end of a short row this gives an empty text. It comes before the check for
            // null because the cell of an unknown column must be stepped over too.
            const std::string cell = TakeCell(cells);
            if (!column)
                continue;
            try {
                // If reading throws, the cell keeps its value from emptyRow, so one unknown name
                // empties a whole list. UnknownName must be caught first, since the other handler
                // would take it as well.
                row[column - columns->data()] = ReadCell<Cell>(cell, *column);
            } catch (const UnknownName& error) {
                tell(unknown, column->name + ": " + error.what());
            } catch (const std::exception& error) {
                report(column->name + ": " + error.what());
            }
        }
        // The tab after the last cell went with that cell, so one extra tab at the end is no
        // mistake, but two are.
        if (!cells.empty())
            report("there are more cells than columns");
    }
    if (problems.size() > earlierProblems)
        return std::nullopt;
    return sheet;
}

std::vector<std::string> Sheet::Texts(std::size_t row, std::string_view column) const {
    std::vector<std::string> texts;
    std::visit([&](const auto& cell) { AddTexts(texts, cell); }, Find(row, column));
    return texts;
}

// An empty cell is scrambled as 0. Types other than Float and Long are read as int: the name of an
// enumerator turns into its value, and a number beyond int throws.
std::string Scramble(std::string_view cell, const Column& plain) {
    const auto read = [&]<class T>(T zero) { return cell.empty() ? zero : ReadValue<T>(cell, plain); };
    if (plain.type == ColumnType::Float)
        return std::to_string(RTPEncrypter::EncryptConfigFloat(read(0.0f)));
    if (plain.type == ColumnType::Long)
        return std::to_string(RTPEncrypter::EncryptConfigLong(read(std::int64_t{0})));
    return std::to_string(RTPEncrypter::EncryptConfigInt(read(0)));
}
