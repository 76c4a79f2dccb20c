#pragma once
#include "engine/core/Json.h"

#include <cstdint>

namespace SocialTrial {

// What tournaments and the club bring to so many players of each level from 50 on, with so many spins a day,
// as shares of their bets.
engine::Json Play(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed);

} // namespace SocialTrial
