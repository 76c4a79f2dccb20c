/*
 * Turns separated texts into arrays, enums, maps and pairs, and writes them into existing
 * variables. The Parse functions throw on bad numbers, while the Set functions keep the old value
 * or put 0.
 */
#include "utility/StringParsing.h"

#include <gtest/gtest.h>

namespace {

using namespace StringUtility;

ENUM(Fruit, None, Apple, Pear)

TEST(StringParsing, ReadsListsAndPairsStrictly) {
    EXPECT_EQ(ClearUselessChars(" 1, 2 ,3 ,, "), "1,2,3");
    // An empty entry between others stays, while those at the end are dropped.
    EXPECT_EQ(ClearUselessChars(" 1, , 2 "), "1,,2");
    EXPECT_EQ(ClearUselessChars("a; b;; ", ';'), "a;b");

    EXPECT_EQ(ParseToArray<int>("1, 2,3,"), (std::vector{1, 2, 3}));
    EXPECT_EQ(ParseToArray<std::string>(""), std::vector<std::string>{""});
    EXPECT_THROW(ParseToArray<int>("1,,3"), std::runtime_error);
    EXPECT_THROW(ParseToArray<float>(""), std::runtime_error);
    // An unknown name becomes None, and a number selects by value.
    EXPECT_EQ(
        ParseToEnumArray<Fruit>("Pear, Plum, 1"), (std::vector{Fruit::Pear, Fruit::None, Fruit::Apple}));

    // Keys and values alternate; a later key 1 replaces the first, and a last key without value is
    // dropped.
    EXPECT_EQ((ParseToDictionary<int, int>("1,10,2,20,1,30")), (std::map<int, int>{{1, 30}, {2, 20}}));
    EXPECT_EQ((ParseToDictionary<int, int>("1,10,2")), (std::map<int, int>{{1, 10}}));
    EXPECT_EQ((ParseToKeyValuePair<std::string, float>("x : 1.5", ':')), std::pair(std::string("x"), 1.5f));
    EXPECT_THROW((ParseToKeyValuePair<int, int>("1,2", ':')), std::runtime_error);
}

TEST(StringParsing, KeepsOldValuesWhereATextDoesNotRead) {
    int count = 7;
    SetValue(count, "abc");
    EXPECT_EQ(count, 7);
    SetValue(count, " -3 ");
    EXPECT_EQ(count, -3);
    EXPECT_EQ(ParseTo<Decimal>("0.1"), Decimal::FromSingle(0.1f));
    EXPECT_FALSE(ParseTo<unsigned>("-1"));

    int times[] = {9, 9, 9, 9};
    // The unreadable x becomes 0. With false, the elements beyond the text keep their values;
    // without it they are set to 0.
    SetValueArray(times, "1,x,3", false);
    EXPECT_EQ(std::vector(std::begin(times), std::end(times)), (std::vector{1, 0, 3, 9}));
    SetValueArray(times, "");
    EXPECT_EQ(times[3], 9);
    SetValueArray(times, "1,x,3");
    EXPECT_EQ(times[3], 0);
    SetValueArray(times, "5,6,7,8,9"); // one too many
    EXPECT_EQ(times[3], 8);

    std::vector<float> list = {0.5f};
    // With false the new values are appended; without it they replace the list.
    SetValueList(list, "1.5,x", false);
    EXPECT_EQ(list, (std::vector{0.5f, 1.5f, 0.0f}));
    SetValueList(list, "2");
    EXPECT_EQ(ConstructString(list, ";"), "2;");
    EXPECT_EQ(ConstructString(std::vector<std::string>{"a", "b"}, ";"), "a;b;");
}

} // namespace
