#include "assets/AssetManager.h"
#include "core/spin/CoreMachine.h"
#include "framework/LogUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "sdk/PaymentProvider.h"
#include "shell/PressSpot.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/StoreManager.h"
#include "tests/LongRun.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "tests/machine/BonusHands.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <cstdio>

namespace {

constexpr const char* kPackage = "3"; // of credits, for whoever buys some
constexpr std::int64_t kDay = 24 * 3600;

// In M56.
constexpr std::uint64_t kBet = 50'000;             // or what the level allows
constexpr std::uint32_t kGreatWin = 1'350'069'555; // the seed of a round that pays it 64 times

struct Player {
    const char* name;
    int firstPayment, everyDays; // days, counted from 0; -1 for never, 0 for not again
    bool Pays(int day) const {
        return day == firstPayment ||
            (everyDays > 0 && day > firstPayment && (day - firstPayment) % everyDays == 0);
    }
};
constexpr Player kPlayers[] = {{"never pays", -1, 0}, {"paid once", 1, 0}, {"pays weekly", 1, 7}};

// What has opened, and what the player had just done.
struct Opening {
    int visit = 0;
    std::int64_t time = 0; // seconds since 1970
    std::string window, reason;
    std::int64_t offerEnd = 0; // until when the one-time offer can be bought

    std::int64_t Day() const { return time / kDay; }
};

// After how many midnights it may come again, when it has come so many times in a row.
struct Pause {
    const char* window;
    int days, times = 1;
};
constexpr Pause kPauses[] = {
    {"DailyBonus", 1},
    {"NotificationTipView", 3},
    {"SpecialOffer", 1}, // the package of the VIP level
    {"DiceUi", 3, 3},
};
constexpr Pause kPausesAfterPayments[] = {{"SuperOfferPopWindow", 7}, {"SpecialOfferWithNoEnough", 5}};
constexpr std::string_view kOnceAVisit[] = {"RevivePopWindow", "StoreDailyBonusGuidancePopWindow"};

// All that has come to a player by itself.
struct Diary {
    // Whatever pause it breaks.
    std::string Add(const Opening& opening) {
        const std::string fault = FindFault(opening);
        openings.push_back(opening);
        return fault;
    }
    std::string FindFault(const Opening& now) const {
        const auto isIn = [&now](const auto& windows) {
            return std::ranges::find(windows, now.window) != std::end(windows);
        };
        const auto times = static_cast<int>(std::ranges::count(openings, now.window, &Opening::window));
        const auto found =
            std::ranges::find(openings.rbegin(), openings.rend(), now.window, &Opening::window);
        const Opening last = found == openings.rend() ? Opening() : *found;
        const Pause* pause = std::ranges::find(kPauses, now.window, &Pause::window);
        if (pause != std::end(kPauses) && times % pause->times == 0 && now.Day() - last.Day() < pause->days)
            return "comes again too early";
        if (isIn(kOnceAVisit) && times > 0 && last.visit == now.visit)
            return "comes twice in a visit";
        if (now.reason.ends_with("closed " + now.window) && now.window != "LevelUp")
            return "comes again as soon as it is closed";
        if (now.window == "PayRotaryTableNew" && !now.reason.ends_with("closed HourBonusWheel"))
            return "comes without the free wheel";

        const bool isOneTimeOffer = now.window == "SpecialOfferWithNoEnough";
        if (isOneTimeOffer && now.offerEnd == last.offerEnd)
            return ""; // its time is still running
        if (isOneTimeOffer && now.Day() == last.offerEnd / kDay)
            return "comes again on the day on which its time was over";
        const Pause* after = std::ranges::find(kPausesAfterPayments, now.window, &Pause::window);
        if (after != std::end(kPausesAfterPayments) && now.Day() - paymentDay < after->days)
            return "comes too early after a payment";
        return "";
    }
    std::ptrdiff_t First(const char* window) const {
        return std::ranges::find(openings, window, &Opening::window) - openings.begin();
    }

    std::vector<Opening> openings;
    std::int64_t paymentDay = 0; // the last one
};

// From the start of the game until the player leaves, in frames of a second.
class Visit : public TestGame {
public:
    Visit(const std::string& folder, const std::string& server, std::int64_t time) {
        LogUtility::isOn = getenv("LOG"); // it would be the longest log of all
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.application.serverUrl = server;
        world.application.isOnline = true;
        world.preferences.Open(folder + "/preferences.json");
        world.clock.SetUtc(time * 1000);
        AssetManager::Instance().OpenSources();
        *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
        UserDeviceLocalData::Instance().IsFirstEnterGame = false;
        UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0};
        world.scenes.Open(ScenesController::StartLoadingSceneName);
        while (!ScenesController::Instance().IsInMainMapScene())
            PlayFrame();
        Note("came to the lobby");
    }

    void Buy() {
        StoreManager::Instance().InitiatePurchase(kPackage);
        while (!PaymentProvider::Instance().CurrentQuestion())
            PlayFrame();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        paymentTime = world.clock.Utc() / 1000;
        Note("paid");
    }
    void EnterMachine() {
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName("M56");
        ScenesController::Instance().EnterGameScene();
        while (!machine.IsPlaying() || machine.State != MachineState::Idle)
            PlayFrame();
        machine.GameData().SetBetNumber(kBet);
        Note("entered a machine");
    }
    void Spin() {
        MachineController::Instance().SpinButtonDown();
        Note("played");
    }
    void WinBig() {
        MachineController::Instance().CoreMachine()->SetSeed(kGreatWin);
        MachineController::Instance().SpinButtonDown();
        Note("won a lot");
    }
    void LoseAll() {
        CreditsManager::Instance().SetCredits(1);
        Note("lost nearly all");
        MachineController::Instance().SpinButtonDown();
        Note("ran out of credits");
    }
    void GoToLobby() {
        bool isThere = false;
        ScenesController::Instance().EnterMainMapScene([&] { isThere = true; });
        while (!isThere)
            PlayFrame();
        Note("came home from a machine");
    }

    std::vector<Opening> openings;
    std::int64_t paymentTime = std::numeric_limits<std::int64_t>::max();

private:
    static constexpr int kPatience = 5;   // seconds without anything new
    static constexpr int kLongest = 3600; // of a visit

    // Closes whatever opens, until nothing has for some time.
    void Note(const std::string& whatHeDid) {
        std::string reason = whatHeDid;
        for (int quiet = 0; quiet < kPatience; ++quiet) {
            PlayFrame();
            const auto state = nlohmann::json::parse(world.status.ToJson());
            std::vector<std::string> shown = state.value("tips", std::vector<std::string>());
            if (const std::string window = state.value("window", ""); !window.empty())
                shown.push_back(window);
            for (const std::string& window : shown) {
                if (std::ranges::find(_shown, window) != _shown.end())
                    continue;
                openings.push_back(
                    {.time = world.clock.Utc() / 1000,
                     .window = window,
                     .reason = reason,
                     .offerEnd = static_cast<std::int64_t>(OneTimeOfferManager::Instance().EndShowTime())});
                reason = whatHeDid + " and closed " + window;
            }
            _shown = shown;
            const MachineController& machine = MachineController::Instance();
            if (!shown.empty() || (machine.IsPlaying() && machine.State != MachineState::Idle))
                quiet = 0;
            if (!shown.empty())
                Close();
            else if (machine.View() && machine.View()->Effect().IsShowingSpecialWinEffect()) {
                world.input.Press({0, 0});
                PlayFrame();
                world.input.Release({0, 0});
            }
        }
    }
    void Close() {
        if (world.status.Is("window", "StoreDailyBonusGuidancePopWindow") && Press("Buy"))
            return; // the gift is worth the way
        for (const char* button :
             {"HourBonusWheel/Panel/Spin", "Sure", "Collect", "Leave", "Close", "Exit", "Ok"}) {
            if (Press(button))
                return;
        }
        world.input.Back();
    }
    bool Press(const char* button) {
        try {
            const PressSpot spot = FindPressSpot(button, PressKind::Tap);
            Touch(spot.node->ToWorld().Apply(spot.place));
            return true;
        } catch (const std::runtime_error&) { // there is none, or not yet
            return false;
        }
    }
    void Touch(engine::Vec2 place) {
        world.input.Press(place);
        world.input.Release(place);
    }

    void PlayFrame() {
        if (!world.web.IsBusy() && ++_seconds > kLongest)
            throw std::runtime_error("stuck: " + world.status.ToJson());
        _hands.Play(world);
        PlayOnline(1);
    }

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
    const TestServer server(folder + "server", QuietContent());
    const std::int64_t now = std::time(nullptr), morning = now - now % kDay + kDay + 9 * 3600;
    for (const Player& player : kPlayers) {
        Diary diary;
        for (int visit = 0; visit < 2 * days; ++visit) { // in the morning and in the evening
            const std::int64_t time = morning + visit * kDay / 2;
            server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
            Visit game(folder + player.name, server.Address(), time);
            const bool isMorning = visit % 2 == 0;
            if (isMorning && player.Pays(visit / 2))
                game.Buy();
            game.EnterMachine();
            if (isMorning) {
                for (int round = 0; round < 10; ++round)
                    game.Spin();
                game.WinBig();
            } else {
                game.LoseAll();
            }
            game.GoToLobby();
            for (Opening& opening : game.openings) {
                opening.visit = visit;
                if (opening.time >= game.paymentTime)
                    diary.paymentDay = opening.Day();
                if (days > 2)
                    std::printf(
                        "%-12s day %2d, %s: %s, as he %s\n",
                        player.name,
                        visit / 2 + 1,
                        isMorning ? "morning" : "evening",
                        opening.window.c_str(),
                        opening.reason.c_str());
                EXPECT_EQ(diary.Add(opening), "")
                    << player.name << ": " << opening.window << " on day " << visit / 2 + 1;
            }
        }
        EXPECT_TRUE(
            player.firstPayment >= 0 || diary.First("SuperOfferPopWindow") == std::ssize(diary.openings))
            << "it is for those who have paid before";
        EXPECT_LT(diary.First("OOCStore"), diary.First("NewPiggyBankWindow")) << player.name;
        EXPECT_LT(diary.First("NewPiggyBankWindow"), std::ssize(diary.openings)) << player.name;
    }
}

} // namespace
