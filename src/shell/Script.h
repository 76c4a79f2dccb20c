#pragma once
#include "shell/PressSpot.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class WallClock;
namespace engine {
class Input;
}

// Plays the game as a list of commands says, one a line; docs/playing.md describes them. It does only what a
// player could do, and what testers may, and ends the game at the first command that fails.
class Script {
public:
    // Lines that are still to be typed are waited for, with the game standing still, or looked for in
    // every frame.
    enum class Lines { WaitFor, LookFor };

    Script(const std::string& file, Lines lines, WallClock& wallClock); // throws std::runtime_error
    ~Script();
    Script(const Script&) = delete;
    Script& operator=(const Script&) = delete;

    void Update(double seconds); // after each frame, with its length; while the player is away too
    bool IsOver() const { return _isOver; }
    const std::string& Error() const { return _error; } // with its line; empty unless a command has failed

private:
    struct Command;
    static const Command kCommands[];

    bool ReadLine(std::string& line);
    bool ReadCommand();
    void ReadArguments(std::string_view usage, std::vector<std::string> words);

    // Each is called once a frame until it returns true.
    bool Back();
    bool Clock();
    bool Console();
    bool Drag();
    bool Enter();
    bool Hold();
    bool Link();
    bool Names();
    bool Open();
    bool Pause();
    bool Press();
    bool Quit();
    bool Resume();
    bool Shot();
    bool State();
    bool Type();
    bool Until();
    bool Wait();
    bool Whenever();
    void PressWhatCanBe();
    bool Tell(const std::function<void(engine::Input&)>& message);
    bool Touch(double seconds, engine::Vec2 way);

    std::string _name;
    int _file = 0;
    Lines _lines;
    std::string _unread; // what has come of the next lines
    bool _isFileAtEnd = false;
    int _lineNumber = 0;
    WallClock& _wallClock;
    bool _isOver = false;
    std::string _error;

    const Command* _command = nullptr; // under way
    std::string _key, _text;           // its arguments
    std::vector<double> _numbers;
    bool _isFirstCall = true;
    double _elapsed = 0;                // seconds since its first call
    std::vector<std::string> _whenever; // what is pressed by the way
    double _nextLook = 0;               // for it, in seconds since the first call
    PressSpot _pressed;
    engine::Vec2 _finger; // on the screen; during a drag, where it went down
    bool _isDown = false;
};
