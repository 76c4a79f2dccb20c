#include "assets/AssetManager.h"
#include "events/CreditsEvents.h"
#include "events/SceneEvents.h"
#include "framework/LogUtility.h"
#include "machine/MachineController.h"
#include "sdk/PaymentProvider.h"
#include "server/DevelopmentServer.h"
#include "shell/PressSpot.h"
#include "shell/scenes/ScenesController.h"
#include "store/rules/StoreManager.h"
#include "tests/LongRun.h"
#include "tests/TestGame.h"
#include "tests/machine/BonusHands.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <nlohmann/json.hpp>

#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr const char* kPackage = "3"; // of credits, for whoever buys some
constexpr std::int64_t kDay = 24 * 3600;

struct Player {
    const char* name;
    int firstPayment, everyDays; // days, counted from 0; -1 for never, 0 for not again
    bool Pays(int day) const {
        return day == firstPayment ||
            (everyDays > 0 && day > firstPayment && (day - firstPayment) % everyDays == 0);
    }
};
constexpr Player kPlayers[] = {{"never pays", -1, 0}, {"paid once", 1, 0}, {"pays weekly", 1, 7}};

// What opens by itself, and after how many midnights it may come again.
struct Pause {
    const char* window;
    int days;
};
constexpr Pause kPauses[] = {{"DailyBonus", 1}, {"NotificationTipView", 3}};

// What has opened, and what the player had just done.
struct Opening {
    std::int64_t day;
    std::string window, reason;
};

// From the start of the game until the player leaves, in frames of a second.
class Visit : public TestGame {
public:
    Visit(const std::string& folder, const std::string& server, std::int64_t time) {
        LogUtility::isOn = false; // it would be the longest log of all
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.application.serverUrl = server;
        world.application.isOnline = true;
        world.preferences.Open(folder + "/preferences.json");
        world.clock.SetUtc(time * 1000);
        AssetManager::Instance().OpenSources();
        *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
        UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0};
        _scenes.emplace();
        _poor.emplace();
        world.scenes.Open(ScenesController::StartLoadingSceneName);
        while (!ScenesController::Instance().IsInMainMapScene())
            PlayFrame();
        LookAtWindows();
    }

    void Buy() {
        StoreManager::Instance().InitiatePurchase(kPackage);
        while (!PaymentProvider::Instance().CurrentQuestion())
            PlayFrame();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        LookAtWindows();
    }
    void PlayMachine(int rounds) {
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName("M56");
        ScenesController::Instance().EnterGameScene();
        while (!machine.IsPlaying() || machine.State != MachineState::Idle)
            PlayFrame();
        LookAtWindows();
        for (; rounds > 0 && _poor->events.empty(); --rounds) {
            machine.SpinButtonDown();
            LookAtWindows();
        }
    }
    void GoToLobby() {
        _poor.emplace(); // no reason any more for what comes now
        bool isThere = false;
        ScenesController::Instance().EnterMainMapScene([&] { isThere = true; });
        while (!isThere)
            PlayFrame();
        LookAtWindows();
    }

    std::vector<Opening> openings;

private:
    static constexpr int kPatience = 5;   // seconds without anything new
    static constexpr int kLongest = 3600; // of a visit

    // Closes whatever opens, until nothing has for some time.
    void LookAtWindows() {
        for (int quiet = 0; quiet < kPatience; ++quiet) {
            PlayFrame();
            const auto state = nlohmann::json::parse(world.status.ToJson());
            std::vector<std::string> shown = state.value("tips", std::vector<std::string>());
            if (const std::string window = state.value("window", ""); !window.empty())
                shown.push_back(window);
            for (const std::string& window : shown) {
                if (std::ranges::find(_shown, window) == _shown.end())
                    openings.push_back({world.clock.Utc() / 1000 / kDay, window, Reason()});
            }
            _shown = shown;
            const MachineController& machine = MachineController::Instance();
            if (!shown.empty() || (machine.IsPlaying() && machine.State != MachineState::Idle))
                quiet = 0;
            if (!shown.empty())
                Close();
        }
    }
    void Close() {
        for (const char* button : {"HourBonusWheel/Panel/Spin", "Collect", "Leave", "Close", "Exit", "Ok"}) {
            try {
                const PressSpot spot = FindPressSpot(button, PressKind::Tap);
                const engine::Vec2 finger = spot.node->ToWorld().Apply(spot.place);
                world.input.Press(finger);
                world.input.Release(finger);
                return;
            } catch (const std::runtime_error&) { // it has none, or not yet
            }
        }
        world.input.Back();
    }
    std::string Reason() {
        if (!_poor->events.empty())
            return "ran out of credits";
        return "entered " + (_scenes->events.empty() ? "the game" : _scenes->events.back().SceneName);
    }

    // The server answers in real time.
    void PlayFrame() {
        if (!world.web.IsBusy() && ++_seconds > kLongest)
            throw std::runtime_error("stuck: " + world.status.ToJson());
        const bool isBusy = world.web.IsBusy();
        _hands.Play(world);
        world.Frame(isBusy ? 0 : 1);
        if (isBusy)
            std::this_thread::sleep_for(std::chrono::microseconds(100));
    }

    std::optional<Heard<LoadSceneFinishedEvent>> _scenes;
    std::optional<Heard<OutOfCreditsEvent>> _poor;
    std::vector<std::string> _shown; // just now
    int _seconds = 0;
    BonusHands _hands;
};

// A longer run tells what has come:
//   tools/offers
TEST(Offers, KeepTheirPauses) {
    const int days = TimesOr("DAYS", 2);
    const std::string folder = testing::TempDir() + "offers/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    const server::DevelopmentServer server(
        {.settings = {}, .dataFolder = folder + "server", .contentFolder = BUILD_FOLDER "/content/server"},
        0);
    httplib::Client control(server.Address().substr(0, server.Address().size() - 1));
    const std::int64_t now = std::time(nullptr), morning = now - now % kDay + kDay + 9 * 3600;
    for (const Player& player : kPlayers) {
        std::vector<Opening> openings;
        for (int visit = 0; visit < 2 * days; ++visit) { // in the morning and in the evening
            const std::int64_t time = morning + visit * kDay / 2;
            control.Post("/control", R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}", "");
            Visit game(folder + player.name, server.Address(), time);
            if (visit % 2 == 0) {
                if (player.Pays(visit / 2))
                    game.Buy();
                game.PlayMachine(/*rounds=*/10);
            } else { // he has played on elsewhere until next to nothing was left
                CreditsManager::Instance().SetCredits(1);
                game.PlayMachine(/*rounds=*/1);
            }
            game.GoToLobby();
            for (const Opening& opening : game.openings) {
                if (days > 2)
                    std::printf(
                        "%-12s day %2d, %s: %s, as he %s\n",
                        player.name,
                        visit / 2 + 1,
                        visit % 2 == 0 ? "morning" : "evening",
                        opening.window.c_str(),
                        opening.reason.c_str());
                const Pause* pause = std::ranges::find(kPauses, opening.window, &Pause::window);
                const auto last =
                    std::ranges::find(openings.rbegin(), openings.rend(), opening.window, &Opening::window);
                if (pause != std::end(kPauses) && last != openings.rend()) {
                    EXPECT_GE(opening.day - last->day, pause->days)
                        << player.name << ": " << opening.window << " on day " << visit / 2;
                }
                openings.push_back(opening);
            }
        }
        const auto first = [&](const char* window) {
            return std::ranges::find(openings, window, &Opening::window) - openings.begin();
        };
        EXPECT_LT(first("OOCStore"), first("NewPiggyBankWindow")) << player.name;
        EXPECT_LT(first("NewPiggyBankWindow"), std::ssize(openings)) << player.name;
    }
}

} // namespace
