#pragma once
#include "config/Schema.h"
#include "config/Sheet.h"
#include "engine/core/Content.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace content {

// The tables of a content by name, such as "Machine/M1_Symbol". Each is read when it is first asked for.
class Tables {
public:
    explicit Tables(engine::Content& content)
        : _content(content), _schema(content.Load<Schema>(Schema::kPath)) {}
    const Sheet* Find(const std::string& name); // null if there is none, or it cannot be read
    bool Exists(const std::string& name) const;
    const std::vector<Column>& ColumnsOf(const std::string& name) const; // of one that can be read
    // Whether the root of a template has a component of this class, or of one derived from it.
    bool IsView(const std::string& path, std::string_view component) const;
    // The parts that a component of the root lists in this field, by their names; empty if there is no such
    // list.
    std::vector<std::string> PartsOf(const std::string& path, std::string_view field) const;

    std::vector<std::string> problems; // by file and line
    std::vector<std::string> unknown;  // the same for what only newer games may know

private:
    engine::Content& _content;
    std::shared_ptr<const Schema> _schema; // null without one, and then no table can be read
    std::map<std::string, std::optional<Sheet>> _tables;
};

// What a rule for tables gets to see.
struct Table {
    const std::string& name;
    const Sheet& sheet;
    Tables& all;

    // A table of the same workbook, such as "Reel", or of another one, such as "Game/GameSetting_Dice".
    // Null if there is none.
    const Sheet* Find(const std::string& other) const;

    void Report(std::size_t row, const std::string& column, const std::string& problem) const;
    std::string Place(std::size_t row, const std::string& column) const; // with which a problem begins
};

} // namespace content
