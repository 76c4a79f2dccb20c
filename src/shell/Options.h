#pragma once
#include "engine/core/Geometry.h"

#include <optional>
#include <span>
#include <string>

// What the command line says.
struct Options {
    bool isHeadless = false, isFast = false;
    double frameSeconds = 1 / 60.0; // of a headless game
    std::string dataFolder;
    std::optional<int> notice; // the reminder whose tap has started the game
    std::string device;        // empty for the one that the data knows
    std::string script;        // a file, "-" for standard input, empty for none
    std::string serverUrl;
    std::string link; // that the player has tapped on to start the game; empty for none
    engine::Vec2 size{1920, 1080};
    bool isForTesters = false;
    bool wantsHelp = false;
};

Options ReadOptions(std::span<char* const> arguments); // throws std::runtime_error

extern const char* const kHelp;
