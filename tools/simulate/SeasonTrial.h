#pragma once
#include "engine/core/Json.h"

#include <cstdint>

// What a card season gives, by its rules alone: no machine is played.
namespace SeasonTrial {

enum class Bets { Usual, Highest }; // the third highest that a level opens, or the highest

struct Player {
    std::int64_t spinsOfDay = 0;
    int level = 0; // at its begin; he goes on with his spins
    Bets bets = Bets::Usual;
    std::uint64_t bet = 0; // always this one, if it isn't 0
};

// So many who come each day, use up all that they have, and buy nothing: the mean of each of them.
engine::Json Play(const Player& player, std::uint32_t players, std::uint32_t seed);

} // namespace SeasonTrial
