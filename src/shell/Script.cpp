#include "shell/Script.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/TouchTarget.h"
#include "framework/TesterMode.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "shell/WallClock.h"
#include "shell/tester/NeedTestFunction.h"
#include "shell/tester/OpenView.h"
#include "ui/scenes/ScenesController.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <iterator>
#include <sstream>
#include <stdexcept>

using namespace engine;

namespace {

constexpr int kFinger = 1000; // none that a person could have
constexpr double kTapSeconds = 0.1;
constexpr double kLookSeconds = 1;    // between two looks at what is pressed whenever it can be
constexpr double kRestSeconds = 0.25; // at the end of a drag, so that nothing glides on

// Sums of frame times are not exact.
constexpr double kTolerance = 1e-6;

double ReadNumber(const std::string& word) {
    std::size_t end = 0;
    try {
        const double number = std::stod(word, &end);
        if (end == word.size() && std::isfinite(number))
            return number;
    } catch (const std::exception&) {
    }
    throw std::runtime_error("not a number: " + word);
}

void RequireTester() {
    if (!TesterMode::Instance().isOn)
        throw std::runtime_error("only a game started with --tester does that");
}

// As scripts call the node: with as much of its path as they need, or with its number. Empty if a player
// can't press it.
std::string NameToPress(const Node& node) {
    const auto leadsHere = [&node](const std::string& name) {
        return FindPressSpot(name, PressKind::Tap).node == &node;
    };
    std::string path;
    for (const Node* top = &node; top; top = top->Parent()) {
        path = top->Name() + (path.empty() ? "" : "/") + path;
        try {
            if (leadsHere(path))
                return path;
        } catch (const std::runtime_error&) { // others have that name, too
        }
    }
    try {
        for (int number = 1;; ++number) {
            const std::string name = node.Name() + "[" + std::to_string(number) + "]";
            if (leadsHere(name))
                return name;
        }
    } catch (const std::runtime_error&) { // there are no more
        return "";
    }
}

void PrintNames(const Node& node) {
    if (!node.IsActive())
        return;
    const std::string name = node.Get<TouchTarget>() ? NameToPress(node) : "";
    if (!name.empty())
        std::puts(name.c_str());
    for (const Node* child : node.Children())
        PrintNames(*child);
}

bool IsWord(std::string_view argument) {
    return argument == "COMMAND" || argument == "KEY";
}

bool IsOptional(std::string_view argument) {
    return argument.starts_with('[');
}

} // namespace

// COMMAND and KEY are words, SECONDS, X and Y are numbers, and any other argument may have several words.
struct Script::Command {
    std::string_view name, arguments;
    bool (Script::*run)();
};

const Script::Command Script::kCommands[] = {
    {"back", "", &Script::Back},
    {"clock", "SECONDS", &Script::Clock},
    {"console", "COMMAND [ARGUMENT]", &Script::Console},
    {"drag", "NAME X Y SECONDS", &Script::Drag},
    {"enter", "", &Script::Enter},
    {"hold", "NAME SECONDS", &Script::Hold},
    {"link", "URL", &Script::Link},
    {"names", "", &Script::Names},
    {"open", "PATH", &Script::Open},
    {"pause", "", &Script::Pause},
    {"press", "NAME", &Script::Press},
    {"quit", "", &Script::Quit},
    {"resume", "", &Script::Resume},
    {"shot", "FILE", &Script::Shot},
    {"state", "", &Script::State},
    {"type", "TEXT", &Script::Type},
    {"until", "KEY VALUE SECONDS", &Script::Until},
    {"wait", "SECONDS", &Script::Wait},
    {"whenever", "NAME", &Script::Whenever},
};

Script::Script(const std::string& file, Lines lines, WallClock& wallClock)
    : _name(file == "-" ? "standard input" : file), _lines(lines), _wallClock(wallClock) {
    if (file != "-")
        _file = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (_file < 0)
        throw std::runtime_error(file + " cannot be read");
}

Script::~Script() {
    if (_file > 0)
        close(_file);
}

void Script::Update(double seconds) {
    _elapsed += seconds;
    try {
        while (!_isOver && (_command || ReadCommand())) {
            const bool isDone = (this->*_command->run)();
            _isFirstCall = false;
            if (!isDone)
                return;
            _command = nullptr;
        }
    } catch (const std::runtime_error& error) {
        _error = _name + ":" + std::to_string(_lineNumber) + ": " + error.what();
        Quit();
    }
}

bool Script::ReadLine(std::string& line) {
    std::size_t end = _unread.find('\n');
    while (end == _unread.npos && !_isFileAtEnd) {
        pollfd request{_file, POLLIN, 0};
        if (_lines == Lines::LookFor && poll(&request, 1, 0) <= 0)
            return false;
        char buffer[4096];
        const ssize_t count = read(_file, buffer, sizeof(buffer));
        if (count < 0)
            throw std::runtime_error("cannot be read");
        _unread.append(buffer, static_cast<std::size_t>(count));
        _isFileAtEnd = count == 0;
        end = _unread.find('\n');
    }
    if (_unread.empty()) {
        _isOver = true;
        return false;
    }
    line = _unread.substr(0, end);
    _unread.erase(0, end == _unread.npos ? end : end + 1);
    ++_lineNumber;
    return true;
}

bool Script::ReadCommand() {
    for (std::string line; ReadLine(line);) {
        std::istringstream stream(line);
        std::vector<std::string> words;
        for (std::string word; stream >> word && !word.starts_with('#');)
            words.push_back(word);
        if (words.empty())
            continue;
        const auto command = std::ranges::find(kCommands, words[0], &Command::name);
        if (command == std::end(kCommands))
            throw std::runtime_error("no such command: " + words[0]);
        words.erase(words.begin());
        ReadArguments(command->arguments, std::move(words));
        _command = command;
        _isFirstCall = true;
        _elapsed = _nextLook = 0;
        return true;
    }
    return false;
}

void Script::ReadArguments(std::string_view usage, std::vector<std::string> words) {
    std::istringstream stream{std::string(usage)};
    std::vector<std::string> names(std::istream_iterator<std::string>(stream), {});
    const auto complain = [&] {
        throw std::runtime_error("expected here: " + (usage.empty() ? "nothing more" : std::string(usage)));
    };
    if (std::ssize(words) < std::ranges::count_if(names, std::not_fn(IsOptional)))
        complain();
    _key = _text = "";
    _numbers.clear();
    for (; !names.empty() && (names.back() == "SECONDS" || names.back().size() == 1); names.pop_back()) {
        _numbers.insert(_numbers.begin(), ReadNumber(words.back()));
        words.pop_back();
    }
    if (!names.empty() && IsWord(names.front())) {
        _key = words.front();
        words.erase(words.begin());
    } else if (names.empty() && !words.empty()) {
        complain();
    }
    for (const std::string& word : words)
        _text += (_text.empty() ? "" : " ") + word;
}

// --- messages to the input

// The input hands it out in the frame that follows; then it is done.
bool Script::Tell(const std::function<void(Input&)>& message) {
    if (_isFirstCall)
        message(World::Current().input);
    return !_isFirstCall;
}

bool Script::Back() {
    return Tell(&Input::Back);
}

bool Script::Enter() {
    return Tell([](Input& input) { input.Press(EditKey::Enter); });
}

bool Script::Pause() {
    return Tell(&Input::Pause);
}

bool Script::Resume() {
    return Tell(&Input::Resume);
}

bool Script::Type() {
    return Tell([this](Input& input) {
        if (!input.WantsText())
            throw std::runtime_error("nothing takes text now");
        input.Type(_text);
    });
}

// --- touches

bool Script::Press() {
    return Touch(kTapSeconds, {});
}

bool Script::Hold() {
    return Touch(_numbers[0], {});
}

bool Script::Drag() {
    return Touch(_numbers[2], {static_cast<float>(_numbers[0]), static_cast<float>(_numbers[1])});
}

bool Script::Touch(double seconds, Vec2 way) {
    Input& input = World::Current().input;
    const bool isDrag = way != Vec2();
    if (_isFirstCall) {
        _pressed = FindPressSpot(_text, isDrag ? PressKind::Drag : PressKind::Tap);
        _finger = _pressed.node->ToWorld().Apply(_pressed.place);
        input.Press(_finger, kFinger);
        _isDown = true;
        return false;
    }
    if (!_isDown)
        return true;
    if (!isDrag && _pressed.node) // it may move, as in a window that still opens
        _finger = _pressed.node->ToWorld().Apply(_pressed.place);
    const double share = seconds > 0 ? std::min(_elapsed / seconds, 1.0) : 1;
    const Vec2 spot = _finger + way * static_cast<float>(share);
    if (isDrag)
        input.Move(spot, kFinger);
    if (_elapsed < seconds + (isDrag ? kRestSeconds : 0) - kTolerance)
        return false;
    input.Release(spot, kFinger);
    _isDown = false;
    return false;
}

// --- the others

bool Script::Clock() {
    _wallClock.Move(_numbers[0]);
    return true;
}

bool Script::Link() {
    AnalysisDeepLink::Instance().DeepLink(_text);
    return true;
}

bool Script::Console() {
    RequireTester();
    if (!NeedTestFunction::Run(_key, _text))
        throw std::runtime_error("the console has no command " + _key);
    return true;
}

// A window that opened before the next scene is there would go with the old one.
bool Script::Open() {
    RequireTester();
    const ScenesController& scenes = ScenesController::Instance();
    if (scenes.IsAsyncLoading() || !(scenes.IsInMainMapScene() || scenes.IsInGameScene()))
        return false;
    OpenView(_text);
    return true;
}

bool Script::Quit() {
    World::Current().application.Quit();
    _isOver = true;
    return true;
}

bool Script::Shot() {
    SavePicture(_text, World::Current().screen.Capture());
    return true;
}

bool Script::Names() {
    for (const Node* root : World::Current().Roots())
        PrintNames(*root);
    std::fflush(stdout);
    return true;
}

bool Script::State() {
    std::puts(World::Current().status.ToJson().c_str());
    std::fflush(stdout); // whoever plays through a pipe reads it before the next command
    return true;
}

bool Script::Until() {
    const Status& status = World::Current().status;
    if (status.Is(_key, _text))
        return true;
    if (_elapsed > _numbers[0] - kTolerance)
        throw std::runtime_error(_key + " is not " + _text + " in time: " + status.ToJson());
    PressWhatCanBe();
    return false;
}

// One at a time: what a touch opens or closes decides what the next one can reach.
void Script::PressWhatCanBe() {
    if (_elapsed < _nextLook)
        return;
    _nextLook = _elapsed + kLookSeconds;
    for (auto name = _whenever.begin(); name != _whenever.end(); ++name) {
        try {
            const PressSpot spot = FindPressSpot(*name, PressKind::Tap);
            const Vec2 finger = spot.node->ToWorld().Apply(spot.place);
            World::Current().input.Press(finger, kFinger);
            World::Current().input.Release(finger, kFinger);
        } catch (const std::runtime_error&) { // not now
            continue;
        }
        std::rotate(name, name + 1, _whenever.end()); // the others come first the next time
        return;
    }
}

bool Script::Wait() {
    return _elapsed > _numbers[0] - kTolerance;
}

bool Script::Whenever() {
    _whenever.push_back(_text);
    return true;
}
