#pragma once
#include "tools/simulate/PlayerTrials.h"

// Players who come each day, do their missions and fetch what is free.
namespace RegularTrials {

constexpr int kDaysOfSeason = 26; // of missions

// So many of each level, for a week. What missions and the season bring them, as shares of the bets.
engine::Json PlayWeeks(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed);

// The missions of a week, for players who stay at that level and come three times a day: which are done, and
// after how many rounds. Each few players have all weekly missions between them.
engine::Json PlayMissions(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed);

// New ones for half a year, without ads, cards, club and events: their levels and credits after some days.
engine::Json PlayMonths(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed);

} // namespace RegularTrials
