/*
 * Tests the two offers that a machine makes for watching a video: a doubled win and a free spin at
 * the highest bet. The fixture puts its own offer table into the machine's content and answers the
 * ad service itself, so no ad screen has to be played through. EnterAfter sets the spin count that
 * decides which offer appears, Press opens its window, Watch ends the ad as watched or not, and
 * EndRound lets the machine come to rest. Seeds make the rounds repeatable, so that credits can be
 * compared exactly.
 */
#include "ads/MachineRewardAdManager.h"
#include "ads/rules/ADSShowManager.h"
#include "config/AdBonusConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "sdk/ads/AdMediation.h"
#include "tests/TestServer.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

using namespace engine;

namespace {

constexpr std::uint32_t kWin = 1; // the seed of a round of M56 that pays less than the bet

// A player who has never paid, at a machine that offers a doubled win every second spin and a free one every
// sixth. Ads end when the test says so.
struct MachineRewardAds : TestMachine {
    MachineRewardAds() {
        world.content.SetReader(ReadWithOffers("M56"));
        server.Connect(world);
        UserBasicData::Instance().SetUserLevelData({20, 0}, false);
        CreditsManager::Instance().SetCredits(5'000'000);
        // The test takes the part of the ad here: it says at once that it is displayed, and Watch
        // later says that it is closed.
        AdMediation::Instance().onShow.Add(
            &ads, [](const AdMediation::Ad&) { AdMediation::Instance().TellDisplayed(); });
        ADSShowManager::Instance().Init();
        MachineRewardAdManager::Instance().Init();
        WaitFor([] {
            return NetworkTimeHelper::Instance().IsServerTimeGetted() &&
                ADSShowManager::Instance().HaveVideoAD(AdMoment::RewardMaxBet);
        });
    }

    // Adds the offers to the content of the named machine. In the first row the 2 is the step in
    // spins, the 60 is the time that shows as 01:00, and the 10,000 are the credits paid for the
    // video.
    static Content::Reader ReadWithOffers(const std::string& name) {
        const Content::Reader builtIn = ReadMachine(name);
        const std::string offers = TableOf<AdBonusData>(
            {{"doubleWin", 0, 0, 2, 1, {}, 60, {10'000}, {1}, true},
             {"freeMaxBet", 1, 0, 6, 2, {}, 90, {20'000}, {1}, true}});
        return [=](const std::string& path) {
            return path == "Excels/Game/GameSetting_AdBonus.tsv" ? std::optional(offers) : builtIn(path);
        };
    }
    void EnterAfter(int spins, const std::string& name = "M56") {
        // The count has to be set before the player enters, since the offer is expected right
        // after.
        UserMachineData::Instance().TotalSpinCount = spins;
        Enter(name);
        machine.SetBet(0);
    }
    void Press(const char* control) {
        Tap(control);
        Play(0.5);
    }
    void Watch(bool isWatched) {
        Press("Watch");
        ASSERT_TRUE(AdMediation::Instance().CurrentAd());
        AdMediation::Instance().TellClosed(isWatched);
        Play(0.1);
    }
    // A round has to be under way; at an idle machine this just lets half a second pass.
    void EndRound() {
        while (machine.State != MachineState::Idle)
            Play(0.1);
        Play(0.5); // until its signs are gone
    }
    std::string TimeLeft(const char* offer) const { // empty if it isn't up
        Node* icon = UIUtility::FindObj(offer);
        return icon ? icon->FindDeep("Timer")->Get<Text>()->text : "";
    }
    static std::uint64_t Credits() { return CreditsManager::Instance().Credits(); }

    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
    Object ads;
};

constexpr const char *kDoubleWin = "DoubleWinRewardAdButton", *kFreeMaxBet = "FreeMaxBetRewardAdButton";

} // namespace

TEST_F(MachineRewardAds, DoubleTheNextWin) {
    EnterAfter(2);
    const std::uint64_t before = Credits();
    Press(kDoubleWin);
    Watch(true);
    EXPECT_EQ(Credits(), before + 10'000);
    EXPECT_EQ(TimeLeft(kDoubleWin), "");
    // The same seed is played twice. The first round has the sign and pays double, the second has
    // neither, so the offer is good for one win.
    for (const std::uint64_t times : {2, 1}) {
        machine.CoreMachine()->SetSeed(kWin);
        // Both are read before the button goes down, because the spin takes the bet from the
        // credits.
        const std::uint64_t credits = Credits(), bet = machine.GameData().BetAmount();
        machine.SpinButtonDown();
        const bool isSpecial = UIUtility::FindObj("DoubleWinEffect");
        EXPECT_EQ(isSpecial, times == 2);
        EndRound();
        const std::uint64_t win = machine.GetCurSpinResult()->WinAmount;
        EXPECT_GT(win, 0u);
        EXPECT_EQ(Credits(), credits - bet + times * win);
    }
}

TEST_F(MachineRewardAds, SpinForFreeAtTheHighestBet) {
    EnterAfter(6);
    const std::uint64_t credits = Credits(), bet = machine.GameData().BetAmount();
    Press(kFreeMaxBet);
    // The seed has to be set before the ad is closed, since its end starts the spin without
    // another press.
    machine.CoreMachine()->SetSeed(kWin);
    Watch(true);
    EXPECT_EQ(machine.State, MachineState::Spinning);
    EXPECT_TRUE(machine.GameData().IsBetHighest());
    EndRound();
    EXPECT_GT(machine.GetCurSpinResult()->WinAmount, 0u);
    // No bet is taken off and no fixed sum is added: the win is the whole gain. Afterwards the old
    // bet is back.
    EXPECT_EQ(Credits(), credits + machine.GetCurSpinResult()->WinAmount);
    EXPECT_EQ(machine.GameData().BetAmount(), bet);
}

TEST_F(MachineRewardAds, AreOverWithTheAdAlsoIfItWasClosedEarly) {
    EnterAfter(2);
    const std::uint64_t before = Credits();
    Press(kDoubleWin);
    // The offer is gone although nothing was paid, so an early close gives no second try.
    Watch(false);
    EXPECT_EQ(Credits(), before);
    EXPECT_EQ(machine.Special, SpecialMode::Normal);
    EXPECT_EQ(TimeLeft(kDoubleWin), "");
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow());
}

TEST_F(MachineRewardAds, GoOnAtTheNextMachine) {
    EnterAfter(2);
    EXPECT_EQ(TimeLeft(kDoubleWin), "01:00");
    Play(40);
    // Three is no multiple of two, so this machine makes no offer of its own, and what shows is
    // the one from before.
    EnterAfter(3);
    // Of 60 seconds 40 were played, and entering the machine took part of another one, which
    // leaves 19 full seconds.
    EXPECT_EQ(TimeLeft(kDoubleWin), "00:19");
    Press(kDoubleWin);
    // The time runs out while the offer's window is open, and the window has to go with it.
    Play(21);
    EXPECT_EQ(TimeLeft(kDoubleWin), "");
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow());
    EnterAfter(3);
    EXPECT_EQ(TimeLeft(kDoubleWin), "");
}

TEST_F(MachineRewardAds, AreInTheTopBarsThatMachinesBring) {
    for (const char* name : {"M81", "M91"}) {
        // The offers are laid over the content of one machine, so a new reader is needed for each
        // name.
        world.content.SetReader(ReadWithOffers(name));
        EnterAfter(2, name);
        EXPECT_NE(TimeLeft(kDoubleWin), "") << name;
    }
}

TEST_F(MachineRewardAds, StayWithTheFreeSpinUntilAVideoHasPaid) {
    EnterAfter(6);
    const auto spin = [&] {
        machine.SpinButtonDown();
        EndRound();
    };
    spin();
    // Eight is a multiple of two and would bring the doubled win, but the free spin from the sixth
    // is still up and keeps its place.
    spin(); // the eighth
    EXPECT_NE(TimeLeft(kFreeMaxBet), "");
    EXPECT_EQ(TimeLeft(kDoubleWin), "");
    // The offers are for those who have never paid, and an icon that is already up has to go as
    // well.
    UserBasicData::Instance().PlayerPayState = UserPayState::PayUser;
    Play(0.1);
    EXPECT_EQ(TimeLeft(kFreeMaxBet), "");
}
