#pragma once
#include "framework/SimpleSingleton.h"

class GameData;

// Pays the next big win a second time, for players who have bought that for today.
class DoubleSpecialWinActivityController : public SimpleSingleton<DoubleSpecialWinActivityController> {
public:
    void TryUseBuff(const GameData& data);

    bool CanShowEffect = false; // a win was paid twice; whoever shows that clears it
};
