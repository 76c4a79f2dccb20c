/*
 * Reads numbers from text and writes them back; a text counts only if it is a number as a whole,
 * apart from blanks around it.
 */
#include "utility/NumberText.h"

#include <gtest/gtest.h>

#include <cstdint>

namespace {

using NumberText::Read;

TEST(NumberText, ReadsWhatTablesHold) {
    EXPECT_EQ(Read<int>(" +12\n"), 12);
    EXPECT_EQ(Read<std::uint64_t>("18446744073709551615"), 18'446'744'073'709'551'615u);
    // Commas before the decimal point are skipped for floating types, but refused for int below.
    EXPECT_EQ(Read<float>("-1,299.5e1"), -12995.0f);
    EXPECT_EQ(Read<double>(".25"), 0.25);
    // The last text is one above the largest int.
    for (const char* text : {"", " ", "1,000", "1.0", "x", "2 3", "+-1", "2147483648"})
        EXPECT_FALSE(Read<int>(text)) << text;
    for (const char* text : {"", ",", "1.5,2", "nan", "inf", "1e999", "0x10"})
        EXPECT_FALSE(Read<double>(text)) << text;
}

TEST(NumberText, WritesNumbersWithoutExponent) {
    EXPECT_EQ(NumberText::Write(0.1f), "0.1");
    EXPECT_EQ(NumberText::Write(10'000'000.0f), "10000000");
    EXPECT_EQ(NumberText::Write(-0.000001), "-0.000001");
    EXPECT_EQ(
        Read<double>(NumberText::Write(-std::numeric_limits<double>::denorm_min())),
        -std::numeric_limits<double>::denorm_min());
}

} // namespace
