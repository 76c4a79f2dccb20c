#pragma once
#include "engine/core/Json.h"

#include <cstdint>

// What the older album gives, by its rules alone: no machine is played.
namespace AlbumTrial {

// So many players for each bet, and as many who begin at level 1 and always make the third highest bet that
// they may. The days after which half of them have a first group and the whole album, and the share of their
// bets that comes back within half a year; also if they reveal their cards only then.
engine::Json Play(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed);

} // namespace AlbumTrial
