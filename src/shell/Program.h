#pragma once
#include "engine/core/World.h"
#include "framework/Singletons.h"
#include "shell/Options.h"
#include "shell/Script.h"
#include "shell/WallClock.h"

#include <optional>

// The game as a program: its content, the player's data, and the loop that gives the world its frames, in a
// window or without one.
class Program : public engine::Object {
public:
    explicit Program(const Options& options); // throws std::runtime_error
    ~Program() override {
        _world.ClearScene(); // which still needs its managers, or would load the player's data anew
        Singletons::Reset();
    }
    int Run(); // until the game quits; the exit status

private:
    void PlayInWindow();
    void PlayHeadless();
    void SendRest(); // the last reports, and the player's data
    void AgreeOnTime();
    void Step(double seconds, double realSeconds);
    void OnPause(bool isAway);
    void ShowReminders();

    const Options _options;
    engine::World _world;
    WallClock _wallClock;
    std::optional<Script> _script;
    std::string _page;    // the one opened last
    bool _isAway = false; // the player; the game stands still meanwhile
};
