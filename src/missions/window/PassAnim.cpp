/*
 * Hands out idle delays from a table that is rolled when a seed is first asked for and then kept,
 * so that an index and seed give the same delay again.
 */
#include "missions/window/PassAnim.h"

#include "utility/RandomUtility.h"

namespace {

constexpr int kSteps = 5;

} // namespace

double PassAnim::Random(int index, int seed) {
    const auto [delays, isNew] = _delays.try_emplace(seed);
    if (isNew)
        delays->second = Generate();
    return delays->second[static_cast<std::size_t>(index) % delays->second.size()] / 10.0;
}

PassAnim::Delays PassAnim::Generate() {
    IRandomGenerator& generator = RandomUtility::SharedGenerator();
    Delays delays{};
    for (std::size_t i = 1; i < delays.size(); ++i) {
        delays[i] = RandomUtility::RollInt(generator, kSteps);
        // Adding 4 or 1 modulo 5 lands on another step without a second roll: a repeated 3 becomes
        // 2 or 4.
        if (delays[i] == delays[i - 1])
            delays[i] = (delays[i] + (RandomUtility::RollBinary(generator) == 0 ? kSteps - 1 : 1)) % kSteps;
    }
    return delays;
}
