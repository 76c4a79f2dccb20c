#pragma once
#include <cstdint>

// Ends are seconds since 1970.

// Doubles the next special win of the day on which it was bought.
struct DoubleSpecialWinBuffState {
    int DayOfWeek = 0;  // 0: Sunday
    bool Valid = false; // not used yet
    std::uint64_t EndTime = 0;
};

// Pays a part of what is won once more.
struct WinningBoostBuff {
    float returnRatio = 0;
    std::uint64_t endTimeStamp = 0;
    std::uint64_t rewardCredits = 0; // earned so far

    bool IsValid() const { return endTimeStamp != 0 && returnRatio > 0; } // also after its end
};
