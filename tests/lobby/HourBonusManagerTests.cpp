/*
 * Runs the hourly bonus through simulated hours and compares what it promises with what the
 * player's credits gain. The tests share the manager and the player's saved data: each collection
 * moves the step within a round of rewards and restarts the wait. Bonuses are collected only after
 * the server has been asked for the time, because the device's clock alone doesn't count. The
 * amount grows with the VIP level and with a running event, and free spins of the wheel stay
 * outside of steps and waiting.
 */
#include "lobby/rules/HourBonusManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "tables/LevelConfigData.h"
#include "tables/RewardType.h"
#include "tables/VIPData.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

namespace {

struct HourBonuses : testing::Test, OnlineGame {
    // The zone is set through a static call and outlives the test, so the one that moves to PST8
    // would otherwise shift the local time of those after it.
    ~HourBonuses() override { engine::Clock::SetZone("UTC0"); }
    static std::uint64_t Credits() { return CreditsManager::Instance().Credits(); }

    HourBonusManager& bonus = HourBonusManager::Instance();
};

TEST_F(HourBonuses, PayEveryHourAndEndWithTheWheel) {
    EXPECT_FALSE(bonus.CanGetHourBonus()) << "the device's clock could be wrong";
    AskTheServerForTheTime();

    std::vector<RewardType> rewards;
    for (int i = 0; i < 2 * bonus.StepCount(); ++i) {
        EXPECT_TRUE(bonus.CanGetHourBonus());
        const std::uint64_t before = Credits();
        // Asked before collecting, since GetReward moves on to the next step. On the wheel's step
        // this amount isn't what is paid; ResultWheelReward holds that once the reward has been
        // given.
        const std::uint64_t credits = bonus.GetHourBonusWithoutActive();
        rewards.push_back(bonus.GetReward());
        const bool isWheel = rewards.back() == RewardType::Wheel;
        EXPECT_EQ(Credits() - before, isWheel ? bonus.ResultWheelReward : credits);
        EXPECT_GT(Credits(), before);
        // One second short of the interval there is still nothing to collect; the second after it
        // completes the hour.
        Play(HourBonusManager::OriginInterval - 1, 1);
        EXPECT_FALSE(bonus.CanGetHourBonus());
        Play(1, 1);
    }
    const std::vector<RewardType> round{
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Credits,
        RewardType::Wheel};
    // Comparing both ends of the list shows that the steps start over after the wheel.
    EXPECT_TRUE(std::ranges::equal(std::span(rewards).first(5), round));
    EXPECT_TRUE(std::ranges::equal(std::span(rewards).last(5), round));
}

TEST_F(HourBonuses, ComeWithinTheHourWhereverTheClockWas) {
    constexpr int kHour = HourBonusManager::OriginInterval;
    const DateTime future = MakeDateTime(2030, 1, 1);
    SavedAtOnce<DateTime>& last = UserBasicData::Instance().LastHourBonusDateTime;
    // A last bonus in 2030 would mean a wait of years, but the wait is cut to one interval. The
    // saved time itself stays as it is until the server has answered.
    last = future;
    EXPECT_EQ(bonus.GetLeftTime(), kHour);
    EXPECT_EQ(last.Get(), future)
        << "whether that time or the device's clock is wrong, only the server knows";
    AskTheServerForTheTime();
    EXPECT_EQ(bonus.GetLeftTime(), kHour);
    Play(kHour, 1);
    EXPECT_TRUE(bonus.CanGetHourBonus());

    bonus.GetReward();
    // Local time falls back by eight hours here, which must not turn the wait of one hour into
    // nine.
    engine::Clock::SetZone("PST8"); // the player has flown to the west
    EXPECT_EQ(bonus.GetLeftTime(), kHour);
    Play(kHour, 1);
    EXPECT_TRUE(bonus.CanGetHourBonus());
}

TEST_F(HourBonuses, GrowForVipsAndWithAnEvent) {
    const LevelConfigData level{
        .Level = 1, .RequiredXP = 100, .RequiredXPBefore = 100, .XPBetMultiplier = 1, .HourBonus = 10'000};
    LevelConfigData next = level;
    next.Level = 2;
    VIPData bronze, silver, super;
    bronze.VIPLeveL = 1;
    silver.VIPLeveL = 2;
    silver.VIPLevelNeedPoint = 100;
    silver.HourBonusAddition = 0.2f;
    super.VIPLeveL = 3;
    super.HourBonusAddition = 0.5f;
    ActivityData event;
    event.ID = 1;
    event.Type = ActivityType::DoubleHourBonus;
    event.ActivityValue = "2";
    files["Excels/Game/GameSetting_LevelConfig.tsv"] = TableOf<LevelConfigData>({level, next});
    files["Excels/Game/GameSetting_VIP.tsv"] = TableOf<VIPData>({bronze, silver, super});
    files["Excels/Activities/ActivitiesSetting_Activity.tsv"] = TableOf<ActivityData>({event});
    AskTheServerForTheTime();
    EXPECT_EQ(bonus.GetHourBonusWithoutActive(), 10'000u);
    UserBasicData::Instance().SetVIPPoint(100, false);
    EXPECT_EQ(bonus.GetHourBonusWithoutActive(), 12'000u);
    UserBasicData::Instance().IsSuperVIP = true;
    // The additions multiply: 10'000 * 1.2 = 12'000, then 12'000 * 1.5 = 18'000. Summing 0.2 and
    // 0.5 first would give 17'000.
    EXPECT_EQ(bonus.GetHourBonusWithoutActive(), 18'000u);

    ActivityConfig::Instance().Init();
    WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
    ActivityManager::Instance().TryOpenAllActivities();
    // The event is left out of this amount and comes in only when the reward is paid: 18'000 * 2 =
    // 36'000.
    EXPECT_EQ(bonus.GetHourBonusWithoutActive(), 18'000u);
    const std::uint64_t before = Credits();
    bonus.GetReward();
    EXPECT_EQ(Credits() - before, 36'000u);
}

TEST_F(HourBonuses, HaveFreeSpinsOfTheWheelThatDontWait) {
    AskTheServerForTheTime();
    bonus.GetReward();
    bonus.SetIntervalRate(0.5f);
    EXPECT_EQ(bonus.GetLeftTime(), 1800);
    UserBasicData::Instance().FreeWheelBonus = 2;
    const std::uint64_t before = Credits();
    // Takes one of the two free spins, but leaves the step at 1 and the halved wait of 1800
    // seconds running.
    bonus.GainFreeWheelReward();
    EXPECT_EQ(Credits() - before, bonus.ResultWheelReward);
    EXPECT_EQ(bonus.FreeWheelBonusCount(), 1);
    EXPECT_EQ(bonus.GetCurGotStep(), 1);
    EXPECT_EQ(bonus.GetLeftTime(), 1800);
}

} // namespace
