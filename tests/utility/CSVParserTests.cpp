/*
 * Checks that each getter takes the next cell, whether or not it can be read, and falls back to
 * zero, false or something empty.
 */
#include "utility/CSVParser.h"

#include <gtest/gtest.h>

namespace {

TEST(CSVParser, ReadsOneCellACallAndGivesDefaultsForWrongOnes) {
    CSVParser numbers({" 5 ", "", "x", "2|3|4", "1,000.5"});
    EXPECT_EQ(numbers.GetInt(), 5);
    EXPECT_EQ(numbers.GetInt(), 0);
    EXPECT_EQ(numbers.GetInt(), 0);
    EXPECT_EQ(numbers.GetIntList(), (std::vector{2, 3, 4}));
    EXPECT_EQ(numbers.GetFloat(), 1000.5f);
    EXPECT_EQ(numbers.GetString(), ""); // past the end

    CSVParser lists({"1||2", "1| |2", "1| |2", "1|true", "1", "TRUE"});
    EXPECT_EQ(lists.GetIntList(), (std::vector{1, 2}));
    EXPECT_EQ(lists.GetFloatList(), std::vector<float>()); // a blank is no number
    // Empty parts between bars are dropped, but a blank one stays as an empty string.
    EXPECT_EQ(lists.GetStringList(), (std::vector<std::string>{"1", "", "2"}));
    EXPECT_EQ(lists.GetBoolList(), (std::vector{true, false}));
    EXPECT_TRUE(lists.GetBool());
    EXPECT_FALSE(lists.GetBool());
}

} // namespace
