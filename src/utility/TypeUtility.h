#pragma once
#include "engine/core/Enum.h"
#include "utility/NumberText.h"
#include "utility/OrderedMap.h"

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// Values as a saved game and a table write them: enumerators by number or name, records as bytes.
//
// A byte record is its fields one after another, without header or version; whoever owns it keeps their
// order. Numbers are little-endian and as wide as their type, so a field is appended in the type in which it
// is read:
//
//   TypeUtility::AppendBytes(bytes, std::int32_t{round});
//   TypeUtility::AppendBytes(bytes, openedCards); // std::vector<std::uint16_t>
//
//   std::size_t start = 0;
//   round = TypeUtility::GetInt32(bytes, start);
//   openedCards = TypeUtility::GetListUInt16(bytes, start);
namespace TypeUtility {

// The enumerator with the value n, or d if there is none.
template <class E>
E GetEnumFromInt(int n, E d = E()) {
    return NamesOf(d).NameOf(n).empty() ? d : static_cast<E>(n);
}

// The enumerator that s gives by number or by exact name, or d if there is none.
template <class E>
E GetEnumFromString(std::string_view s, E d = E()) {
    const std::optional<int> n = NumberText::Read<int>(s);
    return n ? GetEnumFromInt(*n, d) : engine::FromName<E>(s).value_or(d);
}

using Bytes = std::vector<std::uint8_t>;

template <std::integral Number>
void AppendBytes(Bytes& bytes, Number value) {
    for (std::size_t i = 0; i < sizeof value; ++i)
        bytes.push_back(static_cast<std::uint8_t>(value >> 8 * i));
}

template <std::integral Item>
void AppendBytes(Bytes& bytes, const std::vector<Item>& list) {
    AppendBytes(bytes, static_cast<std::int32_t>(list.size()));
    for (const Item item : list)
        AppendBytes(bytes, item);
}

template <std::integral Value>
void AppendBytes(Bytes& bytes, const OrderedMap<std::int32_t, Value>& dict) {
    AppendBytes(bytes, static_cast<std::int32_t>(dict.size()));
    for (const auto& [key, value] : dict) {
        AppendBytes(bytes, key);
        AppendBytes(bytes, value);
    }
}

// Each reads the value at start and moves start behind it. They throw std::runtime_error if src ends too
// early or a map has a key twice; the record is then worthless, and its owner begins a new one.
using Source = std::span<const std::uint8_t>;
bool GetBool(Source src, std::size_t& start);
std::uint8_t GetByte(Source src, std::size_t& start);
std::uint16_t GetUInt16(Source src, std::size_t& start);
std::uint32_t GetUInt32(Source src, std::size_t& start);
std::int32_t GetInt32(Source src, std::size_t& start);
std::uint64_t GetUInt64(Source src, std::size_t& start);
std::vector<std::uint8_t> GetListByte(Source src, std::size_t& start);
std::vector<std::uint16_t> GetListUInt16(Source src, std::size_t& start);
std::vector<std::int32_t> GetListInt32(Source src, std::size_t& start);
std::vector<std::uint64_t> GetListUInt64(Source src, std::size_t& start);
OrderedMap<std::int32_t, std::uint64_t> GetDictionaryInt32UInt64(Source src, std::size_t& start);
OrderedMap<std::int32_t, bool> GetDictionaryInt32Bool(Source src, std::size_t& start);

// Bit k is bit k % 32 of integer k / 32, counted from the lowest. The integers don't tell how many bits there
// were: what comes back is a multiple of 32, filled up with false.
std::vector<bool> ConvertIntArrayToBitArray(std::span<const std::int32_t> array);
std::vector<std::int32_t> ConvertBitArrayToIntArray(const std::vector<bool>& array);

} // namespace TypeUtility
