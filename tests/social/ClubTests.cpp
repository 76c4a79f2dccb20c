/*
 * Checks the club's rules without its windows: how points fill bars and open stages, what happens
 * when stages run out, and how cards, purchases, check-ins, spins and level-ups turn into points.
 * The fixture writes its own config table, then Begin starts the manager, gets the time from the
 * server and enters the lobby. Tests that need a stored past edit the player's record before
 * Begin; the others move the clock and read the results. While the time is not sure the club
 * counts as closed, and whatever is given goes to a deposit until it opens.
 */
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "events/StoreEvents.h"
#include "lobby/rules/HourBonusManager.h"
#include "social/rules/ClubManager.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

namespace {

using enum ClubStage;

constexpr int kBar = 1400; // points
constexpr std::uint64_t kDay = 86'400;

struct Club : testing::Test, OnlineGame {
    Club() { SetTable({}); }
    void SetTable(std::vector<ClubConfigData> rows) {
        rows.push_back({"MinBetLevel", "0,1; 50,12; 50,3; "});
        rows.push_back({"MaxBetLevel", "0,5; 50,16"});
        // The entries x,1 and 9 are malformed on purpose and must not disturb the others: after 3,
        // 7 and 14 days 100, 300 and 800 points are due.
        rows.push_back({"DailyCheckIn", "7,300;3,100;14,800;x,1;9"});
        rows.push_back({"PointByIPAIdstr", "3,500;6,5000"});
        files["Excels/System/SystemSetting_ClubConfig.tsv"] = TableOf(rows);
    }
    void Begin() {
        club.Init();
        AskTheServerForTheTime();
        TovrelEventManager::instance().Raise(AfterFinishedSceneEvent{"StartLoading", "MainMapNew"});
    }
    // The live record, not a copy, so tests can set stamps and days directly.
    static ClubUserData& Record() { return *UserBasicData::Instance().ClubData; }
    static std::uint64_t Now() { return NetworkTimeHelper::Instance().GetNowTimeStamp(); }
    static void Buy(const char* product) {
        TovrelEventManager::instance().Raise(
            PaySuccessEvent{IAPCatalogConfig::Instance().FindIAPItemByID(product), 0, nullptr});
    }
    void Pass(double seconds) { Play(seconds, 10); }

    ClubManager& club = ClubManager::Instance();
};

TEST_F(Club, OpensWithABarAndEndsStageByStage) {
    Begin();
    // Listens from here on, so what Begin raised is not in the list compared at the end.
    const Heard<ClubStageChangeEvent> stages;
    club.AddClubPoints(kBar - 1, "Test");
    EXPECT_EQ(club.GetCurrentStage(), OutClub);
    EXPECT_EQ(club.GetLevelUpRatio(), 1);
    club.AddClubPoints(1, "Test");
    EXPECT_EQ(club.GetCurrentStage(), ClubStageOne);
    EXPECT_EQ(club.GetStageCountDown(ClubStageOne), kDay);
    EXPECT_EQ(club.GetLevelUpRatio(), 1.5f);
    EXPECT_EQ(HourBonusManager::Instance().HourBonusInterval(), 1800);

    Pass(3600);
    club.AddClubPoints(kBar + 200, "Test"); // the second stage lasts until the first would have ended
    // 1399 + 1 + 1600 points make 3000, which is two bars and 200 to spare.
    EXPECT_EQ(club.GetCurrentStage(), ClubStageTwo);
    EXPECT_NEAR(static_cast<double>(club.GetStageCountDown(ClubStageTwo)), kDay - 3600, 1);
    // The first stage gets its own full day after the second: 82,800 + 86,400 = 169,200 seconds.
    // The tolerance of one second allows for the hour that was played.
    EXPECT_NEAR(static_cast<double>(club.GetStageCountDown(ClubStageOne)), 2 * kDay - 3600, 1);
    Pass(kDay - 3600 + 20);
    EXPECT_EQ(club.GetCurrentStage(), ClubStageOne);
    // The end of the second stage takes its bar and the 200 to spare with it, so exactly one bar
    // remains.
    EXPECT_EQ(club.GetCurrentValue(), kBar);
    Pass(kDay);
    EXPECT_EQ(club.GetCurrentStage(), OutClub);
    EXPECT_EQ(club.GetCurrentValue(), 0);
    EXPECT_EQ(HourBonusManager::Instance().HourBonusInterval(), 3600);
    std::vector<ClubStage> entered;
    for (const ClubStageChangeEvent& event : stages.events)
        entered.push_back(event.Stage);
    EXPECT_EQ(entered, (std::vector{ClubStageOne, ClubStageTwo, ClubStageOne, OutClub}));
}

TEST_F(Club, PaysForPointsBeyondTwoBarsOnce) {
    Begin();
    club.AddClubPoints(100, "Test");
    Buy("6"); // to both bars at once: the second stage from now on, then the first
    EXPECT_EQ(club.GetCurrentStage(), ClubStageTwo);
    EXPECT_EQ(club.GetStageCountDown(ClubStageTwo), kDay);
    EXPECT_EQ(club.GetStageCountDown(ClubStageOne), 2 * kDay);
    // The points to spare become credits when the second stage ends, not when they are earned.
    EXPECT_EQ(club.GetDepositCredits(), 0u);
    Pass(kDay + 10);
    // 100 + 5000 points less two bars of 1400 leave 2300, at two credits each 4600.
    const std::uint64_t credits = 2 * (5100 - 2 * kBar); // at level 1 nothing has grown
    EXPECT_EQ(club.GetDepositCredits(), credits);
    const std::uint64_t before = CreditsManager::Instance().Credits();
    club.GetClubRewards();
    // The first call empties the deposit, so this one must add nothing.
    club.GetClubRewards();
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + credits);
}

TEST_F(Club, TakesACardAsAKeyOrAsPoints) {
    Begin();
    std::vector<std::pair<int, int>> shown;
    club.OnExperienceCard.Add(
        &club, [&](int days, int points, const Callback<>&) { shown.emplace_back(days, points); });
    club.AddClubPoints(500, "Test");
    club.AddExperienceCard(3, "Test");
    // Outside the club a card fills one whole bar on top of the 500 points and sets the length of
    // the stage to its own days.
    EXPECT_EQ(club.GetCurrentValue(), 500 + kBar);
    EXPECT_EQ(club.GetStageCountDown(ClubStageOne), 3 * kDay);
    club.AddExperienceCard(3, "Test");
    // Inside the club a card is worth 200 points a day instead, so three days give 600.
    EXPECT_EQ(club.GetCurrentValue(), 500 + kBar + 600);
    club.TryOpneChangeCardToPoints({});
    EXPECT_EQ(shown, (std::vector<std::pair<int, int>>{{3, 0}, {3, 600}}));
    bool goesOn = false;
    // With no card left to show, the callback has to run directly, or whoever waits for it would
    // be stuck.
    club.TryOpneChangeCardToPoints([&] { goesOn = true; });
    EXPECT_TRUE(goesOn);
}

// Whoever comes back is asked for the time; the first try fails.
TEST_F(Club, ClosesUntilTheTimeIsSureAndKeepsWhatIsGiven) {
    Begin();
    club.AddClubPoints(kBar, "Test");
    const std::string address = world.application.serverUrl;
    // Nothing is expected to listen on this port, so the question asked after the pause fails
    // quickly.
    world.application.serverUrl = "http://127.0.0.1:1/";
    world.input.Pause();
    world.Frame(0);
    world.input.Resume();
    world.Frame(0);
    WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
    EXPECT_EQ(club.GetCurrentStage(), OutClub);
    EXPECT_EQ(club.GetLevelUpRatio(), 1);
    Buy("3");
    club.AddClubPoints(20, "Test");
    club.AddExperienceCard(1, "Test");
    // The purchase, the points and the card are all set aside: the bar keeps its 1400.
    EXPECT_EQ(Record().BarPoints, kBar);

    world.application.serverUrl = address;
    WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 0.1);
    EXPECT_EQ(club.GetCurrentStage(), ClubStageOne);
    // 500 for product 3, 20 given directly and 200 for a card of one day, which counts as points
    // because the club is open again by then.
    EXPECT_EQ(club.GetCurrentValue(), kBar + 500 + 20 + 200);
    EXPECT_EQ(Record().DepositClubPoints + Record().DepositCardDays, 0);
}

TEST_F(Club, IsClosedForDevicesWithAWrongClock) {
    Record().BarPoints = kBar;
    Record().StageOneStamp = 1'800'000'000 + kDay;
    // The wrong clock comes first, so Begin runs once and with the club closed.
    for (const bool isRight : {false, true}) {
        // 300 seconds of difference are already too many, 299 are still accepted.
        world.clock.SetUtc(1'800'000'000'000 - (isRight ? 299'000 : 300'000));
        if (!isRight)
            Begin();
        NetworkTimeHelper::Instance().UpdateServerTime();
        WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
        EXPECT_EQ(ClubManager::IsRightTime(), isRight);
        EXPECT_EQ(club.GetCurrentStage(), isRight ? ClubStageOne : OutClub);
    }
}

// The record of a player who has been away for two days.
TEST_F(Club, EndsWhatHasPassedMeanwhile) {
    Record().BarPoints = 2 * kBar + 100;
    Record().StageOneStamp = 1'799'990'000;
    Record().StageTwoStamp = 1'799'900'000;
    // Has to exist before Begin, since the overdue stages end in there.
    const Heard<ClubStageChangeEvent> stages;
    Begin();
    EXPECT_EQ(club.GetCurrentStage(), OutClub);
    EXPECT_EQ(club.GetCurrentValue(), 0);
    // 2900 points less two bars leave 100, at two credits each.
    EXPECT_EQ(club.GetDepositCredits(), 200u);
    EXPECT_EQ(stages.events.size(), 2u);
}

TEST_F(Club, GivesPointsForDaysOfCheckingIn) {
    Begin();
    EXPECT_FALSE(club.TryCheckIn()); // no member
    club.AddClubPoints(kBar, "Test");
    // Keeps the membership alive while the test plays on into the next day.
    Record().StageOneStamp += 30 * kDay;
    // The test starts at 1,800,000,000, which is 8:00 UTC; 16 hours less a minute lead to 23:59.
    // One more minute brings a new calendar day, and with it another check-in although 24 hours
    // have not passed.
    Pass(16 * 3600 - 60); // 23:59
    EXPECT_TRUE(club.TryCheckIn());
    EXPECT_FALSE(club.TryCheckIn());
    Pass(60);
    EXPECT_TRUE(club.TryCheckIn());
    // Two days are checked in and the first reward needs three.
    EXPECT_FALSE(club.TryCollectDailyBonus());

    Record().CheckInDays = 8;
    ClubDailyBonusUpdateData data = club.GetDailyBonusLobbyData();
    // Eight days cover the rewards for 3 and 7, so 100 + 300 are ready. Once both are collected,
    // the same field tells the 800 of the next target.
    EXPECT_EQ(std::pair(data.NextTargetDays, data.RewardsNumber), std::pair(14, 400));
    EXPECT_TRUE(club.TryCollectDailyBonus(0));
    EXPECT_FALSE(club.TryCollectDailyBonus(0));
    // Index 2 is the reward for 14 days, out of reach at eight. The call without an index below
    // takes what is ready and not yet collected, here the 300.
    EXPECT_FALSE(club.TryCollectDailyBonus(2));
    EXPECT_TRUE(club.TryCollectDailyBonus());
    EXPECT_EQ(club.GetCurrentValue(), kBar + 400);
    EXPECT_EQ(Record().CheckInDays, 8);
    data = club.GetDailyBonusLobbyData();
    EXPECT_EQ(std::pair(data.NextTargetDays, data.RewardsNumber), std::pair(14, 800));
    EXPECT_FALSE(data.NextDayIsMax);

    Record().CheckInDays = 14;
    EXPECT_TRUE(club.TryCollectDailyBonus());
    EXPECT_EQ(club.GetCurrentValue(), kBar + 1200);
    // The last reward closes the round of check-ins: the days and the collected indexes start
    // over.
    EXPECT_EQ(Record().CheckInDays, 0);
    EXPECT_TRUE(club.GetCollectedIndexs().empty());
}

TEST_F(Club, CountsRoundsByTheirBetAndLevelsOfARoundWithIt) {
    Begin();
    CoreMachine machine{"M56", UserMachineData::Instance()};
    const auto result = machine.Spin(machine.MakeSpinInput(1000));
    int awarded = 0;
    club.OnAddSpinChange.Add(&club, [&](int points) { awarded += points; });
    const auto play = [&](std::uint64_t bet, int rounds) {
        while (rounds-- > 0)
            spinFollowers.bookRound.Raise({"M81", bet, 0, WinType::None, *result}); // whatever its list is
    };
    int maximum = 0;
    play(1000, 5); // the lowest bet is too low
    EXPECT_EQ(club.GetProgressByWay(GetPointsWay::Spin, maximum), 0);
    play(5000, 99); // the fourth of 1 to 5
    EXPECT_EQ(std::pair(club.GetProgressByWay(GetPointsWay::Spin, maximum), maximum), std::pair(99, 100));
    play(5000, 1);
    // A hundred rounds at the lowest bet that counts give 50. This bet stands two places above it,
    // at 12 more for each.
    EXPECT_EQ(awarded, 74); // 50 and two steps of 12
    EXPECT_EQ(club.GetCurrentValue(), 74);

    UserBasicData::Instance().SetUserLevelData({50, 0}, /*save=*/false);
    std::uint64_t lowest = 0;
    EXPECT_TRUE(club.CanCumulative(1'000'000, lowest));
    // The table has two rows for level 50, and the first one holds; with 50,3 this bet would
    // count.
    EXPECT_FALSE(club.CanCumulative(500'000, lowest));
    play(1'000'000, 100); // the first that counts at this level
    EXPECT_EQ(awarded, 74 + 50);

    UserBasicData::Instance().BeginRound();
    TovrelEventManager::instance().Raise(LevelupEvent{9, 10});
    EXPECT_EQ(club.GetCurrentValue(), 124) << "the round may be played again";
    // The bet is too low to count as a spin, but the booked round releases the 100 points held
    // back for the new level.
    play(1000, 1);
    EXPECT_EQ(club.GetCurrentValue(), 224);
    UserBasicData::Instance().EndRound();
    TovrelEventManager::instance().Raise(LevelupEvent{9, 11}); // by a gift
    EXPECT_EQ(club.GetCurrentValue(), 224);
    // No round is open here, so these 100 arrive with the event.
    TovrelEventManager::instance().Raise(LevelupEvent{11, 15});
    EXPECT_EQ(club.GetCurrentValue(), 324);
}

TEST_F(Club, SavesAFrameLaterOrWhenThePlayerLeaves) {
    Begin();
    // Loads the stored record over the live one and compares. The exchange puts the live points
    // back, so a failed check doesn't lose them: with 10 in memory and 0 stored it answers false,
    // and the save still to come writes 10.
    const auto isSaved = [] {
        const int points = Record().BarPoints;
        UserBasicData::Instance().Load();
        return std::exchange(Record().BarPoints, points) == points;
    };
    club.AddClubPoints(10, "Test");
    EXPECT_FALSE(isSaved());
    Play(0.05);
    EXPECT_TRUE(isSaved());
    club.AddClubPoints(10, "Test");
    // Leaving must save in this very frame, which takes no time, as the delayed save might not get
    // its turn.
    world.input.Pause();
    world.Frame(0);
    EXPECT_TRUE(isSaved());
}

} // namespace
