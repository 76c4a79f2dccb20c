#include "activities/double_special_win/DoubleSpecialWinActivityController.h"
#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/winning_boost/WinningBoostActivityController.h"
#include "activities/winning_boost/rules/WinningBoostActivity.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/UIUtility.h"
#include "store/StoreController.h"
#include "store/packages/StoreExtraBuff.h"
#include "store/rules/StoreManager.h"
#include "tests/OnlineGame.h"
#include "tests/PopViews.h"
#include "tests/TestContent.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/windows/WindowManager.h"
#include "userdata/BuffStates.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

namespace {

constexpr std::int64_t kNow = 1'800'000'000, kHour = 3600, kDay = 24 * kHour; // Friday, 08:00

// Two runs of an event, each four days long.
struct BuffActivities : testing::Test, OnlineGame {
    void Schedule(ActivityType type, const char* bundle, const char* value = "") {
        ActivityData event;
        event.Type = type;
        event.BundleName = bundle;
        event.ActivityValue = value;
        event.LevelLimit = 5;
        std::vector<ActivityData> rows(2, event);
        for (int i = 0; i < 2; ++i) {
            rows[i].ID = i + 1;
            rows[i].StartDate = kNow + 10 * i * kDay;
            rows[i].EndDate = rows[i].StartDate + 4 * kDay;
        }
        files["Excels/Activities/ActivitiesSetting_Activity.tsv"] = TableOf(rows);
        player.SetUserLevelData({5, 0}, false);
        AskTheServerForTheTime();
        ActivityConfig::Instance().Init();
        ActivityManager::Instance().Init();
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources(); // to which the event's content is added
        PlayerTrials::Download(bundle);
        TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
        ASSERT_TRUE(ActivityManager::Instance().IsActivityOpen(type));
    }

    static IAPData Begin(const char* product) {
        IAPData purchase;
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    static void Pay(const IAPData& purchase) {
        const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        TovrelEventManager::instance().Raise(BuySuccessEvent{row, &purchase});
    }
    static DoubleSpecialWinActivity& DoubleWin() {
        return *ActivityManager::Opened<DoubleSpecialWinActivity>();
    }
    WinningBoostBuff Boost() const { return player.GetWinningBoostBuff(); }
    void Win(std::uint64_t win, std::uint64_t bet = 100) const {
        const std::string machine = _machine.Name();
        spinFollowers.bookRound.Raise({machine, bet, win, WinType::Normal, *_result});
    }
    std::vector<std::uint64_t> Mails() const {
        std::vector<std::uint64_t> credits;
        for (const MailInfor& mail : *player.MailInforList)
            credits.push_back(mail.Bonus);
        return credits;
    }

    UserBasicData& player = UserBasicData::Instance();

private:
    CoreMachine _machine{"M56", UserMachineData::Instance()};
    const std::shared_ptr<CoreSpinResult> _result = _machine.Spin(_machine.MakeSpinInput(100));
};

TEST_F(BuffActivities, PayOneSpecialWinTwiceForTheFirstPurchaseOfADay) {
    using enum DoubleSpecialWinBuff;
    Schedule(ActivityType::DoubleSpecialWin, "doublespecialwin1");
    const std::int64_t lucky = player.LuckyCount;
    EXPECT_FALSE(DoubleWin().TryUseBuff(700));
    EXPECT_TRUE(DoubleWin().ShouldPopActiveWindow());
    Pay(Begin("3"));
    EXPECT_FALSE(DoubleWin().ShouldPopActiveWindow()) << "it would offer what the player has";
    EXPECT_EQ(player.LuckyCount, lucky) << "on Fridays";
    EXPECT_EQ(DoubleWin().GetBuffState(), Valid);
    const std::uint64_t before = CreditsManager::Instance().Credits();
    EXPECT_TRUE(DoubleWin().TryUseBuff(700));
    Pay(Begin("3"));
    EXPECT_EQ(DoubleWin().GetBuffState(), Used);
    EXPECT_FALSE(DoubleWin().TryUseBuff(700));
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + 700);

    Play(kDay, 60);
    EXPECT_EQ(DoubleWin().GetBuffState(), CanAdd);
    Pay(Begin("3"));
    EXPECT_GT(player.LuckyCount, lucky) << "on Saturdays";
    EXPECT_TRUE(DoubleWin().TryUseBuff(700));
}

TEST_F(BuffActivities, KeepTheSecondPaymentOfAWinWithItsRound) {
    Schedule(ActivityType::DoubleSpecialWin, "doublespecialwin1");
    Pay(Begin("3"));
    const std::uint64_t before = CreditsManager::Instance().Credits();
    player.BeginRound();
    EXPECT_TRUE(DoubleWin().TryUseBuff(700));
    player.Save(); // as for a purchase, in the middle of a bonus game
    EXPECT_EQ(DoubleWin().GetBuffState(), DoubleSpecialWinBuff::Used);
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + 700);
    player.Load(); // the game was killed
    EXPECT_EQ(DoubleWin().GetBuffState(), DoubleSpecialWinBuff::Valid);
    EXPECT_EQ(CreditsManager::Instance().Credits(), before);
}

TEST_F(BuffActivities, BringWhatWasShownAlsoBeforeTheyOpenAgain) {
    Schedule(ActivityType::DoubleSpecialWin, "doublespecialwin1");
    const IAPData purchase = Begin("3"), late = Begin("3");
    const auto reachLevel = [this](float level) {
        player.SetUserLevelData({level, 0}, false);
        ActivityManager::Instance().TryOpenAllActivities();
    };
    reachLevel(1);
    player.DoubleSpecialWinBuff = {{4, kNow - kDay}}; // of yesterday, which nobody has cleared
    Pay(purchase);
    reachLevel(5);
    EXPECT_EQ(DoubleWin().GetBuffState(), DoubleSpecialWinBuff::Valid);
    Play(5 * kDay, kHour);
    Pay(late);
    EXPECT_FALSE(player.GetDoubleSpecialWinBuff()) << "the event is over";
}

TEST_F(BuffActivities, EarnAShareOfEachWinUpToTheCapOfTheRun) {
    Schedule(ActivityType::WinningBoost, "winningboost1", "1;1000");
    Win(500);
    Pay(Begin("1"));
    IAPData cheaper = Begin("2");
    cheaper.tokens["DiscountId"] = "7";
    Pay(cheaper);
    EXPECT_FALSE(Boost().IsValid());
    Pay(Begin("6")); // 25% for 4 hours
    Pay(Begin("2")); // 5% for 15 minutes
    EXPECT_EQ(Boost().returnRatio, 0.25f);
    EXPECT_NEAR(Boost().endTimeStamp, kNow + 4.25 * kHour, 60);
    for (const std::uint64_t win : {10, 14, 0, 1200}) // halves become even: 2, 4, 0
        Win(win);
    EXPECT_EQ(Boost().rewardCredits, 306u);

    Play(4.5 * kHour, 60);
    EXPECT_TRUE(WinningBoostActivity::IsBuffOver());
    Pay(Begin("6")); // the last one is settled first
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{306});
    EXPECT_NEAR(Boost().endTimeStamp, kNow + 8.5 * kHour, 180);
    Win(1'000'000);
    Win(1'000'000);
    EXPECT_EQ(Boost().rewardCredits, 694u);

    const IAPData late = Begin("6");
    Play(11 * kDay, kHour); // into the next run
    EXPECT_EQ(Mails(), (std::vector<std::uint64_t>{306, 694}));
    EXPECT_EQ(player.WinningBoostBuffCollectedReward, 0u);
    EXPECT_FALSE(Boost().IsValid());
}

TEST_F(BuffActivities, KeepTheBestWinUntilTheMatchIsOver) {
    Schedule(ActivityType::WinningBoost, "topwinmatch1", "2");
    Pay(Begin("2")); // up to 20 bets
    const struct {
        std::uint64_t win, bet, best;
    } cases[] = {
        {1000, 100, 1000}, {5000, 100, 2000}, {1500, 100, 2000}, {900'000'000, 6'172'840, 123'456'800}};
    for (const auto& c : cases) {
        Win(c.win, c.bet);
        EXPECT_EQ(Boost().rewardCredits, c.best) << c.win;
    }
    Play(3 * kDay, kHour);
    EXPECT_FALSE(WinningBoostActivity::IsBuffOver());
    WinningBoostActivity::CollectRewards();
    EXPECT_TRUE(Mails().empty());
    Play(kDay, kHour);
    EXPECT_FALSE(WinningBoostActivity::IsNowAmongActivityDuration());
    WinningBoostActivity::MailRewardsOfLastActivity();
    WinningBoostActivity::MailRewardsOfLastActivity();
    ASSERT_EQ(Mails(), std::vector<std::uint64_t>{123'456'800});
    EXPECT_NE(player.MailInforList->front().Message.find("best spin"), std::string::npos);
}

// In a scene that holds nothing itself.
struct BuffActivityWindows : BuffActivities {
    BuffActivityWindows() {
        AskTheServerForTheTime();
        BringPopViews(world);
        files["Scenes/Fair.json"] = "{}";
        world.scenes.Open("Fair");
        // The loading screen asks for the time, too. A late answer would turn the clock back.
        WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
        world.Frame(0);
    }

    int MarksInTheStore() { // that the next visit shows
        StoreController::Instance().TryShowBigStore();
        Play(1);
        std::vector<StoreExtraBuff*> marks;
        UIUtility::FindObj("Frame/Packages")->GetAllBelow(marks);
        const auto count = std::ranges::count_if(
            marks, [](const StoreExtraBuff* mark) { return mark->GetNode().IsActiveSelf(); });
        WindowManager::Instance().ClearAllWindows();
        Play(1);
        return static_cast<int>(count);
    }
};

TEST_F(BuffActivityWindows, MarkPackagesOnlyWhileTheyBringTheSecondPayment) {
    DoubleSpecialWinActivityController::Instance().Init();
    Schedule(ActivityType::DoubleSpecialWin, "doublespecialwin1");
    EXPECT_EQ(MarksInTheStore(), 6);
    Pay(Begin("3"));
    EXPECT_EQ(MarksInTheStore(), 0);
    Play(kDay, 60);
    EXPECT_EQ(MarksInTheStore(), 6);
}

TEST_F(BuffActivityWindows, MarkOnlyPackagesThatCountMoreInTheMatch) {
    WinningBoostActivityController::Instance().Init();
    Schedule(ActivityType::WinningBoost, "topwinmatch1", "2");
    EXPECT_EQ(MarksInTheStore(), 5);
    Pay(Begin("3")); // the second of them
    EXPECT_EQ(MarksInTheStore(), 3);
}

struct BoostWindows : BuffActivityWindows,
                      testing::WithParamInterface<std::pair<const char*, const char*>> {};

TEST_P(BoostWindows, LeadToTheStoreThenTellOfTheBuffAndOfItsEnd) {
    auto& windows = WinningBoostActivityController::Instance();
    windows.Init();
    Schedule(ActivityType::WinningBoost, GetParam().first, GetParam().second);
    const auto expect = [this](const char* window) {
        Play(1);
        EXPECT_TRUE(world.status.Is("window", window)) << window;
        WindowManager::Instance().ClearAllWindows();
    };
    windows.OnEntranceClick();
    expect("WinningBoostGuidance");
    Pay(Begin("6"));
    Win(1000);
    windows.OnEntranceClick();
    expect("WinningBoostActivityView");
    world.clock.SetUtc(static_cast<std::int64_t>(Boost().endTimeStamp) * 1000);
    windows.Tick();
    Play(7);
    EXPECT_TRUE(world.status.Is("window", "WinningBoostCollectWindow")) << "waits for who is there";
    PlayedMachine::Instance().Mode = SpinMode::Auto;
    Play(7);
    EXPECT_TRUE(world.status.Is("window", "")) << "lets auto spin go on";
    windows.Tick(); // a match pays only now that the event is over
    EXPECT_EQ(Mails().size(), 1u);
}

INSTANTIATE_TEST_SUITE_P(
    ,
    BoostWindows,
    testing::Values(std::pair("winningboost1", "1;1000"), std::pair("topwinmatch1", "2")),
    [](const auto& boost) { return std::string(boost.param.first); });

} // namespace
