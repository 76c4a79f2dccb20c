/*
 * Checks decimal arithmetic against results written out as text: conversion from binary fractions,
 * rounding, truncation, comparison and parsing. Read turns the text of a case into a number, and
 * ToString shows each digit of the result.
 */
#include "utility/Decimal.h"

#include <gtest/gtest.h>

namespace {

// Throws if the text is no number, so a mistyped case fails instead of counting as zero.
Decimal Read(const char* text) {
    return Decimal::Parse(text).value();
}

TEST(Decimal, TakesBinaryFractionsByTheirReliableDigits) {
    // As a float 1.55 is slightly less than 1.55, and its exact value times 1000 would be cut to
    // 1549.
    EXPECT_EQ((Decimal(1000) * Decimal::FromSingle(1.55f)).Truncate(), 1550u);
    EXPECT_EQ((Decimal(123'456'789) * Decimal::FromSingle(1.1f)).Truncate(), 135'802'467u);
    // The nearest float is 123456792, of which seven digits are kept.
    EXPECT_EQ(Decimal::FromSingle(123'456'789.0f), 123'456'800);
    EXPECT_EQ(Decimal::FromSingle(1234567.5f), 1'234'568); // a tie goes to the even digit
    EXPECT_EQ(Decimal::FromSingle(-1e-10f).ToString(), "-0.0000000001");
    EXPECT_EQ(Decimal::FromDouble(1005 * 0.001).ToString(), "1.005");
}

// Expected values are those of exact arithmetic, rounded once to 28 digits.
TEST(Decimal, RoundsOnceTo28Digits) {
    struct Case {
        const char* a;
        char operation;
        const char *b, *result;
    };
    // The pairs differ in a tail far behind the 28th digit. 10^27 - 0.05 lies halfway between two
    // results and goes to the even one, 10^27; with 0.0500000000001 it is just below the middle
    // and ends in .9. A tail dropped too early would make both equal.
    const Case cases[] = {
        {"18446744073709551615", '-', "0.3", "18446744073709551614.7"},
        {"1234567890123456789012345678", '+', "0.5", "1234567890123456789012345678"},
        {"1234567890123456789012345678",
         '+',
         "0.5000000000000000000000000001",
         "1234567890123456789012345679"},
        {"1000000000000000000000000000", '-', "0.05", "1000000000000000000000000000"},
        {"1000000000000000000000000000", '-', "0.0500000000001", "999999999999999999999999999.9"},
        {"18446744073709551615", '*', "-0.3", "-5534023222112865484.5"},
        {"1234567890123456789012345677", '*', "0.5", "617283945061728394506172838.5"},
        {"1234567890123456789012345678",
         '*',
         "0.5000000000000000000000000001",
         "617283945061728394506172839.1"},
        {"1000", '/', "-1.55", "-645.1612903225806451612903226"},
        {"-2", '/', "3", "-0.6666666666666666666666666667"},
    };
    for (const Case& c : cases) {
        const Decimal a = Read(c.a), b = Read(c.b);
        const Decimal result = c.operation == '+' ? a + b
            : c.operation == '-'                  ? a - b
            : c.operation == '*'                  ? a * b
                                                  : a / b;
        EXPECT_EQ(result.ToString(), c.result) << c.a << ' ' << c.operation << ' ' << c.b;
    }
}

TEST(Decimal, RoundsTiesBothWays) {
    using enum Decimal::Ties;
    EXPECT_EQ(Read("2.5").Round(0), 2);
    EXPECT_EQ(Read("3.5").Round(0), 4);
    // Without a second argument ties go to the even digit, so -2.5 would become -2 here.
    EXPECT_EQ(Read("-2.5").Round(0, AwayFromZero), -3);
    EXPECT_EQ(Read("12.345").Round(2, AwayFromZero).ToString(), "12.35");
    EXPECT_EQ(Read("12.3450001").Round(2).ToString(), "12.35");
    // Negative places round before the point: 1250 lies between 1200 and 1300, and the 2 is even.
    EXPECT_EQ(Decimal(1250).Round(-2), 1200);
    EXPECT_EQ(Read("0.004").Round(2), 0);
}

TEST(Decimal, TruncatesTowardsZeroWithinTheRangeOfTheInteger) {
    EXPECT_EQ(Read("-1.99").Truncate<int>(), -1);
    // What does not fit is held at the nearest end of the range instead of wrapping round: 0 for
    // -1, and the largest value for the product below.
    EXPECT_EQ(Decimal(-1).Truncate(), 0u);
    const std::uint64_t most = std::numeric_limits<std::uint64_t>::max();
    EXPECT_EQ(Decimal(most).Truncate(), most);
    EXPECT_EQ((Decimal(most) * most * most).Truncate(), most);
    EXPECT_EQ(Read("0.00000000000000000000000000000000000000000001").Truncate(), 0u);
}

TEST(Decimal, ComparesValuesHoweverTheyAreWritten) {
    EXPECT_EQ(Read("10.00"), Decimal::FromSingle(1e1f));
    EXPECT_LT(Read("-0.1"), Read("0.0000001"));
    EXPECT_GT(Decimal(1), Read("0.9999999999999999999999999999"));
}

TEST(Decimal, ReadsOnlyWholeNumbers) {
    EXPECT_EQ(Read(" +.5 ").ToString(), "0.5");
    EXPECT_EQ(Read("-12.").ToString(), "-12");
    // One side of the point may be empty, but not both, and the sign has to touch the number.
    for (const char* text : {"", " ", ".", "-", "1,000", "1e3", "1.2.3", "- 1", "x"})
        EXPECT_FALSE(Decimal::Parse(text)) << text;
}

} // namespace
