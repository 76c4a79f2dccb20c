#pragma once
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "framework/Singletons.h"
#include "framework/TovrelEventManager.h"
#include "shell/PressSpot.h"
#include "utility/RandomUtility.h"

#include <unistd.h>

#include <filesystem>

// A new game for one test: its own world, managers that remember nothing, and a player without files.
struct TestGame {
    TestGame() {
        Singletons::Reset();
        RandomUtility::SeedAllOthers(0);
        world.clock.SetUtc(1'800'000'000'000); // 2027-01-15 08:00, a Friday
        std::filesystem::remove_all(dataFolder);
        world.application.dataFolder = dataFolder;
    }
    ~TestGame() {
        Singletons::Reset();
        std::filesystem::remove_all(dataFolder);
    }

    // Frames of a sixtieth of a second, or whatever a long time needs.
    void Play(double seconds, double frame = 1 / 60.0) {
        for (const double end = world.clock.Time() + seconds - frame / 2; world.clock.Time() < end;)
            world.Frame(frame);
    }
    void Touch(engine::Vec2 spot) {
        world.input.Press(spot);
        Play(0.05);
        world.input.Release(spot);
        Play(0.05);
    }
    void Tap(const std::string& control) { // named as in scripts
        const PressSpot spot = FindPressSpot(control, PressKind::Tap);
        Touch(spot.node->ToWorld().Apply(spot.place));
    }

    const std::filesystem::path dataFolder =
        std::filesystem::temp_directory_path() / ("zelvora-" + std::to_string(getpid()));
    engine::World world;
};

// In place of what is there. Downloads may be links.
inline void CopyFolder(const std::filesystem::path& from, const std::filesystem::path& to) {
    using enum std::filesystem::copy_options;
    std::filesystem::remove_all(to);
    std::filesystem::copy(from, to, recursive | copy_symlinks);
}

// All events of a kind that were raised since it was made.
template <class Event>
struct Heard : engine::Object {
    Heard() { TovrelEventManager::instance().AddListener(this, &Heard::Add); }
    void Add(const Event& event) { events.push_back(event); }

    std::vector<Event> events;
};
