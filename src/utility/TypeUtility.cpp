/*
 * Reads numbers, lists and dictionaries from a byte record, lowest byte first, and packs bits into
 * integers and back. The public readers pick the type for the templates, which all fetch their
 * numbers through Get. Each read moves start behind what it took, so calls that share it must
 * follow the order of the fields in the record. A record that is too short raises
 * std::runtime_error.
 */
#include "utility/TypeUtility.h"

#include <algorithm>
#include <stdexcept>

namespace {

using TypeUtility::Source;

void CheckRest(Source src, std::size_t start, std::size_t length) {
    if (start + length > src.size())
        throw std::runtime_error("a byte record ends too early");
}

template <class Number>
Number Get(Source src, std::size_t& start) {
    // Comes before start moves, so a number that does not fit leaves start where it was.
    CheckRest(src, start, sizeof(Number));
    std::uint64_t value = 0;
    // Built by shifts, the value does not depend on the byte order of the machine: the bytes 34 12
    // give 0x1234.
    for (std::size_t i = 0; i < sizeof(Number); ++i)
        value |= std::uint64_t{src[start + i]} << 8 * i;
    start += sizeof(Number);
    // For a signed type the top bit becomes the sign, so four bytes FF give -1. For bool, any byte
    // but 0 is true.
    return static_cast<Number>(value);
}

// The number of items that follow, after a look whether they can all be there: a damaged count must not take
// gigabytes.
std::size_t GetCount(Source src, std::size_t& start, std::size_t itemLength) {
    const std::size_t count = Get<std::uint32_t>(src, start);
    CheckRest(src, start, count * itemLength);
    return count;
}

template <class Item>
std::vector<Item> GetList(Source src, std::size_t& start) {
    std::vector<Item> list(GetCount(src, start, sizeof(Item)));
    for (Item& item : list)
        item = Get<Item>(src, start);
    return list;
}

template <class Value>
OrderedMap<std::int32_t, Value> GetDictionary(Source src, std::size_t& start) {
    OrderedMap<std::int32_t, Value> dict;
    for (std::size_t rest = GetCount(src, start, sizeof(std::int32_t) + sizeof(Value)); rest > 0; --rest) {
        // Read in a statement of its own, because the order in which arguments are evaluated is
        // not fixed and the key stands before its value in the record.
        const auto key = Get<std::int32_t>(src, start);
        if (!dict.emplace(key, Get<Value>(src, start)).second)
            throw std::runtime_error("a byte record has a key twice");
    }
    return dict;
}

} // namespace

bool TypeUtility::GetBool(Source src, std::size_t& start) {
    return GetByte(src, start) != 0;
}
std::uint8_t TypeUtility::GetByte(Source src, std::size_t& start) {
    return Get<std::uint8_t>(src, start);
}
std::uint16_t TypeUtility::GetUInt16(Source src, std::size_t& start) {
    return Get<std::uint16_t>(src, start);
}
std::uint32_t TypeUtility::GetUInt32(Source src, std::size_t& start) {
    return Get<std::uint32_t>(src, start);
}
std::int32_t TypeUtility::GetInt32(Source src, std::size_t& start) {
    return Get<std::int32_t>(src, start);
}
std::uint64_t TypeUtility::GetUInt64(Source src, std::size_t& start) {
    return Get<std::uint64_t>(src, start);
}

std::vector<std::uint8_t> TypeUtility::GetListByte(Source src, std::size_t& start) {
    return GetList<std::uint8_t>(src, start);
}
std::vector<std::uint16_t> TypeUtility::GetListUInt16(Source src, std::size_t& start) {
    return GetList<std::uint16_t>(src, start);
}
std::vector<std::int32_t> TypeUtility::GetListInt32(Source src, std::size_t& start) {
    return GetList<std::int32_t>(src, start);
}
std::vector<std::uint64_t> TypeUtility::GetListUInt64(Source src, std::size_t& start) {
    return GetList<std::uint64_t>(src, start);
}

OrderedMap<std::int32_t, std::uint64_t>
TypeUtility::GetDictionaryInt32UInt64(Source src, std::size_t& start) {
    return GetDictionary<std::uint64_t>(src, start);
}
OrderedMap<std::int32_t, bool> TypeUtility::GetDictionaryInt32Bool(Source src, std::size_t& start) {
    return GetDictionary<bool>(src, start);
}

std::vector<bool> TypeUtility::ConvertIntArrayToBitArray(std::span<const std::int32_t> array) {
    std::vector<bool> bits(array.size() * 32);
    // Bit k lies in integer k / 32 at place k % 32, counted from the lowest: bit 33 is place 1 of
    // array[1]. The shift copies the sign of a negative integer, and & 1 drops all but the wanted
    // bit.
    for (std::size_t k = 0; k < bits.size(); ++k)
        bits[k] = array[k / 32] >> k % 32 & 1;
    return bits;
}

std::vector<std::int32_t> TypeUtility::ConvertBitArrayToIntArray(const std::vector<bool>& array) {
    // Rounded up, so 33 bits take two integers, whose unused places stay 0. The exact length is
    // not kept: converted back, these are 64 bits.
    std::vector<std::int32_t> integers((array.size() + 31) / 32);
    for (std::size_t k = 0; k < array.size(); ++k)
        integers[k / 32] |= std::int32_t{array[k]} << k % 32;
    return integers;
}
