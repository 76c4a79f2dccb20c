#pragma once
#include "engine/core/World.h"
#include "framework/Singletons.h"

// A new game for one test: its own world, and managers that remember nothing.
struct TestGame {
    TestGame() {
        Singletons::Reset();
        world.clock.SetUtc(1'800'000'000'000); // 2027-01-15 08:00, a Friday
    }
    ~TestGame() { Singletons::Reset(); }

    // Frames of a sixtieth of a second, or whatever a long time needs.
    void Play(double seconds, double frame = 1 / 60.0) {
        for (const double end = world.clock.Time() + seconds - frame / 2; world.clock.Time() < end;)
            world.Frame(frame);
    }

    engine::World world;
};
