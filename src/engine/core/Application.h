#pragma once
#include "engine/core/Event.h"

#include <string>

namespace engine {

// The program around the game: what it tells the game, and what the game may ask of it.
class Application {
public:
    void Quit() { _isQuitting = true; } // after this frame
    bool IsQuitting() const { return _isQuitting; }
    Event<> onQuit; // once, after the last frame: what is to be kept is saved now
    Event<const std::string&> onOpenPage; // raised with an address, to show it in the player's browser

    std::string contentFolder; // what comes with the program
    std::string dataFolder;    // what this player keeps on this device
    std::string serverUrl;     // ends with a slash; empty if there is none
    bool isOnline = false;     // whether the device has a network that leads there
    int frameRate = 60;        // frames a second at most

private:
    bool _isQuitting = false;
};

} // namespace engine
