/*
 * Tests the manager that shows ads: how a video ends, how failures are told, which limits refuse
 * an ad and with what reason, and where ads without pay come up. The fixture writes its strategy
 * into the game's config table, connects a server that has ads and waits until both kinds are
 * ready. Watch starts a video and collects its result, WhyNot asks for the reason of a refusal,
 * and TakeReports reads what analytics were told. The server's mode, the clock and the player's
 * stored times are changed in between to bring about each case.
 */
#include "ads/AdScreen.h"
#include "ads/rules/ADSShowManager.h"
#include "config/AdStrategyConfig.h"
#include "events/AdEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/ReportQueue.h"
#include "sdk/analytics/ServiceConnection.h"
#include "store/StoreController.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "tests/TestContent.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using namespace engine;

namespace {

// A player in the lobby, who may see any ad, and a server that has some.
struct Ads : WindowGame {
    Ads() {
        strategy.ID = 1;
        strategy.RewardLobby = strategy.RewardBuy = strategy.Login = true;
        strategy.RewardADSTimeInterval = {0, 0, 0};
        strategy.PlaqueADSTimeInterval = {3, 60, 2};
        strategy.InterstitialSpinSection = {0};
        strategy.InterstitialProbability = {1};
        UseStrategy();
        server.Connect(world);
        AnalysisManager::Instance().Init();
        Manager().Init();
        AdScreen::Init();
        WaitForAds();
    }

    // Turns the strategy into a table and answers the path of the config with it, while other
    // paths go to the built-in content. The reader holds a copy of the table, so a change to the
    // strategy has no effect until this is called again.
    void UseStrategy() {
        const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        const std::string table = TableOf<AdStrategyData>({strategy});
        world.content.SetReader([=](const std::string& path) {
            return path == "Excels/Game/GameSetting_AdStrategy.tsv" ? std::optional(table) : builtIn(path);
        });
        AdStrategyConfig::Reload();
    }
    static void WaitForAds() {
        // Videos and interstitials are waited for together, as the tests use both.
        WaitFor([] {
            return Manager().HaveVideoAD(AdMoment::None) && Manager().CanShowADS(AdMoment::InterstitialWheel);
        });
    }
    bool Watch(AdMoment moment = AdMoment::RewardLogin) {
        return Manager().TryShowADS(moment, [this](bool isWatched) {
            results.push_back(isWatched);
            // This is read inside the callback, because the manager must count as idle by the time
            // it tells a result, not some frames later.
            wasPlaying = Manager().IsPlaying();
        });
    }
    static std::string WhyNot(AdMoment moment) { // what the log would say
        std::string reason;
        return Manager().CanShowADS(moment, &reason) ? "allowed" : reason;
    }
    // What the reports since the last call say of videos.
    static std::vector<std::string> TakeReports() {
        // Reports of other names are taken as well and dropped, so whoever compares the result
        // first calls this once to clear what came before.
        std::vector<std::string> results;
        for (const Report& report : ReportQueue::Instance().Take()) {
            if (report.Name == "Qandor_WatchBonusAd")
                results.push_back(report.Columns["str2"]);
        }
        return results;
    }
    static ADSShowManager& Manager() { return ADSShowManager::Instance(); }

    AdStrategyData strategy;
    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
    std::vector<bool> results;
    bool wasPlaying = false; // when the last result was told
    using Results = std::vector<bool>;
    using Texts = std::vector<std::string>;
};

TEST_F(Ads, PayWhoeverWatchesThemToTheEnd) {
    TakeReports();
    const Heard<ADSShowEvent> heard;
    EXPECT_TRUE(Watch());
    // The refused call gets its result too, and at once: this is the single false that the results
    // hold until the first ad is closed.
    EXPECT_FALSE(Watch()) << "one at a time";
    Play(9);
    EXPECT_TRUE(world.status.Is("ad", "Carousel") || world.status.Is("ad", "CottonCandy"));
    // Going back must not close an ad, so the results are still the same afterwards.
    PressBack();
    EXPECT_THROW(FindPressSpot("Store", PressKind::Tap), std::runtime_error) << "it is covered";
    Play(2);
    EXPECT_EQ(results, Results{false}) << "it waits for the player";
    Press("AdScreen/Close");
    EXPECT_EQ(results, (Results{false, true}));
    EXPECT_FALSE(wasPlaying) << "or auto spin would stand still";
    EXPECT_TRUE(world.status.Is("ad", "None"));
    // Success is reported when the video reaches its end, and Cancel follows when it is closed. A
    // video closed early reports Cancel without Success, as below.
    EXPECT_EQ(TakeReports(), (Texts{"Watching", "Success", "Cancel"}));
    EXPECT_TRUE(heard.events.size() == 3 && heard.events[0].IsPlaying && !heard.events[1].IsPlaying);

    WaitForAds();
    EXPECT_TRUE(Watch());
    // This is one frame of three seconds. With the six that follow, the ad has run for nine, which
    // is less than the eleven that paid above.
    world.Frame(3);
    EXPECT_TRUE(Manager().IsPlaying()) << "a long frame is no reason to give it up";
    Play(6);
    Press("AdScreen/Close");
    EXPECT_EQ(results, (Results{false, true, false})) << "too early";
    EXPECT_FALSE(world.status.Is("tips", "CommonTipsUI")) << "the player knows why";
    EXPECT_EQ(TakeReports(), (Texts{"Watching", "Cancel"}));
}

TEST_F(Ads, SayWhenTheyFail) {
    server.Control(R"({"ads": "fail"})");
    Watch();
    Play(0.5);
    Press("AdScreen/Close"); // it was there before
    // A mode set here acts on the ad that is loaded next, not on the one at hand. The first round
    // shows the ad loaded under fail, which ends with -1, and sets hang; the second shows the one
    // loaded under hang, which ends with TimeOut, and sets none, after which no ad is left.
    for (const auto& [next, error] : {std::pair("hang", "-1"), std::pair("none", "TimeOut")}) {
        WaitForAds();
        TakeReports();
        server.Control(std::string(R"({"ads": ")") + next + "\"}");
        EXPECT_TRUE(Watch());
        Play(1.9);
        // After 1.9 seconds the failed ad is over and the hanging one still counts as playing.
        // Both have ended after 2.5, so the time limit lies between.
        EXPECT_EQ(Manager().IsPlaying(), error == std::string("TimeOut"));
        Play(0.6);
        EXPECT_FALSE(results.back());
        EXPECT_EQ(TakeReports(), (Texts{"Watching", error}));
        // A failure is explained in a window, unlike an early close by the player. It has to be
        // confirmed before the next round.
        Press("CommonTipsUI/Confirm");
    }
    WaitFor([] { return !Manager().HaveVideoAD(AdMoment::None); });
    EXPECT_FALSE(Watch());
    EXPECT_FALSE(results.back());
    EXPECT_EQ(WhyNot(AdMoment::RewardLogin), "Has No Ads");
    server.Control(R"({"ads": "show"})");
    ServiceConnection::Instance().Init(); // by which it is tried again
    const double before = world.clock.Time();
    WaitFor([] { return Manager().HaveVideoAD(AdMoment::None); }, 0.1);
    EXPECT_LT(world.clock.Time() - before, 10);
}

TEST_F(Ads, AreLimited) {
    NetworkTimeHelper::Instance().UpdateServerTime();
    WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); });
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    UserBasicData& player = UserBasicData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const AdMoment video = AdMoment::RewardLogin, plaque = AdMoment::InterstitialCloseStore;
    strategy.RewardADSTimeInterval = {2, 10, 30};
    strategy.GetRewardADSLimit = 5;
    strategy.InterstitialCooldownTime = 60;
    UseStrategy();
    EXPECT_EQ(WhyNot(video), "allowed");
    EXPECT_EQ(WhyNot(plaque), "allowed");
    EXPECT_EQ(WhyNot(AdMoment::InterstitialExitMachine), "Disabled");
    EXPECT_EQ(WhyNot(AdMoment::InterstitialSpecialBonus), "No OutOfCredits Times");
    EXPECT_EQ(WhyNot(AdMoment::RewardAdMail), "No Ads Mail");

    // The cooldown was set to 60 seconds: 50 ago is too recent, and 70 ago is past it.
    device.LastShowPlagueTime = now - std::chrono::seconds(50);
    EXPECT_EQ(WhyNot(plaque), "Ads Count Down");
    device.LastShowPlagueTime = now - std::chrono::seconds(70);
    // The settings from here on pile up, which shows the order of the checks. With the probability
    // still 0 the reason turns to New Player, and later, with that interval still set, to Paied
    // User, so payment is looked at before age and age before the draw.
    strategy.InterstitialProbability = {0};
    UseStrategy();
    EXPECT_EQ(WhyNot(plaque), "Not Drawn For These Spins");
    strategy.InterstitialIntervalForNewUser = 3600;
    UseStrategy();
    EXPECT_EQ(WhyNot(plaque), "New Player");

    // Fifteen seconds are enough for a player who has not paid and too few for one who has.
    device.LastGetGetRewardADSVedioTime = now - std::chrono::seconds(15);
    EXPECT_EQ(WhyNot(video), "allowed");
    player.TotalPayAmount = 5;
    EXPECT_EQ(WhyNot(video), "Ads Count Down") << "who pays waits longer";
    EXPECT_EQ(WhyNot(plaque), "Paied User");
    player.TotalPayAmount = 0;
    device.LastGetGetRewardADSVedioTime = now + std::chrono::days(60);
    EXPECT_EQ(WhyNot(video), "allowed") << "a clock that was ahead has noted it";
    // The limit is reached at 5 videos out of 5, not beyond it.
    device.RewardADSVedioPlayTime() = 5;
    EXPECT_EQ(WhyNot(video), "Times Limit");
    // Once the clock has moved on by 24 hours, this lies one second in the past. The day's count
    // no longer holds, but RewardGrowing still has its own pause after an ad that was just shown.
    device.LastRewardAdsShowTime = now + std::chrono::days(1) - std::chrono::seconds(1);
    world.clock.SetUtc(world.clock.Utc() + 24 * 3600 * 1000);
    EXPECT_EQ(WhyNot(video), "allowed") << "on a new day";
    EXPECT_EQ(WhyNot(AdMoment::RewardGrowing), "Ad has CD");
}

TEST_F(Ads, ComeWhenTheStoreClosesUnlessThePlayerHasPaid) {
    StoreController::Instance().Init();
    UserBasicData::Instance().TotalPayAmount = 5;
    // The amount is 5 in the first round and set to 0 at its end, so the same steps bring no ad
    // first and an ad then.
    for (const bool hasPaid : {true, false}) {
        StoreController::Instance().TryShowBigStore();
        Play(1);
        Press("BigStore/Close");
        EXPECT_EQ(world.status.Is("ad", "None"), hasPaid);
        UserBasicData::Instance().TotalPayAmount = 0;
    }
    Press("AdScreen/Close");
    EXPECT_EQ(TakeReports(), Texts()) << "it pays nothing";
}

TEST_F(Ads, ComeBeforeTheWheelOfLuckCloses) {
    PayRotaryTableSystem::Instance().Init();
    PopWindowManager::Instance()->PopPayRotaryTable();
    Play(1);
    // One press raises the question, and the second answers it and brings the ad.
    PressBack(); // "really leave?"
    PressBack();
    EXPECT_FALSE(world.status.Is("ad", "None"));
    EXPECT_FALSE(IsOpen(""));
    Press("AdScreen/Close");
    EXPECT_TRUE(IsOpen(""));
}

} // namespace
