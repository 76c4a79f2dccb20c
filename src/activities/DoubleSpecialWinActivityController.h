#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>

// Pays the next big win a second time, for players who have bought that for today.
class DoubleSpecialWinActivityController : public SimpleSingleton<DoubleSpecialWinActivityController> {
public:
    void TryUseBuff(std::uint64_t win); // that its banner counts

    bool CanShowEffect = false; // a win was paid twice; whoever shows that clears it
};
