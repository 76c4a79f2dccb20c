#pragma once
#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>

// A column of a report with its value, which keeps its type:
//
//   {{"str0", machine}, {"integer0", spins}, {"double0", price}}
struct ReportColumn {
    using Value = std::variant<std::string, bool, std::int64_t, std::uint64_t, double>;

    template <class T>
    ReportColumn(std::string name, const T& value) : name(std::move(name)), value(Convert(value)) {}

    std::string name;
    Value value;

private:
    template <class T>
    static Value Convert(const T& value) {
        if constexpr (std::is_same_v<T, bool>)
            return value;
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<double>(value);
        else if constexpr (std::is_unsigned_v<T>)
            return static_cast<std::uint64_t>(value);
        else if constexpr (std::is_integral_v<T>)
            return static_cast<std::int64_t>(value);
        else
            return std::string(value);
    }
};
