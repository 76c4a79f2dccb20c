#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Starts all managers of the game, and moves on those that have frames. Which ones start, and in which order,
// is a list in the source file; a new manager adds its line there.
class GameManager : public SimpleSingleton<GameManager> {
public:
    engine::Step InitCoroutine(); // ends when all have started; a second one has nothing to do
    static void TutorialEnd();    // from now on offers and invitations may come up

private:
    engine::Step Tick();
    void OnPause(bool isAway);
    void OnExit();

    engine::StepHost _steps;
    bool _isInit = false;
};
