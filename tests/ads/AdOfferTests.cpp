/*
 * Plays offers of video ads against a test server and checks what they pay, when they are made and
 * how large they are. The fixture starts the ad code, waits for server time and a loaded video,
 * and clears the windows of the start. A test then presses its way to an ad, lets WatchFor run and
 * close it, and compares the gain. WaitForNextAd comes between two ads, since a press begins a
 * pause. An ad here counts as watched after 11 seconds and not after 9.
 */
#include "ads/ADSPopWindowView.h"
#include "ads/AdScreen.h"
#include "ads/rules/ADSControllers.h"
#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "store/StoreController.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/LevelData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringUtility.h"

namespace {

// A player in the lobby, for whom the server has ads.
struct AdOffers : WindowGame {
    AdOffers() {
        server.Connect(world);
        PopWindowManager::Init();
        ADSShowManager::Instance().Init();
        AdScreen::Init();
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 1 / 60.0);
        WaitForNextAd();
        WindowManager::Instance().ClearAllWindows(); // the day's bonus
        Play(0.5);
    }

    void WaitForNextAd() {
        WaitFor([] { return ADSShowManager::Instance().HaveVideoAD(AdMoment::RewardGrowing); }, 1 / 60.0);
        world.clock.Advance(3600); // longer than any pause
        Play(1.1);                 // until buttons have noticed
    }
    void WatchFor(double seconds) {
        // A failed ASSERT leaves this helper and not the test, which goes on after the call.
        ASSERT_FALSE(world.status.Is("ad", "None"));
        Play(seconds);
        Press("AdScreen/Close");
    }
    static std::string ShownCredits() {
        // The window is used without a check for null, so it has to be open; the caller asserts
        // that first.
        const auto* window = PopWindowManager::Instance()->GetNode().GetBelow<ADSPopWindowView>();
        return window->GetNode().Find("Frame/Amount/Credits")->Get<engine::Text>()->text;
    }

    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
};

TEST_F(AdOffers, PayMoreForEachOfTheFirstThreeAdsOfADay) {
    // The running sum goes 30,000, 70,000, 130,000, 190,000: the third step is the highest, and
    // the fourth ad pays as much again.
    const std::uint64_t steps[] = {30'000, 40'000, 60'000, 60'000};
    std::uint64_t sum = 0;
    for (const std::uint64_t credits : steps) {
        Press("WatchAds");
        Press("Watch/Button");
        WatchFor(11);
        sum += credits;
        EXPECT_EQ(Gain(), sum) << "paid before the player has collected it";
        ASSERT_TRUE(IsOpen("ADSPopWindow"));
        EXPECT_EQ(ShownCredits(), StringUtility::FormatNumberStringWithComma(credits));
        Press("Collect/Button");
        WaitForNextAd();
        // A window that came by itself would be in the way of the lobby's WatchAds button, which
        // the next round presses first.
        if (IsOpen("ADSPopWindow")) // another one, at once
            Press("Watch/Close");
    }
    EXPECT_EQ(Gain(), sum);
}

TEST_F(AdOffers, PayNothingForAnAdThatIsClosedEarly) {
    Press("WatchAds");
    Press("Watch/Button");
    WatchFor(9);
    EXPECT_TRUE(IsOpen(""));
    EXPECT_EQ(Gain(), 0u);
}

// The first one only if nobody has asked for it.
TEST_F(AdOffers, GiveWayToAutoSpin) {
    PlayedMachine::Instance().Mode = SpinMode::Auto;
    Press("WatchAds");
    // The player opened this window, so ten seconds of auto spin must not take it away; the press
    // below needs it.
    Play(10);
    Press("Watch/Button");
    WatchFor(11);
    WaitForNextAd();
    ASSERT_TRUE(IsOpen("ADSPopWindow"));
    Play(10); // shows what was paid, then offers another one
    EXPECT_TRUE(IsOpen(""));
    // This window is opened by the game and not by a press. It has to be up after three seconds
    // and gone after six.
    RewardADSManager::Instance().TryPopRewardAd(ADSOpenSourceType::LoginAds, ADSPopWindowType::WatchAd);
    Play(3);
    EXPECT_TRUE(IsOpen("ADSPopWindow"));
    Play(3);
    EXPECT_TRUE(IsOpen(""));
}

// New players bet 1,000 and more, and have wins from 10,000 on. Others get offers at bets that are as high
// for them, and no greater multiples.
TEST_F(AdOffers, MultiplyAGreatWinAsMuchAtAnyLevel) {
    CoreMachine machine("M1", UserMachineData::Instance());
    PlayedMachine& played = PlayedMachine::Instance();
    played.Core = &machine;
    played.WinType = WinType::Big;
    const struct {
        float level;
        std::uint64_t bet;
        bool isOffered;
    } cases[] = {
        {1, 1'000, true},
        {1, 10'000, true},
        {40, 1'000, false},
        {40, 100'000, false},
        {40, 500'000, true},
        {40, 1'000'000, true},
    };
    for (const auto& [level, bet, isOffered] : cases) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, std::to_string(bet));
        UserBasicData::Instance().SetUserLevelData({level, 0}, /*save=*/false);
        played.BetAmount = bet;
        // The win is ten times the bet in each row, from 10,000 up to 10,000,000, so the rows
        // differ in bet and level alone.
        played.WinAmount = 10 * bet;
        ASSERT_EQ(ADSShowManager::Instance().CanShowADS(AdMoment::RewardBigWin), isOffered);
        if (!isOffered)
            continue;
        const auto offer = ADSControllerFactory::CreateADSController(ADSOpenSourceType::BigWin);
        offer->CalculateAdCredits();
        // The reward has to be a whole multiple of the win, from 1 to 30 times: at a bet of 1,000
        // that is 10,000 to 300,000.
        EXPECT_EQ(offer->ADSRewardCredits() % played.WinAmount, 0u);
        EXPECT_GE(offer->ADSRewardCredits(), played.WinAmount);
        EXPECT_LE(offer->ADSRewardCredits(), 30 * played.WinAmount);
    }
    // The machine is a local of this test, while PlayedMachine is a singleton that would go on
    // pointing at it.
    played.Core = nullptr;
}

TEST_F(AdOffers, AreMadeByTheStoreWithoutAWindow) {
    StoreController::Instance().TryShowBigStore();
    Play(1);
    Press("Ads/Watch/Button");
    WatchFor(11);
    EXPECT_EQ(Gain(), 30'000u);
    EXPECT_TRUE(IsOpen("BigStore"));
    EXPECT_FALSE(RewardADSManager::CanPopWindow(AdMoment::RewardGrowing)) << "a press begins a pause";
    WaitForNextAd();
    EXPECT_TRUE(RewardADSManager::CanPopWindow(AdMoment::RewardGrowing));
}

} // namespace
