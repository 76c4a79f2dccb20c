#pragma once
#include "engine/core/Log.h"
#include "utility/TypeUtility.h"

#include <stdexcept>
#include <tuple>

// A record as bytes. It lists its fields once for both directions, in their order: std::tie(data.Level, ...).
namespace UserDataBytes {

using TypeUtility::Source;

template <class... Fields>
TypeUtility::Bytes Encode(const std::tuple<Fields&...>& fields) {
    TypeUtility::Bytes bytes;
    std::apply([&](const auto&... field) { (TypeUtility::AppendBytes(bytes, field), ...); }, fields);
    return bytes;
}

template <class Field>
void Get(Source bytes, std::size_t& start, Field& field) {
    using namespace TypeUtility;
    if constexpr (std::is_same_v<Field, bool>)
        field = GetBool(bytes, start);
    else if constexpr (std::is_same_v<Field, std::uint8_t>)
        field = GetByte(bytes, start);
    else if constexpr (std::is_same_v<Field, std::uint16_t>)
        field = GetUInt16(bytes, start);
    else if constexpr (std::is_same_v<Field, std::int32_t>)
        field = GetInt32(bytes, start);
    else if constexpr (std::is_same_v<Field, std::uint32_t>)
        field = GetUInt32(bytes, start);
    else if constexpr (std::is_same_v<Field, std::uint64_t>)
        field = GetUInt64(bytes, start);
    else if constexpr (std::is_same_v<Field, std::vector<std::uint8_t>>)
        field = GetListByte(bytes, start);
    else if constexpr (std::is_same_v<Field, std::vector<std::uint16_t>>)
        field = GetListUInt16(bytes, start);
    else if constexpr (std::is_same_v<Field, std::vector<std::int32_t>>)
        field = GetListInt32(bytes, start);
    else if constexpr (std::is_same_v<Field, std::vector<std::uint64_t>>)
        field = GetListUInt64(bytes, start);
    else
        field = GetDictionaryInt32Bool(bytes, start);
}

// Whether it was undamaged; if not, the fields from the damage on stay as they are.
template <class... Fields>
bool Decode(Source bytes, const std::tuple<Fields&...>& fields) {
    std::size_t start = 0;
    try {
        std::apply([&](auto&... field) { (Get(bytes, start, field), ...); }, fields);
        return true;
    } catch (const std::runtime_error& error) {
        engine::LogWarning("Decode Error: ", error.what());
        return false;
    }
}

} // namespace UserDataBytes
