#pragma once
#include "engine/core/Event.h"
#include "framework/Singleton.h"

struct SpinPressedEvent;

// Starts all managers of the game, and moves on those that have frames. Which ones start, and in which order,
// is a list in the source file; a new manager adds its line there.
class GameManager : public Singleton<GameManager> {
    COMPONENT(GameManager, Singleton<GameManager>)
public:
    void OnCreate() override;
    void OnFrame() override;

    engine::Step InitCoroutine(); // ends when all have started; a second one has nothing to do

    engine::Event<float> TickDelegate; // in each frame, after the managers: seconds of play

    static void TutorialEnd(); // from now on offers and invitations may come up
    // Notes the version. The first run of another one is an update, for which players get a mail.
    static void VersionProcessing();

private:
    void OnPause(bool isAway);
    void OnSpinPressed(const SpinPressedEvent&) { TutorialEnd(); }
    void OnExit();

    bool _isInit = false;
};
