#include "tests/TestGame.h"
#include "utility/LCG.h"
#include "utility/MathUtility.h"
#include "utility/RandomUtility.h"
#include "utility/RollHelper.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

// Saved games hold states of this sequence.
TEST(LCG, KeepsItsSequence) {
    LCG generator(1);
    // Each state is the last one times 1103515245 plus 12345, modulo 2 to the 32nd; from 1 this
    // gives 1103527590. The constructor's seed stays readable beside it.
    for (const std::uint32_t state : {1103527590u, 2524885223u, 662824084u, 3295386429u, 4182499122u})
        EXPECT_EQ(generator.NextUInt(), state);
    EXPECT_EQ(generator.Seed, 1u);

    std::uint32_t saved = 1103527590;
    LCG resumed(saved, &saved);
    // NextInt reduces the state to the int range: 2524885223 - 2147483647 = 377401576. The full
    // state is what gets saved.
    EXPECT_EQ(resumed.NextInt(), 377401576);
    EXPECT_EQ(saved, 2524885223u) << "each draw is kept where it is saved";

    EXPECT_EQ(LCG(0).NextUInt(), 12345u);
    EXPECT_EQ(LCG(230538014).NextUInt(), 0u) << "the largest number counts as 0";
    EXPECT_EQ(LCG(1).NextFloat(), 0.25693503f);
    // A limit takes the remainder: 1103527590 % 1000 = 590.
    EXPECT_EQ(LCG(1).NextUInt(1000), 590u);
    EXPECT_EQ(LCG(1).NextUInt(0), 1103527590u) << "0 sets no limit";
}

TEST(LCG, RoundsInSinglePrecision) {
    // Floats of this size lie 256 apart. 4294967168 is halfway between two of them and rounds up
    // to 2 to the 32nd, so the quotient is exactly 1; the state below it rounds down. Callers must
    // therefore expect 1 from NextFloat.
    EXPECT_EQ(LCG(2676093955).NextFloat(), 1) << "the state becomes 4294967168";
    EXPECT_EQ(LCG(2965899422).NextFloat(), 0x1.fffffep-1f) << "and here one less";
    EXPECT_LT(LCG(520343481).NextDouble(), 1) << "the highest state";
    // One rounding at the end, as in double precision, gives 77.148697.
    EXPECT_EQ(LCG(3).NextFloat(0.3f, 100), 77.1487045f);
}

// A generator that gives one number.
struct Fixed : IRandomGenerator {
    explicit Fixed(float value) : value(value) {}
    std::uint32_t NextUInt() override { return 0; }
    std::uint32_t NextUInt(std::uint32_t) override { return 0; }
    int NextInt() override { return 0; }
    double NextDouble() override { return value; }
    float NextFloat() override { return value; }
    // A value of 1 reaches max itself, the edge case that the roll tests need.
    float NextFloat(float min, float max) override { return (max - min) * value + min; }
    float value;
};

TEST(RollHelper, FindsTheShareThatANumberFallsInto) {
    const float weights[] = {0.2f, 0.3f, 0.5f};
    const RollHelper whole(weights);
    // The shares end at 0.2, 0.5 and 1. A number on a border belongs to the next share, so 0.2
    // gives index 1 and 1.0 lies past them all.
    for (const auto& [number, index] : {std::pair(0.19f, 0), {0.2f, 1}, {0.999f, 2}, {1.0f, -1}})
        EXPECT_EQ(whole.FetchIndex(number), index) << number;

    const float parts[] = {0, 2, 2, 0};
    RollHelper roller(parts);
    Fixed last(1);
    EXPECT_EQ(roller.RollAnyIndex(last), 2) << "the very end counts for the last that has a weight";
    Fixed half(0.5f);
    // Half of the total 4 is 2, the border between the two weighted shares, and so falls into the
    // second.
    EXPECT_EQ(roller.RollAnyIndex(half), 2);
    roller.NormalizeProbs();
    EXPECT_EQ(roller.GetTotalProb(), 1);
    EXPECT_EQ(roller.FetchIndex(0.49f), 1);
    EXPECT_EQ(RollHelper(std::span<const float>()).RollAnyIndex(half), -1);
}

// Strips of reels are filled up with stops that have no weight.
TEST(RollHelper, NeverSelectsWhatHasNoWeight) {
    for (int count = 1; count <= 100; ++count) {
        // Adding and dividing many 0.7f leaves rounding errors. The largest float below 1 must
        // still hit the last weighted stop and not one of the two zeros behind it.
        std::vector<float> weights(count, 0.7f);
        weights.insert(weights.end(), {0, 0});
        RollHelper roller(weights);
        roller.NormalizeProbs();
        EXPECT_EQ(roller.FetchIndex(0x1.fffffep-1f), count - 1);
    }
}

TEST(RandomUtility, DrawsFromListsAndWeights) {
    LCG generator(7);
    EXPECT_EQ(RandomUtility::RollInt(generator, 5, 5), 5);
    EXPECT_EQ(generator.LastValue(), 7u) << "nothing to choose, nothing drawn";
    LCG first(1); // gives 1103527590, 377401576 and 662824084; what is left is counted after each
    // 1103527590 % 4 = 2 takes c, 377401576 % 3 = 1 takes b from a, b, d, and 662824084 % 2 = 0
    // takes a.
    EXPECT_EQ(
        RandomUtility::RollList(first, std::vector{'a', 'b', 'c', 'd'}, 3), (std::vector{'c', 'b', 'a'}));
    EXPECT_EQ(first.LastValue(), 662824084u);
    // The end 20 is left out, and asking for 99 of ten numbers gives each of them once.
    std::vector<int> shuffled = RandomUtility::RollIntList(generator, 10, 20, 99);
    EXPECT_FALSE(std::ranges::is_sorted(shuffled));
    std::ranges::sort(shuffled);
    EXPECT_EQ(shuffled, (std::vector{10, 11, 12, 13, 14, 15, 16, 17, 18, 19}));

    const int weights[] = {0, 3, 1}, none[] = {0, 0};
    int counts[3] = {};
    for (int i = 0; i < 4000; ++i)
        ++counts[RandomUtility::RandomIndexByWeight(generator, weights)];
    EXPECT_EQ(counts[0], 0);
    // Weight 3 of 4 makes 3000 of 4000 expected, and 150 is over five standard deviations.
    EXPECT_NEAR(counts[1], 3000, 150);
    EXPECT_EQ(RandomUtility::RandomIndexByWeight(generator, none), -1);

    EXPECT_EQ(RandomUtility::RandomIndexByWeight(generator, none, 50), -1);

    const int allowed[] = {1, 2};
    const float ratios[] = {0.6f, 0.2f, 0.2f}, hopeless[] = {1, 0, 0};
    for (int i = 0; i < 50; ++i)
        EXPECT_NE(RandomUtility::RollSingleIntByRatios(generator, allowed, ratios), 0);
    // The whole ratio lies on index 0, which is not allowed, so drawing again would never succeed;
    // the first allowed index is returned.
    EXPECT_EQ(RandomUtility::RollSingleIntByRatios(generator, allowed, hopeless), 1) << "it ends";
    // Most draws select nothing at all, which is none of the allowed either.
    const float rare[] = {0, 0.0005f};
    // Index 2 has no ratio but stands first, so giving up too early and taking the first allowed
    // would show as 2.
    const int rows[] = {2, 1};
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(RandomUtility::RollSingleIntByRatios(generator, rows, rare), 1);
}

TEST(RandomUtility, SharesAGeneratorThatTestsCanRepeat) {
    RandomUtility::SeedAllOthers(7);
    // This copy has the same seed as the shared generator and must draw once for each call to stay
    // in step.
    LCG same(7);
    EXPECT_EQ(RandomUtility::RandomRangeWithoutRandomGenerator(20, 70), 20 + same.NextInt() % 50);
    EXPECT_EQ(MathUtility::LimitDigits(123, 5), 12300 + same.NextInt() % 100) << "digits that it lacks";
}

TEST(MathUtility, KeepsItsWorkedValues) {
    using namespace MathUtility;
    const struct {
        int value, min, max, expected;
    } rounds[] = {{12, 0, 9, 2}, {-1, 0, 9, 9}, {25, 0, 9, 5}, {-21, 0, 9, 9}, {5, 9, 0, 5}, {7, 3, 3, 3}};
    // Values wrap around a range that includes both ends: 0 to 9 has ten numbers, so -21 + 30 = 9.
    // Swapped bounds work as well.
    for (const auto& [value, min, max, expected] : rounds)
        EXPECT_EQ(Round(value, min, max), expected) << value;

    EXPECT_EQ(Clamp(15, 10, 0), 10);
    EXPECT_EQ(Clamp(-3, 0, 10), 0);
    const int two = 2, alsoTwo = 2;
    // Comparing addresses shows that the second argument is returned when both are equal.
    EXPECT_EQ(&Max(two, alsoTwo), &alsoTwo);
    const int steps[] = {0, 100, 1000};
    // The result is the index of the last step not above the value; values below the first step
    // also give 0.
    for (const auto& [value, step] : {std::pair(-5, 0), {50, 0}, {100, 1}, {999, 1}, {1000, 2}, {5000, 2}})
        EXPECT_EQ(GetLocateIndex(steps, value), step) << value;

    EXPECT_EQ(BitCount(7), 3);
    EXPECT_EQ(BitCount(-1), 32);
    EXPECT_TRUE(CompareWith(1, 1, CompareMethod::Method_Equal));
    EXPECT_TRUE(CompareWith(1, 2));
    EXPECT_TRUE(CompareWith(2, 1, CompareMethod::Method_More));

    EXPECT_EQ(Digits_IfChain(-5), 2);
    // The minus sign counts as a digit: 19 digits and the sign make 20. For the same reason -1234
    // limited to 3 is -12.
    EXPECT_EQ(Digits_IfChain(std::numeric_limits<std::int64_t>::min()), 20);
    EXPECT_EQ(LimitDigits(1234567, 5), 12345);
    EXPECT_EQ(LimitDigits(-1234, 3), -12);
    EXPECT_EQ(CalcParabolaEquation(1, 1, 2, 4)(3), 9);
    EXPECT_EQ(CalcFirstOrderEquation(0, 1, 2, 5)(3), 7);
}

} // namespace
