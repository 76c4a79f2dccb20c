#pragma once
#include <cstdint>

// The paid dice game after big wins.

struct DiceShowEvent {}; // the player is offered dice
struct DiceCloseEvent {};
struct DiceGameStartEvent { // he has paid for a roll
    int Result;             // the sum of all dice
    int DiceCount;
    std::uint64_t Credits; // that it has brought him
};
