#pragma once
#include "engine/core/Enum.h"

#include <iosfwd>
#include <limits>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {
class Content;
}

enum class ColumnType { Int, Long, ULong, Float, Bool, String, Enum };

struct Column {
    std::string name;
    ColumnType type = ColumnType::String;
    bool isList = false;
    bool isOptional = false; // a table may leave the column out
    const engine::EnumNames* enumNames = nullptr;
    std::string targetSheet, targetColumn; // where each value must stand too; empty for most columns
    double min = -std::numeric_limits<double>::infinity(), max = std::numeric_limits<double>::infinity();
    // How designers write cells that reach players in another form: all of this column, or those of the rows
    // whose first cell is the name. Dates become time stamps, all others are scrambled (RTPEncrypter.h).
    std::vector<Column> plain;
    bool isDate = false;
};

// The columns of all tables, from content/schema.txt, which tells its own format.
class Schema {
public:
    static constexpr const char* kPath = "Excels/schema.txt";
    static std::shared_ptr<const Schema>
    Parse(const std::string& path, const std::string& text, engine::Content& content);

    // A sheet in full: "Symbol" stands for "Machine/M1_Symbol" in all sheets of that workbook.
    static std::string NameOf(const std::string& sheet, const std::string& neighbour);

    // The resource path of a sheet, such as "Excels/Machine/M1_Reel.tsv", and the sheet at such a path.
    static std::string PathOf(const std::string& sheet);
    static std::string SheetAt(std::string_view path);

    // Of the workbooks: "Game" and so on.
    std::set<std::string> Folders() const;

    // The columns of a sheet by its resource path; null if it has none.
    const std::vector<Column>* Find(std::string_view path) const;

private:
    using Columns = std::pair<std::string, std::vector<Column>>; // of a sheet

    void ReadLine(const std::string& line);
    Column ReadColumn(const std::string& name, std::istream& words) const;
    bool HasTarget(const std::string& sheet, const Column& column) const;

    std::map<std::string, engine::EnumNames, std::less<>> _enums;
    std::vector<Columns> _sheets;
};
