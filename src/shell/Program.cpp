#include "shell/Program.h"

#include "assets/AssetManager.h"
#include "assets/LiveUpdateManager.h"
#include "config/ConfigManager.h"
#include "engine/core/Log.h"
#include "engine/net/Network.h"
#include "engine/view/Font.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/RoutineUtil.h"
#include "framework/TesterMode.h"
#include "framework/TimeService.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "sdk/analytics/ServiceConnection.h"
#include "userdata/UserDataHelper.h"
#include "utility/DeviceUtility.h"

#include <SDL.h>

#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <thread>

using namespace engine;

namespace {

constexpr const char* kTitle = "Zelvora Slots";
constexpr const char* kFirstScene = "Splash";

// After a hitch the game goes on from where it was.
constexpr double kLongestFrame = 0.1;

// In milliseconds. Whoever sets the computer's clock changes it by more.
constexpr std::int64_t kCorrection = 60'000;

using Timer = std::chrono::steady_clock;
using Duration = std::chrono::duration<double>;

constexpr Duration kGlance(0.0002);  // between two looks at what servers have sent
constexpr Duration kLastMoment(0.5); // for a server that is slow to take what is left

void SleepUntil(Timer::time_point start, double seconds) {
    std::this_thread::sleep_until(start + std::chrono::duration_cast<Timer::duration>(Duration(seconds)));
}

bool IsOver(Timer::time_point start, double seconds) {
    return Duration(Timer::now() - start).count() >= seconds;
}

// Drawing has waited for the display once; this lets further pictures of the display pass if the game wants
// fewer frames than it shows. Half a picture is left for the next frame to be made in.
double PaceOf(int frameRate) {
    SDL_DisplayMode mode;
    const bool isKnown = SDL_GetDesktopDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0;
    const double pictures = isKnown ? mode.refresh_rate : 60; // a second
    return (std::max(1.0, std::round(pictures / frameRate)) - 0.5) / pictures;
}

} // namespace

Program::Program(const Options& options) : _options(options), _wallClock(options.serverUrl) {
    _world.application.dataFolder = options.dataFolder;
    _world.application.serverUrl = options.serverUrl;
    _world.preferences.Open(options.dataFolder + "/preferences.json");
    if (!options.device.empty())
        DeviceUtility::SetDeviceId(options.device);
    const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path(); // of this program
    _world.application.contentFolder = folder / "content";
    TesterMode::Instance().isOn = LogUtility::isOn = options.isForTesters;
    LiveUpdateManager::Instance().Init();
    if (!AssetManager::Instance().OpenSources())
        throw std::runtime_error("the game cannot start without its content");
    ConfigManager::Init();
    AnalysisDeepLink::Instance().DeepLink(options.link);
    _world.screen.SetSize(options.size);
    _world.input.onPause.Add(this, &Program::OnPause);
    _world.application.onOpenPage.Add(this, [this](const std::string& url) { _page = url; });
    _world.status.Add(this, "page", [this] { return _page; });
    _wallClock.Follow();
    if (!options.script.empty()) {
        // A fast game may stand still.
        const auto lines = options.isFast ? Script::Lines::WaitFor : Script::Lines::LookFor;
        _script.emplace(options.script, lines, _wallClock);
    }
    RoutineUtil::Init();
    TimeService::Instance().Init();
    NetworkTimeHelper::Instance(); // asks the server for its time from the first frame on
    if (options.notice)
        LocalNotificationService::Instance().Tap(*options.notice);
    _world.scenes.Open(kFirstScene);
}

int Program::Run() {
    if (_options.isHeadless)
        PlayHeadless();
    else
        PlayInWindow();
    _world.application.onQuit.Raise();
    SendRest();
    if (!_script || (_script->IsOver() && _script->Error().empty()))
        return 0;
    const std::string& error = _script->Error();
    std::fprintf(stderr, "%s\n", error.empty() ? "the game has ended before its script" : error.c_str());
    return 1;
}

// Frames, which move requests on, are over by now.
void Program::SendRest() {
    const Timer::time_point start = Timer::now();
    bool isSaved = UserDataHelper::Instance().SendRest();
    while (!(ServiceConnection::Instance().SendRest() && isSaved) && Timer::now() - start < kLastMoment) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        isSaved = isSaved || UserDataHelper::Instance().SendRest();
    }
}

void Program::PlayInWindow() {
    _world.screen.Open(kTitle);
    _world.application.onOpenPage.Add(this, [](const std::string& url) {
        if (SDL_OpenURL(url.c_str()) < 0)
            LogWarning("no browser opens ", url, ": ", SDL_GetError());
    });
    _world.audio.OpenDevice();
    Font::LoadSubstitutes();
    Timer::time_point start = Timer::now();
    while (!_world.application.IsQuitting() && _world.screen.ReadInput()) {
        const Timer::time_point last = std::exchange(start, Timer::now());
        const double passed = Duration(start - last).count();
        Step(std::min(passed, kLongestFrame), passed);
        if (const std::int64_t set = _wallClock.Follow(); std::abs(set) > kCorrection)
            NetworkTimeHelper::Instance().OnClockSet(set);
        _world.screen.Draw(); // also while the player is away: the window may still be seen
        if (_isAway) {
            ShowReminders();
            // Until something happens.
            const bool mustGoOn = _world.web.IsBusy() || (_script && !_script->IsOver());
            SDL_WaitEventTimeout(nullptr, mustGoOn ? 16 : 1000);
        } else {
            SleepUntil(start, PaceOf(_world.application.frameRate));
        }
    }
}

void Program::OnPause(bool isAway) {
    _isAway = isAway;
    if (!isAway)
        _world.screen.SetTitle(kTitle);
}

void Program::ShowReminders() {
    if (const auto title = LocalNotificationService::Instance().ShowDue()) {
        _world.screen.SetTitle(*title);
        _world.screen.Flash();
    }
}

void Program::PlayHeadless() {
    while (!_world.application.IsQuitting()) {
        const Timer::time_point start = Timer::now();
        const bool wasBusy = _world.web.IsBusy();
        Step(_options.frameSeconds, _options.frameSeconds);
        if (_script->IsOver())
            _world.application.Quit();
        if (_options.isFast && _world.web.IsBusy() && !wasBusy)
            AgreeOnTime();
        // Servers answer in real time, though mostly long before the frame would be over.
        while (_options.isFast && _world.web.IsBusy() && !IsOver(start, _options.frameSeconds)) {
            std::this_thread::sleep_for(kGlance);
            _world.web.Update();
        }
        if (!_options.isFast)
            SleepUntil(start, _options.frameSeconds);
    }
}

// Before the first request leaves.
void Program::AgreeOnTime() {
    try {
        _wallClock.TellServer();
    } catch (const std::runtime_error& error) { // the game lives without a server
        LogWarning(error.what());
    }
}

void Program::Step(double seconds, double realSeconds) {
    if (_world.clock.Frame() % 60 == 0) // about once a second: the system lists its interfaces for it
        _world.application.isOnline = HasNetworkFor(_options.serverUrl);
    if (_isAway)
        _world.Rest(realSeconds);
    else
        _world.Frame(seconds, realSeconds);
    if (_script)
        _script->Update(seconds);
}
