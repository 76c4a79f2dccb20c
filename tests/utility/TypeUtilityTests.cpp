/*
 * Checks how TypeUtility finds enumerators, stores values as bytes and packs bits into integers.
 * The byte tests write a row of values into one buffer and read them back with a position that
 * each read moves on. The bytes hold no types, so reads have to follow the order of the writes.
 */
#include "utility/TypeUtility.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace TypeUtility;

namespace {

ENUM(Medal, None, Silver = 2, Gold, Best = Gold, Lost = -1)

TEST(TypeUtility, FindsEnumeratorsByNumberAndName) {
    EXPECT_EQ(GetEnumFromInt(3, Medal::Lost), Medal::Gold);
    // 1 lies in the gap between None and Silver, so the fallback comes back.
    EXPECT_EQ(GetEnumFromInt(1, Medal::Lost), Medal::Lost);
    EXPECT_EQ(GetEnumFromInt<Medal>(1), Medal::None);

    const std::pair<std::string_view, Medal> cases[] = {
        {"2", Medal::Silver},
        {" +2\r\n", Medal::Silver},
        {"-1", Medal::Lost},
        {"Gold", Medal::Gold},
        {"Best", Medal::Gold},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(GetEnumFromString<Medal>(text), expected) << text;
    // Blanks may stand around a number but not before a name, and names must match in case.
    for (const std::string_view text : {"", "  ", "7", "+-1", "2x", "4294967298", "gold", " Gold"})
        EXPECT_EQ(GetEnumFromString(text, Medal::Silver), Medal::Silver) << text;
}

TEST(TypeUtility, KeepsRecordsAsBytes) {
    const std::vector<std::uint16_t> cards{1, 2, 3};
    const std::vector<std::uint64_t> wins{~std::uint64_t{0}};
    OrderedMap<std::int32_t, bool> opened;
    opened[7] = true;
    opened[-2] = false;
    OrderedMap<std::int32_t, std::uint64_t> prizes;
    prizes[9] = 1;

    Bytes bytes;
    AppendBytes(bytes, std::int32_t{-2});
    AppendBytes(bytes, true);
    AppendBytes(bytes, cards);
    AppendBytes(bytes, opened);
    AppendBytes(bytes, prizes);
    // Numbers have their lowest byte first. Lists and maps start with a count of four bytes, and a
    // map keeps the order of insertion: 7 comes before -2.
    const Bytes expected{
        0xfe, 0xff, 0xff, 0xff,                                                 // -2
        1,                                                                      // true
        3,    0,    0,    0,    1, 0, 2, 0, 3, 0,                               // cards
        2,    0,    0,    0,    7, 0, 0, 0, 1, 0xfe, 0xff, 0xff, 0xff, 0,       // opened
        1,    0,    0,    0,    9, 0, 0, 0, 1, 0,    0,    0,    0,    0, 0, 0, // prizes
    };
    EXPECT_EQ(bytes, expected);
    AppendBytes(bytes, wins);
    AppendBytes(bytes, Bytes{4, 5});
    AppendBytes(bytes, std::vector<std::int32_t>{});
    AppendBytes(bytes, std::uint8_t{2});

    std::size_t start = 0;
    EXPECT_EQ(GetInt32(bytes, start), -2);
    EXPECT_TRUE(GetBool(bytes, start));
    EXPECT_EQ(GetListUInt16(bytes, start), cards);
    EXPECT_EQ(GetDictionaryInt32Bool(bytes, start), opened);
    EXPECT_EQ(GetDictionaryInt32UInt64(bytes, start), prizes);
    EXPECT_EQ(GetListUInt64(bytes, start), wins);
    EXPECT_EQ(GetListByte(bytes, start), (Bytes{4, 5}));
    EXPECT_TRUE(GetListInt32(bytes, start).empty());
    EXPECT_TRUE(GetBool(bytes, start)) << "any byte but 0";
    EXPECT_EQ(start, bytes.size());
}

TEST(TypeUtility, RefusesDamagedRecords) {
    const Bytes bytes{1, 2, 3, 4, 5};
    // Three bytes are left from here and four are needed. The failed read must leave the position
    // where it was.
    std::size_t start = 2;
    EXPECT_THROW(GetUInt32(bytes, start), std::runtime_error);
    EXPECT_EQ(start, 2u);
    start = 1;
    EXPECT_EQ(GetUInt32(bytes, start), 0x05040302u);
    EXPECT_THROW(GetByte(bytes, start), std::runtime_error);

    start = 0;
    // Items of 8 bytes in that number would take about 34 GB.
    EXPECT_THROW(GetListUInt64(Bytes(8, 0xff), start), std::runtime_error) << "4 billion items in 4 bytes";
    start = 0;
    // The key 7 comes twice, which is refused.
    EXPECT_THROW(
        GetDictionaryInt32Bool(Bytes{2, 0, 0, 0, 7, 0, 0, 0, 1, 7, 0, 0, 0, 1}, start), std::runtime_error);
}

TEST(TypeUtility, PacksBitsIntoIntegers) {
    std::vector<bool> bits(33);
    bits[1] = bits[31] = bits[32] = true;
    // Bit 0 is the lowest: bits 1 and 31 make 0x80000002, which is -0x7ffffffe when signed, and
    // bit 32 opens the second integer.
    const std::vector<std::int32_t> integers = ConvertBitArrayToIntArray(bits);
    EXPECT_EQ(integers, (std::vector<std::int32_t>{-0x7ffffffe, 1}));
    // The way back gives 32 bits for each integer, so 33 bits return as 64.
    bits.resize(64);
    EXPECT_EQ(ConvertIntArrayToBitArray(integers), bits);
    EXPECT_EQ(ConvertBitArrayToIntArray(std::vector<bool>(32)).size(), 1u);
    EXPECT_TRUE(ConvertBitArrayToIntArray({}).empty());
}

} // namespace
