#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Starts all managers of the game. Which ones, and in which order, is a list in the source file; a new
// manager adds its line there.
class GameManager : public SimpleSingleton<GameManager> {
public:
    engine::Step InitCoroutine(); // ends when all have started; a second one has nothing to do

private:
    bool _isInit = false;
};
