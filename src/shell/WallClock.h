#pragma once
#include <cstdint>
#include <optional>
#include <string>

// Moves the device's date and time, and those of the development server with it, so that a script can play
// tomorrow. What the two differed by before stays.
class WallClock {
public:
    explicit WallClock(std::string serverUrl);

    // Makes it the computer's time, as far ahead as it was moved. The milliseconds by which somebody has set
    // the computer's clock forward since the last call.
    std::int64_t Follow();
    void Move(double seconds);

    // Moves the server by as much as the game is ahead of the computer by now, which a fast run always is.
    // Throws std::runtime_error if the server refuses.
    void TellServer();

private:
    std::int64_t _moved = 0; // milliseconds
    std::int64_t _boot;      // when the computer was started, by its clock: milliseconds since 1970
    std::string _serverUrl;
    std::optional<double> _serverBefore; // seconds that the server was ahead to begin with
};
