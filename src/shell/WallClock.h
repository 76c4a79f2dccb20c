#pragma once
#include <cstdint>
#include <optional>
#include <string>

// Moves the device's date and time, and those of the development server with it, so that a script can play
// tomorrow. What the two differed by before stays.
class WallClock {
public:
    explicit WallClock(std::string serverUrl) : _serverUrl(std::move(serverUrl)) {}

    void Follow(); // makes it the computer's time, as far ahead as it was moved
    void Move(double seconds);

    // Moves the server by as much as the game is ahead of the computer by now, which a fast run always is.
    // Throws std::runtime_error if the server refuses.
    void TellServer();

private:
    std::int64_t _moved = 0; // milliseconds
    std::string _serverUrl;
    std::optional<double> _serverBefore; // seconds that the server was ahead to begin with
};
