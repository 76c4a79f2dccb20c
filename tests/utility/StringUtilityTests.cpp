/*
 * Checks how amounts become short texts, and how prices, ordinals, link parameters and digests are
 * made from numbers and texts. The formatters differ in whether they cut or round, in when they
 * change the unit and in which units they know. The tables put them side by side, so a change to
 * one of them shows against the others.
 */
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

using namespace StringUtility;

constexpr std::uint64_t kMost = std::numeric_limits<std::uint64_t>::max();

TEST(StringUtility, SeparatesThousands) {
    EXPECT_EQ(FormatNumberStringWithComma(0), "0");
    EXPECT_EQ(FormatNumberStringWithComma(999), "999");
    EXPECT_EQ(FormatNumberStringWithComma(1'234'567), "1,234,567");
    EXPECT_EQ(FormatNumberStringWithComma(kMost), "18,446,744,073,709,551,615");
    EXPECT_EQ(ConvertDigitalIntToString(std::numeric_limits<int>::min()), "-2,147,483,648");
    // What lies below the third decimal is cut: 1,234,567,890 gives 1,234.567M and drops the 890.
    // The last line of this test shows that nine digits are still written in full.
    EXPECT_EQ(FormatNumberString(1'234'567'890, true, true), "1,234.567M");
    EXPECT_EQ(FormatNumberString(2'000'001'000, false, true), "2000.001M");
    EXPECT_EQ(FormatNumberString(999'999'999, false, true), "999999999");
}

TEST(StringUtility, ShortensAmounts) {
    struct Case {
        std::uint64_t amount;
        // These three columns belong to FormatNumberWithKM, FormatNumberToKM and
        // FormatNumberToKMB, each called with the amount alone. The first two cut; the third
        // rounds.
        const char *whole, *tenths, *upToHundredths;
        const char *rounded, *hundredths; // FormatNumberWithKM with thresholds
    };
    // 12,995 shows the difference: 12K and 12.9K are cut, 13K is rounded. The unit is chosen
    // before rounding, so 999,999 becomes 1000K and not 1M. Zeros at the end of a fraction go,
    // except in the last column, which keeps two places.
    const Case cases[] = {
        {0, "0", "0", "0", "0", "0.00"},
        {999, "999", "999", "999", "999", "999.00"},
        {1'005, "1005", "1005", "1.01K", "1,005", "1,005.00"},
        {1'234, "1234", "1234", "1.23K", "1,234", "1,234.00"},
        {9'999, "9999", "9999", "10K", "9,999", "9,999.00"},
        {10'000, "10K", "10K", "10K", "10K", "10.00K"},
        {12'045, "12K", "12K", "12.05K", "12K", "12.05K"},
        {12'345, "12K", "12.3K", "12.35K", "12K", "12.35K"},
        {12'995, "12K", "12.9K", "13K", "13K", "13.00K"},
        {999'999, "999K", "999.9K", "1000K", "1,000K", "1,000.00K"},
        {9'999'999, "9999K", "9999.9K", "10M", "10,000K", "10,000.00K"},
        {12'345'678, "12M", "12.3M", "12.35M", "12M", "12.35M"},
        {19'990'000, "19M", "19.9M", "19.99M", "19M", "19.99M"},
        {1'250'000'000, "1250M", "1250M", "1.25B", "1,250M", "1,250.00M"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(FormatNumberWithKM(c.amount), c.whole);
        EXPECT_EQ(FormatNumberToKM(c.amount), c.tenths);
        EXPECT_EQ(FormatNumberToKMB(c.amount), c.upToHundredths);
        EXPECT_EQ(FormatNumberWithKM(c.amount, false), c.rounded);
        EXPECT_EQ(FormatNumberWithKM(c.amount, true), c.hundredths);
    }
    // The two numbers at the end are the amounts from which K and M begin, and the limit itself is
    // included.
    EXPECT_EQ(FormatNumberWithKM(5'000, false, 5'000, 2'000'000), "5K");
    EXPECT_EQ(FormatNumberWithKM(2'000'000, false, 5'000, 2'000'000), "2M");
    EXPECT_EQ(FormatNumberWithKM(5'000, false, 900, 2'000'000), "5,000"); // 900 is less than a K
}

TEST(StringUtility, ChoosesTheUnitByTheDigitsLeft) {
    EXPECT_EQ(ConvertNumberToStringWithoutDot(999, true, true, true), "999");
    EXPECT_EQ(ConvertNumberToStringWithoutDot(12'345), "12,345");
    EXPECT_EQ(ConvertNumberToStringWithoutDot(12'345, true), "12K");
    // Only the first flag is set, so the amount stays in K however large it is; the next line sets
    // the second and gets M.
    EXPECT_EQ(ConvertNumberToStringWithoutDot(12'345'678, true), "12,345K");
    EXPECT_EQ(ConvertNumberToStringWithoutDot(12'345'678'901, true, true), "12,345M");

    // The largest unit that leaves at least three digits wins: M would leave only 12, so K is
    // used.
    EXPECT_EQ(ConvertNumberToStringWithCertainDigitCount(12'345'678, 3, true, true), "12,345K");
    EXPECT_EQ(ConvertNumberToStringWithCertainDigitCount(123'456'789, 3, true, true), "123M");
    EXPECT_EQ(ConvertNumberToStringWithCertainDigitCount(12'345, 3, true, true), "12K"); // nothing leaves 3

    const auto fromSmall = ConvertNumberToStringWithCertainDigitCountFromSmallUnit;
    // This one starts from the smallest unit and moves up while the number is too long. For a
    // count of 5, 9,999 fits and 12,345 does not.
    EXPECT_EQ(fromSmall(9'999, 5, true, true, false), "9,999");
    EXPECT_EQ(fromSmall(12'345, 5, true, true, false), "12K");
    EXPECT_EQ(fromSmall(9'999'999, 5, true, true, false), "9,999K");
    EXPECT_EQ(fromSmall(12'345'678, 5, true, true, false), "12M");
    EXPECT_EQ(fromSmall(12'345'678'901, 5, true, true, false), "12,345M");
}

TEST(StringUtility, RoundsToLeadingDigits) {
    // The second number says how many digits at the end become zero, at least one digit being
    // kept: 12345 with 9 gives 10000. Halves go to the even neighbour, so 250 becomes 200 and 350
    // becomes 400.
    const std::int64_t cases[][3] = {
        {12345, 2, 12300},
        {12355, 2, 12400},
        {250, 2, 200},
        {350, 2, 400},
        {7, 3, 7},
        {12345, 9, 10000},
    };
    for (const auto& [n, digits, rounded] : cases)
        EXPECT_EQ(MakeZeroDigit(n, static_cast<int>(digits)), rounded);
}

TEST(StringUtility, EndsOrdinals) {
    // 11, 12 and 13 end in th, also after a hundred, while 21 and 101 follow their last digit.
    const std::pair<int, const char*> cases[] = {
        {1, "1st"},
        {2, "2nd"},
        {3, "3rd"},
        {4, "4th"},
        {11, "11th"},
        {12, "12th"},
        {13, "13th"},
        {21, "21st"},
        {101, "101st"},
        {112, "112th"},
    };
    for (const auto& [value, text] : cases)
        EXPECT_EQ(ToOrdinal(value), text);
    EXPECT_EQ(ConvertNumberToOrder(11), "11st");
    EXPECT_EQ(ConvertNumberToOrder(-1), "-1st");
}

TEST(StringUtility, FindsPartsOfTexts) {
    // The result runs from the opening to the closing mark and includes both; without them it is
    // empty.
    EXPECT_EQ(Trim("x(abc)y", "()"), "(abc)");
    EXPECT_EQ(Trim("abc", "()"), "");
    EXPECT_EQ(SubstractStr("a-b-c", "-"), "ab-c");
    EXPECT_EQ(SubstractStr("abc", "abc"), "abc");

    EXPECT_EQ(ConstructPrice("$4.99"), 4.99f);
    EXPECT_EQ(ConstructPrice("US$ 1,299.00"), 1299.0f);
    // A comma is dropped and never read as a decimal point, so 4,99 becomes 499. A text without
    // digits gives no price.
    EXPECT_EQ(ConstructPrice("4,99 €"), 499.0f);
    EXPECT_FALSE(ConstructPrice("free"));

    EXPECT_EQ(AnalyzeURL("page?a=1&b=2", "b"), "2");
    // A parameter that is not in the link gives the word "default".
    EXPECT_EQ(AnalyzeURL("page?a=1&b=2", "c"), "default");
    EXPECT_EQ(AnalyzeURL("page?a=1&b=2", "a"), "age?1");
}

TEST(StringUtility, DigestsTheAsciiFormOfAText) {
    EXPECT_EQ(GetStringMD5("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // Each character outside ASCII becomes one question mark, whatever its number of bytes: é has
    // two and € three, yet the text counts as two marks.
    EXPECT_EQ(GetStringMD5("é€"), GetStringMD5("??"));
}

} // namespace
