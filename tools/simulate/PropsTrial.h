#pragma once
#include "tools/simulate/PlayerTrials.h"

// What the two games of a week give, by their rules alone: no machine is played.
namespace PropsTrial {

// A run of so many players who buy nothing: the mean of each of them.
engine::Json PlayBingo(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed);

// And the rolls that each board takes if nothing is planned.
engine::Json PlaySnakes(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed);

} // namespace PropsTrial
