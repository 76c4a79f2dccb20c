/*
 * Scrambles ints, longs and floats and unscrambles them, first as round trips, then against fixed
 * results. The fixed results are needed because a changed key would still pass every round trip.
 */
#include "utility/RTPEncrypter.h"

#include <gtest/gtest.h>

#include <bit>
#include <limits>

using namespace RTPEncrypter;

namespace {

TEST(RTPEncrypter, GivesBackEveryNumber) {
    for (const std::int64_t value :
         {std::int64_t{0},
          std::int64_t{-1},
          std::int64_t{20'000},
          std::numeric_limits<std::int64_t>::min(),
          std::numeric_limits<std::int64_t>::max(),
          std::int64_t{0x00FF'00FF'00FF'00FF}}) {
        EXPECT_NE(EncryptConfigLong(value), value);
        EXPECT_EQ(DecryptConfigLong(EncryptConfigLong(value)), value);
        // The cast keeps the low 32 bits, so the largest long becomes -1 and the smallest becomes
        // 0.
        const auto narrow = static_cast<std::int32_t>(value);
        EXPECT_NE(EncryptConfigInt(narrow), narrow);
        EXPECT_EQ(DecryptConfigInt(EncryptConfigInt(narrow)), narrow);
    }
    EXPECT_EQ(DecryptConfigFloat(EncryptConfigFloat(0.95f)), 0.95f);
    // A float is scrambled by its bit pattern, exactly as an int with the same bits would be.
    EXPECT_EQ(DecryptConfigInt(EncryptConfigFloat(0.95f)), std::bit_cast<std::int32_t>(0.95f));
    // A byte changes only itself.
    EXPECT_EQ((EncryptConfigInt(0x1234FF56) ^ EncryptConfigInt(0x12340056)) & ~0xFF00, 0);
}

// Tables that players have were scrambled so.
TEST(RTPEncrypter, ScramblesAlwaysAlike) {
    EXPECT_EQ(EncryptConfigInt(1), -995'071'811);
    EXPECT_EQ(EncryptConfigFloat(0.95f), -782'288'949);
    EXPECT_EQ(EncryptConfigLong(1), -7'012'999'056'007'191'365);
}

} // namespace
