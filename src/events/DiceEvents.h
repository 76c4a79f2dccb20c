#pragma once

// The paid dice game after big wins.

struct DiceShowEvent {};
struct DiceCloseEvent {};
struct DiceGameStartEvent { // asks for a roll that shows the result
    int Result;             // the sum of all dice
    int DiceCount;
    float DelayTime; // seconds
};
struct DiceGameEndEvent {};     // the dice lie still
struct PayForMoreDicesEvent {}; // the player wants to roll more dice
struct ResetDiceCountEvent {};  // or as many as at first
