#include "config/Schema.h"

#include "engine/core/Content.h"

#include <fnmatch.h>

#include <algorithm>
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

bool TakeEnd(std::string& text, std::string_view end) {
    if (!text.ends_with(end))
        return false;
    text.resize(text.size() - end.size());
    return true;
}

} // namespace

std::shared_ptr<const Schema>
Schema::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    const auto schema = std::make_shared<Schema>();
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        try {
            schema->ReadLine(line.substr(0, line.find('#')));
        } catch (const std::exception& error) {
            content.Report(path + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    return schema;
}

const std::vector<Column>* Schema::Find(std::string_view path) const {
    path = path.substr(path.find('/') + 1); // without the top folder, "Excels/"
    const std::string name(path.substr(0, path.rfind('.')));
    for (const auto& [pattern, columns] : _sheets) {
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
        if (!TakeEnd(first, "]"))
            throw std::runtime_error("a sheet is written [Folder/Workbook_Sheet]");
        _sheets.emplace_back(first.substr(1), std::vector<Column>());
    } else if (first == "enum") {
        std::string name, equals, names;
        words >> name >> equals;
        std::getline(words, names);
        _enums.emplace(name, names);
    } else if (_sheets.empty()) {
        throw std::runtime_error("a column needs a sheet above it");
    } else {
        _sheets.back().second.push_back(ReadColumn(first, words));
    }
}

Column Schema::ReadColumn(const std::string& name, std::istream& words) const {
    Column column;
    column.name = name;
    std::string type;
    words >> type;
    column.isOptional = TakeEnd(type, "?");
    column.isList = TakeEnd(type, "[]");
    const auto known =
        std::find_if(std::begin(kTypes), std::end(kTypes), [&](const auto& t) { return t.name == type; });
    if (known != std::end(kTypes)) {
        column.type = known->type;
    } else if (const auto found = _enums.find(type); found != _enums.end()) {
        column.type = ColumnType::Enum;
        column.enumNames = &found->second;
    } else {
        throw std::runtime_error("there is no type " + type);
    }

    for (std::string word; words >> word;) {
        const std::size_t dots = word.find("..");
        if (word == "->" && words >> word) {
            const std::size_t dot = word.rfind('.');
            column.targetSheet = word.substr(0, dot);
            column.targetColumn = word.substr(dot + 1);
        } else if (dots != word.npos) {
            if (dots > 0)
                column.min = std::stod(word);
            if (dots + 2 < word.size())
                column.max = std::stod(word.substr(dots + 2));
        } else {
            throw std::runtime_error("\"" + word + "\" is neither a reference nor a range");
        }
    }
    return column;
}
