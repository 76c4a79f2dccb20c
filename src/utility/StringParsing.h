#pragma once
#include "framework/LogUtility.h"
#include "utility/Decimal.h"
#include "utility/NumberText.h"
#include "utility/TypeUtility.h"

#include <algorithm>
#include <concepts>
#include <iterator>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Values from the texts of tables and settings: 1,2,3 or key,value,key,value.
namespace StringUtility {

inline constexpr char kDelimiter = ',';

std::vector<std::string> Split(std::string_view str, char delimiter = kDelimiter); // keeps empty pieces

// Without any white space, and without delimiters at the end.
std::string ClearUselessChars(std::string_view str, char delimiter = kDelimiter);

// The value of one piece: a text, an integer, a float or a double. Throws std::runtime_error if it is none.
template <class T>
T Convert(const std::string& piece) {
    if constexpr (std::same_as<T, std::string>) {
        return piece;
    } else {
        const std::optional<T> value = NumberText::Read<T>(piece);
        if (!value)
            throw std::runtime_error("\"" + piece + "\" is not a number of the expected kind");
        return *value;
    }
}

// ---- Strict: an empty or wrong piece throws ----

template <class T>
std::vector<T> ParseToArray(std::string_view str) {
    std::vector<T> array;
    for (const std::string& piece : Split(ClearUselessChars(str)))
        array.push_back(Convert<T>(piece));
    return array;
}

// The second of two equal keys counts; a last key without a value is left out.
template <class K, class V>
std::map<K, V> ParseToDictionary(std::string_view str) {
    const std::vector<std::string> pieces = Split(ClearUselessChars(str));
    CoreDebugUtility::Assert(pieces.size() % 2 == 0, "The array length should be even");
    std::map<K, V> map;
    for (std::size_t i = 0; i + 1 < pieces.size(); i += 2)
        map[Convert<K>(pieces[i])] = Convert<V>(pieces[i + 1]);
    return map;
}

template <class K, class V>
std::pair<K, V> ParseToKeyValuePair(std::string_view str, char delimiter) {
    const std::vector<std::string> pieces = Split(ClearUselessChars(str), delimiter);
    CoreDebugUtility::Assert(pieces.size() % 2 == 0, "The array length should be even");
    if (pieces.size() < 2)
        throw std::runtime_error("\"" + pieces[0] + "\" is not a key and a value");
    return {Convert<K>(pieces[0]), Convert<V>(pieces[1])};
}

// ---- Lenient: what doesn't read changes nothing, or is 0 in a list ----

// An unknown name gives the enumerator of value 0.
template <class E>
std::vector<E> ParseToEnumArray(std::string_view str) {
    std::vector<E> array;
    for (const std::string& piece : Split(ClearUselessChars(str)))
        array.push_back(TypeUtility::GetEnumFromString<E>(piece));
    return array;
}

template <class T>
std::optional<T> ParseTo(std::string_view str) {
    std::optional<T> value;
    if constexpr (std::same_as<T, Decimal>)
        value = Decimal::Parse(str);
    else
        value = NumberText::Read<T>(str);
    if (!value) {
        constexpr const char* kind = std::same_as<T, Decimal> ? "decimal"
            : std::same_as<T, double>                         ? "double"
            : std::same_as<T, float>                          ? "float"
            : std::signed_integral<T>                         ? "int"
                                                              : "uint";
        LogUtility::Log("string utility parse ", kind, " failed ", str);
    }
    return value;
}

template <class T>
void SetValue(T& value, std::string_view str) {
    if (const std::optional<T> read = ParseTo<T>(str))
        value = *read;
    else
        LogUtility::Log("SetValue failed : ", str);
}

// Appends the values; with clear they replace the list. An empty text changes nothing.
template <class T>
void SetValueList(std::vector<T>& list, std::string_view str, bool clear = true) {
    if (str.empty())
        return;
    if (clear)
        list.clear();
    for (const std::string& piece : Split(str))
        list.push_back(ParseTo<T>(piece).value_or(T()));
}

// Sets the first items of a vector or array, whose length stays; with clear the others become 0. An empty
// text changes nothing.
template <class Array>
void SetValueArray(Array& array, std::string_view str, bool clear = true) {
    std::vector<std::remove_reference_t<decltype(array[0])>> values;
    SetValueList(values, str);
    if (values.size() > std::size(array)) {
        engine::LogWarning(
            "\"", str, "\" has more than ", std::size(array), " values; the others are left out");
        values.resize(std::size(array));
    }
    const auto rest = std::copy(values.begin(), values.end(), std::begin(array));
    if (clear && !values.empty())
        std::fill(rest, std::end(array), 0);
}

// The symbol also follows the last item: 1.5;2;
template <class T>
std::string ConstructString(const std::vector<T>& list, std::string_view symbol) {
    std::string text;
    for (const T& item : list) {
        if constexpr (std::convertible_to<T, std::string_view>)
            text += item;
        else
            text += NumberText::Write(item);
        text += symbol;
    }
    return text;
}

} // namespace StringUtility
