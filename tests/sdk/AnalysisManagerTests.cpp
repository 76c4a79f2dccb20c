/*
 * Checks which reports the game puts into the ReportQueue and what their columns hold. The tests
 * act through AnalysisManager, or through the login, machine and credits code that leads to it,
 * and then take the waiting reports. Taking empties the queue, so a check sees only what came
 * since the last one. Milestones of attribution depend on counts that go on through a whole test,
 * which makes the order of the steps there part of what is tested.
 */
#include "sdk/analytics/AnalysisManager.h"

#include "assets/AssetManager.h"
#include "config/ConfigManager.h"
#include "core/spin/CoreMachine.h"
#include "events/AccountEvents.h"
#include "events/AdEvents.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "sdk/analytics/PayUserMonitor.h"
#include "sdk/analytics/ReportQueue.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

namespace {

AnalysisManager& Analysis() {
    return AnalysisManager::Instance();
}

std::vector<Report> Take() {
    return ReportQueue::Instance().Take();
}

// Of what has been reported since the last time.
std::string Names(ReportChannel channel) {
    // Takes the whole queue, so reports of the other channel are gone too, though only names of
    // the asked one are returned, each followed by a space.
    std::string names;
    for (const Report& report : Take())
        names += report.Channel == channel ? report.Name + " " : "";
    return names;
}

struct AnalysisManagerTest : testing::Test {
    AnalysisManagerTest() {
        // No server is expected to answer here, which is what lets the login in
        // ReportsNoLoginThatHasFailed end with an error.
        game.world.application.serverUrl = "http://localhost:1/";
        Analysis().Init();
        // Throws away what Init itself may have reported, so that the tests can count from zero.
        Take();
    }

    TestGame game;
};

TEST_F(AnalysisManagerTest, TellsTheStateOfTheGameInColumnsOfTheirTypes) {
    UserBasicData::Instance().SetUserLevelData({7, 12.5f}, /*save=*/false);
    // One second in steps of a thirtieth, from which the fps column has to come out near 30.
    game.Play(1, 1 / 30.0);
    Analysis().ClubStart(5);
    Analysis().ClubEnd();
    const std::vector<Report> reports = Take();
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0].Name, "Qandor_ClubStart");
    const auto& columns = reports[0].Columns;
    EXPECT_EQ(columns.at("integer1"), 5);
    EXPECT_EQ(columns.at("lv"), 7);
    // The 12.5 points are cut to a whole number, not rounded up.
    EXPECT_EQ(columns.at("exp"), 12);
    EXPECT_EQ(columns.at("Credit"), CreditsManager::Instance().Credits());
    // The spin count is a text, unlike the level, and the comparison would fail for a number.
    EXPECT_EQ(columns.at("spincount"), "0");
    EXPECT_NEAR(columns.at("fps").get<int>(), 30, 1);
    EXPECT_GT(columns.at("memory").get<int>(), 0);
    EXPECT_EQ(reports[1].Columns.at("fps"), columns.at("fps"))
        << "a second report of a frame has the same sample";
    game.Play(1, 1 / 10.0);
    Analysis().ClubEnd();
    // The sample covers the time since the last one. Over both seconds it would be 40 frames in 2
    // seconds, which is 20.
    EXPECT_NEAR(Take()[0].Columns.at("fps").get<int>(), 10, 1);
}

TEST_F(AnalysisManagerTest, TellsAttributionOfMilestonesAtTheirCounts) {
    const auto takeMilestones = [] { return Names(ReportChannel::Attribution); };
    // The first ad is only closed, so 139 of the 140 are successes. Each milestone is told once
    // among them.
    for (int i = 0; i < 140; ++i)
        Analysis().WatchAd(1, AdMoment::InterstitialWheel, i == 0 ? "Closed" : "Success");
    EXPECT_EQ(takeMilestones(), "af_AdsA af_AdsB ");

    UserBasicData& user = UserBasicData::Instance();
    user.IsNewPlayer = true;
    Analysis().LoginSuccess(UserSocialState::Device);
    EXPECT_EQ(takeMilestones(), "af_login af_complete_registration af_LoginA ");
    user.IsNewPlayer = false;
    // The fifth login brings af_LoginB and the sixth brings it again, while af_LoginA belongs to
    // the first.
    for (int login = 2; login <= 6; ++login) {
        Analysis().LoginSuccess(UserSocialState::Device);
        EXPECT_EQ(takeMilestones(), login < 5 ? "af_login " : "af_login af_LoginB ") << login;
    }

    // The longer time comes first on purpose: af_PPB must not use up af_PPA, and neither is told a
    // second time.
    for (const auto& [seconds, expected] :
         {std::pair(10, ""), {40, "af_PPB "}, {20, "af_PPA "}, {40, ""}, {20, ""}}) {
        Analysis().TrackEvent_PPX(seconds);
        EXPECT_EQ(takeMilestones(), expected) << seconds << " seconds";
    }
    // The total is what was paid before the price. A first payment gives af_PA alone, however high
    // it is. Later, 9.99 + 5 = 14.99 brings nothing, 9.99 + 10 = 19.99 brings af_PB, and 50 + 5
    // brings nothing again.
    for (const auto& [total, price, expected] :
         {std::tuple(0.0f, 99.99f, "af_PA "),
          {9.99f, 5.0f, ""},
          {9.99f, 10.0f, "af_PB "},
          {50.0f, 5.0f, ""}}) {
        user.TotalPayAmount = total;
        Analysis().ReportPayment(price);
        EXPECT_EQ(takeMilestones(), expected) << total;
    }
}

TEST_F(AnalysisManagerTest, ReportsNoLoginThatHasFailed) {
    const Heard<UserDataServerEvent> heard;
    UserDataHelper::Instance().UserSocialLogin(UserSocialState::Device);
    // Plays second after second until the login has told its error, since the failure does not
    // come at once.
    while (heard.events.empty() || heard.events.back().ShowUi != UserDataServerEvent::ShowUI::Error)
        game.Play(1);
    EXPECT_EQ(Names(ReportChannel::Attribution), "");
}

TEST_F(AnalysisManagerTest, ReportsSpinsAndCreditsOfTheOpenMachine) {
    // The folder has to be named before AssetManager opens its sources, and the machine comes
    // last, when the tables are set up.
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    AssetManager::Instance().OpenSources();
    ConfigManager::Init();
    MachineController& controller = MachineController::Instance();
    controller.SetMachineName("M1");
    controller.Init(nullptr);
    Take();
    const std::uint64_t bet = controller.GameData().BetAmount();
    // The special mode shows in the name of the report, which ends with doubleWin.
    controller.Special = SpecialMode::DoubleWin;
    const auto spin =
        controller.CoreMachine()->Spin(controller.CoreMachine()->MakeSpinInput(bet, /*isRespin=*/true));
    std::vector<Report> reports = Take();
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].Name, "Qandor_Spin_doubleWin");
    const auto& columns = reports[0].Columns;
    EXPECT_EQ(columns.at("str0"), "M1");
    // Two commas mean three parts.
    EXPECT_EQ(std::ranges::count(columns.at("str1").get<std::string>(), ','), 2);
    EXPECT_EQ(columns.at("str3"), engine::NameOf(spin->Type));
    EXPECT_EQ(columns.at("integer0"), 0) << "a respin is free";
    EXPECT_EQ(columns.at("integer7"), bet);

    Analysis().SendWheelSpin(0, 2.5, SmallGameState::Wheel);
    reports = Take();
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].Columns.at("integer0"), 0);
    // This is 2.5 times the bet in whole numbers. Multiplying first keeps the half that an odd bet
    // would lose in bet / 2.
    EXPECT_EQ(reports[0].Columns.at("integer3"), 5 * bet / 2);

    // A single change of the credits makes three reports, and their order is checked as well.
    CreditsManager::Instance().AddCredits(500, CreditsChangeSource::Win, /*save=*/false);
    reports = Take();
    ASSERT_EQ(reports.size(), 3u);
    EXPECT_EQ(reports[0].Name, "T0H");
    EXPECT_EQ(reports[0].Columns.at("O"), "Add");
    EXPECT_EQ(reports[1].Name, "T0G");
    EXPECT_EQ(reports[1].Columns.at("C"), "500");
    EXPECT_EQ(reports[2].Name, "Qandor_FN_Create");
    EXPECT_FALSE(reports[2].Columns.contains("str3"));

    controller.OnExitMachine();
    EXPECT_EQ(AnalysisManager::GetCurrentMachineName(), "None");
}

TEST_F(AnalysisManagerTest, SendsTheProfileOfACampaignsLink) {
    // The first part after the host is the campaign and the second the ad set, so spring/7/x gives
    // spring and 7, and x is dropped. Links without these parts, or of another scheme, send no
    // profile.
    for (const auto& [link, expected] :
         {std::pair("zelvoraslots://link/", ""),
          {"short/a/b", ""},
          {"zelvoraslots://link/spring/7/x", R"({"AdCampaign":"spring","AdSet":"7"})"}}) {
        Analysis().DeepLink(link);
        const std::vector<Report> reports = Take();
        EXPECT_EQ(reports.empty() ? "" : reports[0].Columns.dump(), expected);
    }
}

TEST_F(AnalysisManagerTest, WatchesPayingPlayersEveryTenMinutes) {
    // The clock stands at 27 minutes past the hour. The first report comes between 418 and 422
    // seconds later, at about minute 34, and the next 600 seconds bring exactly one more.
    game.world.clock.SetUtc(1'800'000'000'000 + 27 * 60'000);
    PayUserMonitor::Instance().Init();
    const auto count = [] { return Take().size(); };
    game.Play(7 * 60 - 2, 1);
    EXPECT_EQ(count(), 0u);
    game.Play(4, 1);
    EXPECT_EQ(count(), 1u);
    game.Play(600, 1);
    EXPECT_EQ(count(), 1u);
}

} // namespace
