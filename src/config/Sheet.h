#pragma once
#include <cassert>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {
class Content;
}
struct Column;
class Schema;

// One table of a workbook, read from tab separated text with the types of its schema:
//
//   const auto reels = World::Current().content.Load<Sheet>("Excels/Machine/M1_Reel.tsv");
//   for (std::size_t row = 0; reels && row < reels->RowCount(); ++row)
//       strip.push_back(reels->Get<std::string>(row, "reel1"));
//
// A table with a mistake is refused whole, so that nobody plays with half of it. Sheets, columns and
// enumerators that the schema doesn't know are no mistakes for players: downloads serve newer games too. Such
// cells count as empty.
class Sheet {
public:
    static std::shared_ptr<const Sheet>
    Parse(const std::string& path, const std::string& text, engine::Content& content);

    // The same, with all mistakes: each names file, line and column. What is unknown stands by itself.
    static std::optional<Sheet> Read(
        const std::string& path,
        std::string_view text,
        const Schema& schema,
        std::vector<std::string>& problems,
        std::vector<std::string>& unknown);

    std::size_t RowCount() const { return _rows.size(); }
    bool Has(std::string_view column) const { return _columns.contains(column); }

    // T is the type in the schema: int, std::int64_t, std::uint64_t, float, bool, std::string, an
    // enumeration, or a std::vector of one of the first six. An empty cell is 0, false or empty.
    template <class T>
    decltype(auto) Get(std::size_t row, std::string_view column) const {
        const Cell& cell = Find(row, column);
        if constexpr (std::is_enum_v<T>)
            return static_cast<T>(std::get<int>(cell));
        else
            return std::get<T>(cell);
    }

    // The values of any cell as texts: several for a list, none for an empty cell.
    std::vector<std::string> Texts(std::size_t row, std::string_view column) const;

private:
    template <class... Types>
    using CellOf = std::variant<Types..., std::vector<Types>...>;
    using Cell = CellOf<int, std::int64_t, std::uint64_t, float, bool, std::string>;

    const Cell& Find(std::size_t row, std::string_view column) const {
        const auto place = _columns.find(column);
        assert(place != _columns.end() && "the schema has no such column");
        return _rows[row][place->second];
    }

    std::map<std::string, std::size_t, std::less<>> _columns; // to their places in a row
    std::vector<std::vector<Cell>> _rows;
};

// What reaches players of a cell that designers write plain. Throws std::runtime_error if it is faulty.
std::string Scramble(std::string_view cell, const Column& plain);
