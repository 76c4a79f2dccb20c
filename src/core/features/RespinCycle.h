#pragma once
#include <span>

class IRandomGenerator;

// In games where each win gives back all respins: which of the next ones wins, and how much.
struct RespinCycle {
    int RewardTimes = 0;     // with so many respins left; 0 for never
    int RewardReelCount = 0; // reels that land something then; may be none

    // With so many reels still to be won in this game. The weights go by the number that lands at once.
    static RespinCycle
    Roll(IRandomGenerator& generator, int respins, int missingReels, std::span<const int> countWeights);
};
