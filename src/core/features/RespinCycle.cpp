/*
 * Draws ahead when the next win comes and how many reels it lands, so that a game can't win more
 * reels than it lacks.
 */
#include "core/features/RespinCycle.h"

#include "utility/RandomUtility.h"

RespinCycle RespinCycle::Roll(
    IRandomGenerator& generator, int respins, int missingReels, std::span<const int> countWeights) {
    if (missingReels <= 0)
        return {};
    const int times = RandomUtility::RollInt(generator, respins) + 1;
    // Index 0 stands for no reel, hence the + 1: with 2 missing reels and five weights, only the
    // first three count.
    const std::size_t counts = std::min<std::size_t>(missingReels + 1, countWeights.size());
    return {times, RandomUtility::RandomIndexByWeight(generator, countWeights.first(counts))};
}
