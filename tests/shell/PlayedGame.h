#pragma once
#include "engine/core/Json.h"

#include <sys/types.h>

#include <string>
#include <vector>

// The program, played by somebody who looks at what has become of the last touch before the next one. In
// between it stands still. What it says of errors is in the file that is named here.
class PlayedGame {
public:
    PlayedGame(const std::vector<std::string>& options, std::string errors);
    ~PlayedGame(); // kills it if it still runs
    PlayedGame(const PlayedGame&) = delete;
    PlayedGame& operator=(const PlayedGame&) = delete;

    // The state after these lines of a script. Throws std::runtime_error if one of them fails.
    engine::Json Do(const std::string& commands);
    void Close(); // its window
    void Kill();

private:
    [[noreturn]] void Fail(const std::string& commands);

    const std::string _errors;
    int _talk = -1; // its standard input and output
    std::string _heard;
    pid_t _process = 0; // 0: it is over
};
