#pragma once
#include "engine/core/World.h"
#include "framework/SimpleSingleton.h"

// Tells when the player leaves the game for something else, and when he is back.
class GameCycleListener : public SimpleSingleton<GameCycleListener> {
public:
    GameCycleListener() {
        engine::World::Current().input.onPause.Add(this, &GameCycleListener::OnApplicationPause);
    }

    engine::Event<bool> Event_GamePause; // true when he leaves

private:
    void OnApplicationPause(bool isAway) { Event_GamePause.Raise(isAway); }
};
