#pragma once
#include "tools/simulate/PlayerTrials.h"

// What a card season gives, by its rules alone: no machine is played.
namespace SeasonTrial {

// So many who come each day, use up all that they have, and buy nothing: the mean of each of them.
engine::Json Play(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed);

} // namespace SeasonTrial
