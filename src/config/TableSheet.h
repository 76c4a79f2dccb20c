#pragma once
#include "config/Sheet.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// A sheet of a workbook as rows of a class. The classes are written from content/schema.txt, each in a header
// of its own:
//
//   #include "tables/SymbolData.h"
//   const auto symbols = content.Load<SymbolSheet>("Excels/Machine/M1_Symbol.tsv");
//   for (const SymbolData& symbol : symbols->DataArray)
//       names.push_back(symbol.name);
template <class Row>
struct TableSheet {
    static constexpr const char* kExtension = ".tsv";

    std::vector<Row> DataArray; // in the order of the sheet

    static std::shared_ptr<const TableSheet>
    Parse(const std::string& path, const std::string& text, engine::Content& content) {
        const auto cells = Sheet::Parse(path, text, content);
        return cells ? std::make_shared<TableSheet>(*cells) : nullptr;
    }

    TableSheet() = default;
    explicit TableSheet(const Sheet& cells) : DataArray(cells.RowCount()) {
        for (std::size_t i = 0; i < DataArray.size(); ++i) {
            Row::Visit(DataArray[i], [&](const char* column, auto& field) {
                if (cells.Has(column))
                    Read(cells, i, column, field);
            });
        }
    }

private:
    template <class T>
    static void Read(const Sheet& cells, std::size_t row, const char* column, T& field) {
        field = cells.Get<T>(row, column);
    }
    template <class E>
    requires std::is_enum_v<E>
    static void Read(const Sheet& cells, std::size_t row, const char* column, std::vector<E>& field) {
        for (const int value : cells.Get<std::vector<int>>(row, column))
            field.push_back(static_cast<E>(value));
    }
};

// A cell by the name of its column, for columns that are numbered: reel1, reel2 and so on.
template <class T, class Row>
T GetCell(const Row& row, std::string_view name) {
    T result{};
    Row::Visit(row, [&](std::string_view column, const auto& field) {
        if constexpr (std::is_same_v<std::remove_cvref_t<decltype(field)>, T>) {
            if (column == name)
                result = field;
        }
    });
    return result;
}
