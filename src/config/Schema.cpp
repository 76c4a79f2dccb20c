/*
 * Reads the description of sheets, enumerations and columns, and finds the columns that belong to
 * a table's path. Parse gives each line to ReadLine, which opens a sheet, adds an enumeration or
 * lets ReadColumn make a column for the sheet opened last. So order counts: an enumeration stands
 * above the columns that use it, and a sheet below the one whose columns it takes over. Mistakes
 * are thrown up to Parse, which reports them and goes on with the next line.
 */
#include "config/Schema.h"

#include "engine/core/Content.h"

#include <fnmatch.h>

#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>

namespace {

constexpr struct {
    std::string_view name;
    ColumnType type;
} kTypes[] = {
    {"int", ColumnType::Int},
    {"long", ColumnType::Long},
    {"ulong", ColumnType::ULong},
    {"float", ColumnType::Float},
    {"bool", ColumnType::Bool},
    {"string", ColumnType::String},
};

// One end of a range; empty stands for no limit. Limits of floats have their precision: 0.1f is above 0.1.
double ReadLimit(std::string_view text, double noLimit, ColumnType type) {
    double value = noLimit;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number, so 12x is refused although it begins with one.
    if (!text.empty() && (result.ec != std::errc() || result.ptr != text.data() + text.size()))
        throw std::runtime_error("\"" + std::string(text) + "\" is not a number");
    return type == ColumnType::Float ? static_cast<float>(value) : value;
}

bool TakeEnd(std::string& text, std::string_view end) {
    if (!text.ends_with(end))
        return false;
    text.resize(text.size() - end.size());
    return true;
}

// The column as players get it.
Column Scrambled(const Column& plain) {
    const bool isNumber =
        plain.type == ColumnType::Int || plain.type == ColumnType::Long || plain.type == ColumnType::Float;
    if (!isNumber || plain.isList || plain.isOptional)
        throw std::runtime_error(plain.name + ": only int, long and float can be scrambled");
    // The outer column tells how the cell is stored, with floats as int; the range and reference
    // stay with the copy in plain.
    Column column;
    column.name = plain.name;
    column.type = plain.type == ColumnType::Long ? ColumnType::Long : ColumnType::Int;
    column.plain = {plain};
    return column;
}

} // namespace

std::shared_ptr<const Schema>
Schema::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    // It comes with the application, but each trial of a download reads it for a world of its own.
    static std::pair<std::string, std::shared_ptr<const Schema>> last;
    if (last.second && last.first == text)
        return last.second;
    // Only problems that are added from here on keep this schema from being remembered.
    const std::size_t problems = content.Problems().size();
    const auto schema = std::make_shared<Schema>();
    std::istringstream lines(text);
    std::string line, next;
    for (int number = 1; std::getline(lines, line); ++number) {
        line = line.substr(0, line.find('#'));
        // A comma at the end joins the next line, so that long enumerations can be wrapped. Number
        // moves along, and a mistake is reported at the last of the joined lines.
        for (; line.ends_with(',') && std::getline(lines, next); ++number)
            line += next;
        try {
            schema->ReadLine(line);
        } catch (const std::exception& error) {
            content.Report(path + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    // Checked after all lines, so a reference may point to a sheet further down.
    for (const auto& [sheet, columns] : schema->_sheets) {
        for (const Column& column : columns) {
            if (!schema->HasTarget(sheet, column)) {
                content.Report(
                    path + ": [" + sheet + "] " + column.name + ": there is no " + column.targetSheet + "." +
                    column.targetColumn);
            }
        }
    }
    if (content.Problems().size() == problems) // else each reader is to hear of them
        last = {text, schema};
    return schema;
}

std::string Schema::NameOf(const std::string& sheet, const std::string& neighbour) {
    const bool isFull = sheet.find('/') != sheet.npos;
    // Beside Shop/Main_Goods, Items becomes Shop/Main_Items. For a neighbour without an
    // underscore, npos + 1 is 0 and the name stays as it is.
    return isFull ? sheet : neighbour.substr(0, neighbour.find('_') + 1) + sheet;
}

std::string Schema::PathOf(const std::string& sheet) {
    return "Excels/" + sheet + ".tsv";
}

// Undoes PathOf: Excels/Shop/Main_Goods.tsv becomes Shop/Main_Goods.
std::string Schema::SheetAt(std::string_view path) {
    path = path.substr(path.find('/') + 1); // without the top folder, "Excels/"
    return std::string(path.substr(0, path.rfind('.')));
}

std::set<std::string> Schema::Folders() const {
    std::set<std::string> folders;
    for (const auto& [sheet, columns] : _sheets) {
        if (const std::size_t slash = sheet.find('/'); slash != sheet.npos)
            folders.insert(sheet.substr(0, slash));
    }
    return folders;
}

const std::vector<Column>* Schema::Find(std::string_view path) const {
    const std::string name = SheetAt(path);
    for (const auto& [pattern, columns] : _sheets) {
        // Names of sheets are patterns here and the first that matches wins, so a special one must
        // stand above a general one. Without flags, a * matches slashes, too.
        if (fnmatch(pattern.c_str(), name.c_str(), 0) == 0)
            return &columns;
    }
    return nullptr;
}

void Schema::ReadLine(const std::string& line) {
    std::istringstream words(line);
    std::string first;
    if (!(words >> first))
        return;
    if (first.starts_with('[')) {
        const bool isWhole = TakeEnd(first, "]");
        const std::string sheet = first.substr(1);
        std::string rowClass, colon, base;
        // In [Shop/Main_New] Row : Shop/Main_Old, the last word is the sheet whose columns are
        // taken over. It is compared as plain text, not as a pattern.
        words >> rowClass >> colon >> base;
        const auto shared = std::ranges::find(_sheets, base, &Columns::first);
        const bool hasBase = shared != _sheets.end();
        // Must be asked before the sheet is added, or it would find itself.
        const bool isNew = std::ranges::find(_sheets, sheet, &Columns::first) == _sheets.end();
        // Added even if the line is wrong, since the columns that follow would otherwise land in
        // the sheet above and cause more reports.
        _sheets.emplace_back(sheet, hasBase ? std::vector(shared->second) : std::vector<Column>());
        if (!isWhole)
            throw std::runtime_error("a sheet is written [Folder/Workbook_Sheet]");
        if (!hasBase && !base.empty())
            throw std::runtime_error(sheet + ": there are no columns of " + base + " above it");
        if (!isNew)
            throw std::runtime_error(sheet + " is there twice");
    } else if (first == "enum") {
        std::string name, equals, names;
        words >> name >> equals;
        std::getline(words, names);
        // The emplace fails for a name that is already there, which keeps the first enumeration.
        if (equals != "=" || !_enums.emplace(name, names).second)
            throw std::runtime_error("an enumeration is written once: enum Name = First, Second");
        std::set<std::string_view> known;
        for (const auto& entry : _enums.find(name)->second.Entries()) {
            if (!known.insert(entry.name).second)
                throw std::runtime_error(name + " has " + std::string(entry.name) + " twice");
        }
    } else if (_sheets.empty()) {
        throw std::runtime_error("a column needs a sheet above it");
    } else {
        std::vector<Column>& columns = _sheets.back().second;
        // Value:Bonus int scrambled describes one cell of the text column Value. ReadColumn makes
        // a column named Bonus, and its plain form joins the list of Value.
        if (const std::size_t colon = first.find(':'); colon != first.npos) {
            const auto column = std::ranges::find(columns, first.substr(0, colon), &Column::name);
            const Column cell = ReadColumn(first.substr(colon + 1), words);
            if (column == columns.end() || column->type != ColumnType::String || cell.plain.empty())
                throw std::runtime_error(
                    first + ": single cells are listed below their column of texts, to be scrambled");
            column->plain.push_back(cell.plain.front());
            return;
        }
        // Columns taken over from another sheet count as well, so they cannot be described anew.
        if (std::ranges::find(columns, first, &Column::name) != columns.end())
            throw std::runtime_error(first + " is there twice");
        columns.push_back(ReadColumn(first, words));
    }
}

Column Schema::ReadColumn(const std::string& name, std::istream& words) const {
    Column column;
    column.name = name;
    std::string type;
    words >> type;
    // The question mark is taken first, so an optional list is written int[]? and not int?[].
    column.isOptional = TakeEnd(type, "?");
    column.isList = TakeEnd(type, "[]");
    const auto known =
        std::find_if(std::begin(kTypes), std::end(kTypes), [&](const auto& t) { return t.name == type; });
    if (known != std::end(kTypes)) {
        column.type = known->type;
    } else if (const auto found = _enums.find(type); found != _enums.end()) {
        column.type = ColumnType::Enum;
        // Points into _enums of this schema, so the column must not be used after the schema is
        // gone.
        column.enumNames = &found->second;
    } else {
        throw std::runtime_error(name + ": there is no type \"" + type + "\"");
    }

    bool isScrambled = false;
    for (std::string word; words >> word;) {
        const std::size_t dots = word.find("..");
        // The target is read in the same step. An arrow with nothing behind it falls through to
        // the last branch and is refused.
        if (word == "->" && words >> word) {
            const std::size_t dot = word.rfind('.');
            if (dot == word.npos)
                throw std::runtime_error(name + ": a reference is written -> Sheet.column");
            column.targetSheet = word.substr(0, dot);
            column.targetColumn = word.substr(dot + 1);
        } else if (dots != word.npos) {
            // Either end may be left out: 1.. sets only the minimum and ..5 only the maximum. The
            // type is known by now, which ReadLimit needs for floats.
            column.min = ReadLimit(word.substr(0, dots), column.min, column.type);
            column.max = ReadLimit(word.substr(dots + 2), column.max, column.type);
        } else if (word == "scrambled") {
            isScrambled = true;
        } else if (word == "dated") {
            // Copies the column as read so far, so a range or reference must stand before this
            // word to be in the copy.
            column.plain = {column};
            column.plain.front().isDate = true;
        } else {
            throw std::runtime_error("\"" + word + "\" is neither a reference nor a range");
        }
    }
    // Done after the last word, so that ranges and references count on either side of the word
    // scrambled.
    return isScrambled ? Scrambled(column) : column;
}

bool Schema::HasTarget(const std::string& sheet, const Column& column) const {
    if (column.targetSheet.empty())
        return true;
    // Goes through a path because Find expects one; the target is thus matched by the same
    // patterns as a table.
    const std::vector<Column>* columns = Find(PathOf(NameOf(column.targetSheet, sheet)));
    return columns && std::ranges::find(*columns, column.targetColumn, &Column::name) != columns->end();
}
