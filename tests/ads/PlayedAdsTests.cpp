/*
 * Plays a visitor through the ways in the game that lead to videos, once for each way the ad
 * service can behave, and compares what the player gained with what the server was told. Watcher
 * adds the ways to the shared Visit, kWays puts them in order, and BeginDay lifts limits and
 * pauses before each. The test then looks at three things: whether the ad of the expected moment
 * opened, whether it paid, and which ends stand in the report file.
 */
#include "engine/core/Files.h"
#include "events/CreditsEvents.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <set>
#include <sstream>

namespace {

using nlohmann::ordered_json;

// What the service does, how long the player looks, and how the ad ends, as it is reported.
constexpr struct {
    const char* ads;
    int seconds;
    const char* end; // empty: there was none
} kAnswers[] = {
    {"show", 12, "Success"},
    {"show", 3, "Cancel"},
    {"none", 12, ""},
    {"fail", 12, "-1"},
    {"hang", 12, "TimeOut"}};

// A newcomer goes all ways that lead to videos.
struct Watcher : Visit {
    Watcher(const std::string& folder, const std::string& server, std::int64_t time, int seconds)
        : Visit(folder, server, time, ~std::uint64_t{0}, seconds) {}

    void PressButton() {
        Note("waited for the button");
        Press("WatchAds");
        Note("pressed the button");
    }
    void PressButtonInStore() {
        StoreController::Instance().TryShowBigStore();
        for (int frame = 0; frame < 3; ++frame)
            PlayFrame();
        LookIntoStore();
    }
    void PressButtonInMachine() {
        EnterMachine();
        PressButton();
    }
    void WinInAutoSpin() {
        MachineController& machine = MachineController::Instance();
        machine.GameData().SetBetNumber(kSmallBet);
        machine.CoreMachine()->SetSeed(kGreatWin);
        // This is read before auto spin begins. At least three more spins have to follow, which
        // shows that the ad offer for the great win did not hold it up.
        const int spins = TotalSpins();
        machine.SpinButtonLongPressed();
        Note("won a lot");
        EXPECT_GT(TotalSpins(), spins + 2) << "auto spin has stopped";
        // A short press during auto spin ends it, so the next way starts from a machine under the
        // player's control.
        machine.SpinButtonDown();
        Note("ended auto spin");
    }
    void ReadMailAtHome() {
        // The ways before this one end in a machine, and the mail is read from the lobby.
        GoToLobby();
        ReadAdMail();
    }
    void TakeOfferAfter(int spins, const char* button) {
        // One less than wanted, because the spin below counts too: 199 and one make 200, at which
        // the offer appears.
        UserMachineData::Instance().TotalSpinCount = spins - 1;
        Spin();
        Press(button);
        Note("took an offer");
    }
    void TakeDoubleWin() { TakeOfferAfter(200, "DoubleWinRewardAdButton"); }
    void TakeFreeSpin() { TakeOfferAfter(600, "FreeMaxBetRewardAdButton"); }
};

// In their order, each from where the last one ends.
constexpr struct {
    AdMoment moment;
    void (Watcher::*go)();
} kWays[] = {
    {AdMoment::RewardGrowing, &Watcher::PressButton},
    {AdMoment::RewardGrowing, &Watcher::PressButtonInStore},
    {AdMoment::RewardGrowing, &Watcher::PressButtonInMachine},
    {AdMoment::RewardBigWin, &Watcher::WinInAutoSpin},
    {AdMoment::RewardDoubleWinning, &Watcher::TakeDoubleWin},
    {AdMoment::RewardMaxBet, &Watcher::TakeFreeSpin},
    {AdMoment::RewardGrowing, &Watcher::LoseAll},
    {AdMoment::RewardAdMail, &Watcher::ReadMailAtHome},
};

// As if it were another day, with enough to play for.
void BeginDay() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.ResetRewardAdsWatchTime();
    device.LastGetGetRewardADSVedioTime = DateTime();
    device.LastRewardAdsShowTime = DateTime();
    UserBasicData& player = UserBasicData::Instance();
    player.LastWatchBigWinRewardAdTimeStamp = 0;
    player.RegistrationTime = DateTime();
    CreditsManager::Instance().SetCredits(10'000'000);
}

// How videos have ended, as the game reports.
std::set<std::string> Ends(const std::string& reports) {
    std::set<std::string> ends;
    std::istringstream lines(reports);
    for (std::string line; std::getline(lines, line);) {
        const ordered_json report = ordered_json::parse(line);
        if (report["Name"] == "Qandor_WatchBonusAd" && report["Columns"]["str2"] != "Watching")
            ends.insert(report["Columns"]["str2"]);
    }
    return ends;
}

TEST(PlayedAds, PayThoseWhoWatchThemToTheirEndsAndNeverStopAutoSpin) {
    const std::string folder = testing::TempDir() + "ads/";
    for (const auto& [ads, seconds, end] : kAnswers) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, std::string(ads) + ' ' + end);
        // The report file lies in this folder, and lines from the previous answer would be counted
        // among the ends of this one.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder + "server");
        const TestServer server(folder + "server", QuietContent(), R"({"ads": ")" + std::string(ads) + "\"}");
        Watcher game(folder + "player", server.Address(), std::time(nullptr), seconds);
        Heard<CreditsChangeEvent> changes;
        const bool isWatched = end == std::string("Success");
        for (const auto& [moment, go] : kWays) {
            const std::string name(engine::NameOf(moment));
            const testing::ScopedTrace way(__FILE__, __LINE__, name);
            BeginDay();
            // The lists go on growing from way to way, so they are emptied here to hold the traces
            // of one way.
            game.openings.clear();
            game.missingAds.clear();
            changes.events.clear();
            (game.*go)();
            EXPECT_EQ(
                std::ranges::count(game.openings, name, &Opening::window) > 0, ads == std::string("show"))
                << testing::PrintToString(game.missingAds);
            std::int64_t gain = 0;
            // Bets and wins change the credits as well, so just the changes that name the video
            // bonus as their source are added up.
            for (const CreditsChangeEvent& change : changes.events)
                gain += change.Source == CreditsChangeSource::WatchBonusAdBonus ? change.ChangeValue : 0;
            // The video for the highest bet is paid with a spin instead of credits, so it shows no
            // gain even when watched.
            EXPECT_EQ(gain > 0, isWatched && moment != AdMoment::RewardMaxBet) << gain;
        }
        // A video watched for 12 seconds is to leave Success and Cancel, one left after 3 seconds
        // Cancel alone, and a service without ads no end at all.
        std::set<std::string> ends;
        if (*end)
            ends.insert(end);
        if (isWatched)
            ends.insert("Cancel"); // when it is closed
        EXPECT_EQ(Ends(*engine::ReadFile(folder + "server/reports.jsonl")), ends);
    }
}

} // namespace
