/*
 * Plays Pass seasons from before their start until after their end: scores, free and paid rewards,
 * bought levels, the chest that is paid out by mail, and the windows that show it all. The fixture
 * fills its tables in the constructor and Begin writes them out, so a test changes rows before it
 * calls Begin. OpenStore must come before a payment, and GoTo moves the clock along the schedule.
 * Tests act on the singleton managers directly, through events or by pressing buttons, then read
 * the managers, the player's records or the texts on screen.
 */
#include "missions/rules/PassManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "engine/view/Text.h"
#include "engine/widgets/ScrollView.h"
#include "events/AccountEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/UIUtility.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "missions/MissionController.h"
#include "missions/window/MissionTargetScoreNode.h"
#include "missions/window/MissionView.h"
#include "progress/rules/UnLockSystemController.h"
#include "sdk/PaymentProvider.h"
#include "store/StoreController.h"
#include "store/rules/StoreManager.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "tests/missions/MissionBundle.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

constexpr std::int64_t kNow = 1'800'000'000, kDay = 86'400;
constexpr const char* kSchedule = "Excels/Activities/ActivitiesSetting_Activity.tsv";
constexpr int kTargets = 5, kScore = 100; // from one to the next

// Two seasons of four weeks, with a week between them. The first begins tomorrow.
struct Seasons : WindowGame {
    Seasons() {
        std::filesystem::create_directories(shop.path);
        // Marks the guide as seen, or it would start when a test opens the mission window.
        // AreExplainedOnce sets this back to false.
        UserDeviceLocalData::Instance().PassGuideShowd = true;
        for (int season = 1; season <= 2; ++season) {
            NewMissionGroupData& group = bundle.groups.emplace_back();
            group.Group = 10 + season;
            group.FreshType = MissionFreshType::Pass;
            // The season's number as text, which is also the ID of its event below. Group 11 with
            // targets 101 to 105 thus belongs to event 1, and group 12 with targets 201 to 205 to
            // event 2.
            group.FreshParam = std::to_string(season);
            for (int place = 1; place <= kTargets; ++place) {
                NewMissionTargetData& target = bundle.targets.emplace_back();
                target.ID = 100 * season + place;
                target.Group = group.Group;
                // Totals from the season's start, not steps: the targets lie at 100, 200 and so on
                // up to 500, so a score of 250 has reached two of them.
                target.Score = kScore * place;
                target.Distance = 206 * place;
                target.Reward = target.ExpensiveReward = 101;
                target.ExpansiveLevel = 1;
            }
        }
        // Chest scores count from the last target, not from zero. A season score of 620 is 120
        // past the 500, which reaches level 2 (100) but not level 3 (150), so the chest holds 2000
        // credits.
        bundle.chest = {{}, {}, {}, {}};
        for (int level = 0; level < 4; ++level) {
            bundle.chest[level].Level = level;
            bundle.chest[level].Score = 50 * level;
            bundle.chest[level].Credits = 1000 * level;
        }
        ActivityData& missions = events.emplace_back();
        missions.ID = 9;
        missions.Type = ActivityType::NewMission;
        missions.StartDate = kNow;
        missions.BundleName = "new_mission1";
        for (int season = 1; season <= 2; ++season) {
            ActivityData& event = events.emplace_back();
            event.ID = season;
            event.Type = ActivityType::Pass;
            // In days after kNow, the first season runs from 1 to 29 and the second from 36 to 64.
            // Day 30 is therefore in the gap and day 36 is the first of the new season.
            event.StartDate = kNow + kDay + (season - 1) * 35 * kDay;
            event.EndDate = event.StartDate + 28 * kDay;
        }
    }

    // Brings the game up in the order its parts depend on: tables on disk, content sources,
    // server, server time, schedule, then the mission bundle. Whatever a test changes in the
    // bundle after this call isn't written out any more.
    void Begin() {
        bundle.Write(world.application.dataFolder);
        // Two readers are kept, one from before the sources are opened and one from after. The
        // later one is asked first, and the earlier one fills in the files that it doesn't find.
        const auto views = world.content.GetReader();
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        const auto all = world.content.GetReader();
        // The schedule is built from the events member at each read, not copied here, so a test
        // can move the seasons later and have the table loaded again.
        world.content.SetReader([=, this](const std::string& path) {
            if (path == kSchedule)
                return std::optional(TableOf(events));
            const auto file = all(path);
            return file ? file : views(path);
        });
        server.Connect(world);
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 1); // it asks again
        ActivityConfig::Instance().Init();
        ActivityManager::Instance().Init();
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
        // A failed ASSERT leaves only this function. The test that called it goes on, so its later
        // failures may just follow from this one.
        ASSERT_TRUE(MissionManager::Instance().Inited());
    }
    void OpenStore() {
        // The store's server hands out files from this folder, so the product list has to be there
        // before the store is started.
        std::filesystem::copy(BUILD_FOLDER "/content/server/products.json", shop.path);
        StoreController::Instance().Init();
        WaitFor([] { return StoreManager::Instance().IsInitialized(); });
        // Raised by hand, since no scene is loaded here: it tells the listeners that the game came
        // from loading into the lobby.
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"StartLoading", "MainMapNew"});
    }
    static void Pay() {
        // Without an open question this returns before the answer is given, so the purchase must
        // have been started first.
        ASSERT_TRUE(PaymentProvider::Instance().CurrentQuestion());
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
    }
    // The lobby, on that day of the schedule. Seconds went by while the server was asked for the time, more
    // on a busy computer.
    void GoTo(std::int64_t day) {
        // One hour into the day, in milliseconds. GoTo(1) thus lands an hour after the first
        // season began and not on the boundary itself.
        world.clock.SetUtc((kNow + day * kDay + 3600) * 1000);
        Play(2);
        TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
    }
    // Gives one entry per mail, so comparing with {2000} checks the amount and also that no second
    // mail was sent.
    static std::vector<std::uint64_t> Mails() {
        std::vector<std::uint64_t> credits;
        for (const MailInfor& mail : *records().MailInforList) {
            if (mail.Type == "12")
                credits.push_back(mail.Bonus);
        }
        return credits;
    }
    // Needs a mission window that was opened before, because neither the view nor the found node
    // is checked.
    static std::string ShownScore() {
        engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
        return window.FindDeep("Pass/Score/Text")->Get<engine::Text>()->text;
    }
    static UserBasicData& records() { return UserBasicData::Instance(); }
    static void AddScore(std::uint64_t score) {
        MissionManager::Instance().AddMissionScore(MissionFreshType::Pass, score);
    }
    // Asks for both the free and the paid reward of each target and leaves it to CollectTargets to
    // refuse those that are not due. The size of the result is therefore the number of rewards
    // that were really given. The season's group must exist, as its pointer isn't checked.
    std::vector<RewardNode> CollectAll() const {
        std::vector<MissionTargetRewardData> all;
        for (const NewMissionTargetData* target :
             missions.GetGroupByType(MissionFreshType::Pass)->MissionTargets()) {
            all.push_back({target, false});
            all.push_back({target, true});
        }
        return MissionManager::Instance().CollectTargets(all);
    }

    MissionBundle bundle;
    std::vector<ActivityData> events;
    const struct Shop { // outlives the server, which may still be writing there
        ~Shop() { std::filesystem::remove_all(path); }
        std::filesystem::path path;
    } shop{std::filesystem::path(dataFolder) += "-shop"};
    // The time route gives a fixed answer, kNow in milliseconds, however far a test has moved its
    // own clock.
    const TestServer server{
        shop.path, shop.path, R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
    PassManager& pass = PassManager::Instance();
    MissionManager& missions = MissionManager::Instance();
};

TEST_F(Seasons, PayForScoreAndSendWhatTheChestHolds) {
    Begin();
    EXPECT_FALSE(pass.IsPassOpen());
    GoTo(1);
    ASSERT_TRUE(pass.IsPassOpen());
    // 250 reaches the targets at 100 and 200. Their free rewards can be taken now, and their paid
    // ones only after the pass is granted, hence twice the count of 2.
    AddScore(250);
    EXPECT_EQ(pass.AvailableRewardCount(), 2);
    EXPECT_EQ(CollectAll().size(), 2u);
    ASSERT_TRUE(pass.GrantPass());
    EXPECT_EQ(pass.AvailableRewardCount(), 2) << "the paid ones";
    EXPECT_EQ(CollectAll().size(), 2u);
    // Listens from here on. The first 250 brings the score to exactly 500, the last target, and
    // raises the event; the 120 after it must not raise it again.
    const Heard<PassFinishEvent> finished;
    AddScore(250);
    AddScore(120);
    EXPECT_EQ(finished.events.size(), 1u);
    EXPECT_EQ(pass.GetCurrentExtraTargetLevel(), 2);
    EXPECT_EQ(pass.PassFinalReward(), 2000u);

    // Loading the user's data again must not restart a running season. Targets 3 to 5 are still
    // uncollected, free and paid, which makes 6.
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_EQ(CollectAll().size(), 6u) << "it is the same season";
    EXPECT_TRUE(Mails().empty());
    // In the gap between the seasons the chest is paid by mail. The visit a day later checks that
    // this happens once.
    GoTo(30);
    EXPECT_FALSE(pass.IsPassOpen());
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{2000});
    GoTo(31);
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{2000});

    GoTo(36);
    ASSERT_TRUE(pass.IsPassOpen());
    EXPECT_EQ(missions.GetScore(MissionFreshType::Pass), 0u);
    EXPECT_FALSE(pass.HasPass());
    ASSERT_TRUE(pass.GrantPass());
    // 600 is 100 past the last target, so this chest holds 2000 as well. All five targets are
    // reached with the pass held, which gives 10 rewards.
    AddScore(600);
    EXPECT_EQ(CollectAll().size(), 10u);
    for (int season = 1; season <= 2; ++season) { // they come again
        // Moves the first season to days 183 to 211 and keeps its ID. Day 184 is then in a season
        // whose number was played before, and its old score and collected rewards must not count.
        events[season].StartDate += 182 * kDay;
        events[season].EndDate += 182 * kDay;
    }
    // The table was read already, so it has to be forgotten before LoadData can see the moved
    // dates.
    world.content.Forget({kSchedule});
    ActivityConfig::Instance().LoadData();
    GoTo(184);
    // The second season ended unseen, between the visits on days 36 and 184. Its 2000 joins the
    // unread 2000 of the first in a single mail.
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{4000}) << "it is added to the one that waits";
    EXPECT_EQ(missions.GetScore(MissionFreshType::Pass), 0u);
    AddScore(100);
    EXPECT_EQ(CollectAll().size(), 1u);
}

TEST_F(Seasons, SendTheChestOfTheServersCopyOnce) {
    Begin();
    GoTo(1);
    pass.GrantPass();
    AddScore(600);
    // A snapshot from the middle of the season: the pass is held, the chest stands at 2000 and no
    // mail has been sent.
    const auto copy = UserBasicDataJSON::CreatDataDic();
    GoTo(10);
    records().LastPassFinalRewawrd = 77; // of somebody else
    // The event has to follow the new data, as it makes the managers take up what was just put
    // into the records.
    const auto takeOver = [](const auto& data) {
        UserBasicDataJSON::UseJSONToData(data);
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
    };
    takeOver(copy);
    // The 77 set above must be gone: what counts is the chest in the copy that was taken over.
    EXPECT_EQ(pass.PassFinalReward(), 2000u);
    EXPECT_TRUE(pass.HasPass());
    GoTo(30);
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{2000});
    // This copy is made after the mail was sent, so it holds the mail and the fact that the season
    // is settled. Taking it over brings the mail back, and the next visit must not add another.
    const auto settled = UserBasicDataJSON::CreatDataDic();
    records().MailInforList->clear();
    takeOver(settled);
    GoTo(31);
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{2000}) << "which waits in that copy";
    // The older copy still has the full chest and knows of no mail. After the next visit there
    // must again be exactly one mail of 2000, neither none nor 4000.
    takeOver(copy); // of a device that has not seen the end
    GoTo(32);
    EXPECT_EQ(Mails(), std::vector<std::uint64_t>{2000});
}

TEST_F(Seasons, GiveMoreForSomeTargetsThatAreReachedInTime) {
    for (const int place : {1, 2, 4}) {
        NewMissionTargetData& target = bundle.targets[place - 1];
        // Targets 1, 2 and 4 give something extra if they are reached within two days; 3 and 5
        // have no such offer.
        target.LimitedReward = target.LimitedExpansiveReward = 101;
        target.LimitedTime = 2 * kDay;
    }
    Begin();
    GoTo(1);
    // The offers run one at a time. The next one begins when the one before is reached, so its two
    // days don't count from the season's start.
    EXPECT_EQ(records().lastLimitedTargetId, 101);
    GoTo(2);
    AddScore(100);
    EXPECT_TRUE(missions.HasLimitedMissionTargetReached(101));
    EXPECT_EQ(records().lastLimitedTargetId, 102);
    // The offer of 102 began on day 2 and lasted until day 4. The score passes 200 on day 5, so
    // that target gives only its plain reward.
    GoTo(5);
    AddScore(50);
    EXPECT_EQ(records().lastLimitedTargetId, 102) << "nothing new while it isn't reached";
    AddScore(50);
    EXPECT_FALSE(missions.HasLimitedMissionTargetReached(102)) << "it came too late";
    EXPECT_EQ(records().lastLimitedTargetId, 104);
    // From 200 to 500 in one step. The offer of 104 began a moment ago, on day 5, and is met.
    AddScore(300);
    EXPECT_TRUE(missions.HasLimitedMissionTargetReached(104));
    EXPECT_FALSE(missions.HasLimitedMissionTargetReached(102));
    // Five free rewards and the two extras of targets 101 and 104. No pass was granted, so nothing
    // paid is among them.
    EXPECT_EQ(CollectAll().size(), 7u);
}

TEST_F(Seasons, SellLevelsUpToTheChest) {
    Begin();
    GoTo(1);
    pass.GrantPass();
    // The score before, the levels bought and the score after. Levels end on targets up to 500 and
    // then on the chest's steps at 550, 600 and 650. Five levels from 250 stop at 500, as one
    // purchase doesn't run on into the chest, and five from 520 stop at 650, where the chest is
    // full. From 660 nothing is left to sell: 0 stands for a refused purchase.
    const struct {
        std::uint64_t score;
        int count;
        std::uint64_t after;
    } cases[] = {{250, 5, 500}, {250, 1, 300}, {450, 5, 500}, {500, 1, 550}, {520, 5, 650}, {660, 1, 0}};
    for (const auto& c : cases) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, std::to_string(c.score));
        missions.ClearPassTarget();
        AddScore(c.score);
        const IAPCatalogData* row = pass.GetPassLevelIAPCateGoryData(c.count);
        EXPECT_EQ(pass.GrantLevels(*row).has_value(), c.after != 0) << "else the payment waits";
        // For the refused purchase after is 0, so the larger value is the unchanged score.
        EXPECT_EQ(missions.GetScore(MissionFreshType::Pass), std::max(c.after, c.score));
    }
    EXPECT_EQ(PassManager::GetLevelCount(*pass.GetAllPassLevelIAPCateGoryDatas().back()), 10);
}

// One pass was paid for before the season, one more while that is held, and both come in the end.
TEST_F(Seasons, TakePaymentsThatHaveWaitedForThem) {
    Begin();
    OpenStore();
    EXPECT_FALSE(pass.StartBuyPass(1)) << "no season is open";
    const std::string product = pass.GetPassBuyIAPCateGoryData(1)->ID;
    // Goes straight to the store, because StartBuyPass has just refused; only this way can a
    // payment exist before the season does.
    StoreManager::Instance().InitiatePurchase(product);
    Pay();
    const auto askTheStore = [] { // for two minutes. How many payments still wait?
        for (int second = 0; second < 120;)
            second += !PlayOnline(1);
        return UserDeviceLocalData::Instance().VerityIAPDic->size();
    };
    EXPECT_EQ(askTheStore(), 1u);
    GoTo(1);
    EXPECT_EQ(askTheStore(), 0u);
    EXPECT_TRUE(pass.HasPass());
    EXPECT_FALSE(pass.StartBuyPass(1));

    // Stays the same while the payment waits and rises when the pass is handed out, on day 36.
    const int bought = records().BuyNumber;
    StoreManager::Instance().InitiatePurchase(product); // as a second device would, which doesn't know
    Pay();
    GoTo(20);
    EXPECT_EQ(askTheStore(), 1u);
    GoTo(30);
    EXPECT_EQ(askTheStore(), 1u) << "no season is open";
    EXPECT_EQ(records().BuyNumber, bought);
    GoTo(36);
    EXPECT_EQ(askTheStore(), 0u);
    EXPECT_TRUE(pass.HasPass());
    EXPECT_EQ(records().BuyNumber, bought + 1);
}

TEST_F(Seasons, OfferTheirPassToWhoeverCanUseIt) {
    events[1].ActivityValue = "M61";
    Begin();
    int intros = 0, offers = 0;
    pass.Event_ShowIntroWindow.Add(&reader, [&] { ++intros; });
    pass.Event_ShowBuyPassWindow.Add(&reader, [&] { ++offers; });
    // Returns the running totals of both events after one visit to the lobby, so an unchanged pair
    // means that nothing was offered.
    const auto visit = [&] {
        pass.CheckIfNeedShowIntroWindow();
        pass.CheckIfNeedShowBuyPassWindow();
        return std::pair(intros, offers);
    };
    GoTo(1);
    EXPECT_EQ(visit(), std::pair(0, 0)) << "he doesn't know the missions";
    // All bits set: every system counts as explained, the missions too.
    UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0};
    EXPECT_EQ(visit(), std::pair(1, 1));
    EXPECT_EQ(visit(), std::pair(1, 1));
    // Long enough for the purchase offer to come again, while the intro stays at one showing. Once
    // the pass is held, the same wait brings no offer.
    Play(700, 1);
    EXPECT_EQ(visit(), std::pair(1, 2));
    pass.GrantPass();
    Play(700, 1);
    EXPECT_EQ(visit(), std::pair(1, 2));
}

TEST_F(Seasons, TellWhatWasBoughtAndReached) {
    Begin();
    OpenStore();
    MissionController::Instance().Init();
    GoTo(1);
    UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0};
    pass.CheckIfNeedShowIntroWindow();
    pass.CheckIfNeedShowBuyPassWindow();
    Play(0.5);
    EXPECT_TRUE(IsOpen("PassIntroWindow"));
    // Both windows were asked for at once, but the purchase offer appears only when the intro has
    // been closed.
    Press("PassIntroWindow/Frame/Close");
    EXPECT_TRUE(IsOpen("PassBuyWindow"));
    Press("PassBuyWindow/Frame/Buy");
    EXPECT_FALSE(IsOpen("PassBuyWindow"));
    Pay();
    WaitFor([this] { return pass.HasPass(); });
    Play(0.5);
    EXPECT_TRUE(CommonTipsController::Instance().TryConfirm()) << "no track shows it";
    Play(0.5);

    AddScore(kScore * kTargets);
    Play(0.5);
    Press("PassFinishWindow/Ok");
    AddScore(120); // the chest's levels lie at 100 and 150
    Play(0.5);
    EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown()) << "once in a season";
    MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
    Play(0.5);
    engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
    // The score is 620. The chest's level 2 lies at 600 and level 3 at 650, so 20 of 50 points are
    // done.
    EXPECT_EQ(window.FindDeep("Chest/Way/Text")->Get<engine::Text>()->text, "20/50");
}

TEST_F(Seasons, ComeIntoTheOpenWindow) {
    Begin();
    world.clock.SetUtc((kNow + kDay - 60) * 1000); // the missions of the day are there
    Play(2);
    MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
    Play(0.5);
    // The same node is looked at before and after the season begins, so the open window has to
    // show it by itself, without being opened again.
    const engine::Node& season = *MissionController::Instance().GetMissionView()->GetNode().FindDeep("Pass");
    EXPECT_FALSE(season.IsActive());
    GoTo(1);
    EXPECT_TRUE(season.IsActive());
}

TEST_F(Seasons, SellThePassAndLevelsOnTheirTrack) {
    NewMissionTargetData& limited = bundle.targets[1];
    limited.LimitedReward = limited.LimitedExpansiveReward = 101;
    limited.LimitedTime = kDay;
    Begin();
    OpenStore();
    MissionController::Instance().Init();
    GoTo(1);
    AddScore(kScore);
    MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
    Play(0.5);
    engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
    const auto& targets = window.FindDeep("Targets/Nodes")->Children();
    // Reads the label anew at each call, since it changes from a countdown to a final word.
    const auto offer = [&] { return targets[1]->FindDeep("Free/Limited/Time")->Get<engine::Text>()->text; };
    // The visit is an hour into the season, yet almost the full day is left: the offer's time runs
    // from when it is made.
    EXPECT_TRUE(offer().starts_with("23:59:")) << offer();

    const std::uint64_t before = CreditsManager::Instance().Credits();
    auto* free = targets[0]->FindDeep("Free")->Get<CommonMissionTargetItem>();
    free->CollectOnClick();
    // Closing the window gives nothing and leaves the reward to be collected, as the second try
    // shows.
    Press("GainFreeRewardWindow/Close");
    EXPECT_EQ(CreditsManager::Instance().Credits(), before);
    free->CollectOnClick();
    Press("GainFreeRewardWindow/Collect");
    EXPECT_GT(CreditsManager::Instance().Credits(), before);

    targets[0]
        ->FindDeep("Paid")
        ->Get<CommonMissionTargetItem>()
        ->CollectOnClick(); // the score has reached it
    Play(0.5);
    Press("PassBuyWindow/Frame/Close");
    EXPECT_TRUE(IsOpen("MissionWindow")) << "the offer lay above it";
    Press("Buttons/Buy");
    // The back key closes the offer on top and leaves the mission window under it open.
    PressBack();
    EXPECT_TRUE(IsOpen("MissionWindow"));
    Press("Buttons/Buy");
    Press("PassBuyWindow/Frame/Buy");
    Pay();
    WaitFor([this] { return pass.HasPass(); });
    const engine::Node& lock = *targets[0]->FindDeep("Paid/Lock");
    EXPECT_TRUE(lock.IsActive()) << "it opens before the player's eyes";
    Play(8);
    EXPECT_FALSE(lock.IsActive());
    Press("BuyLevels");
    Press("PassBuyLevelWindow/Frame/2/Buy");
    Pay();
    WaitFor([this] { return pass.IsReachExtraReward(); });
    Play(0.5);
    // The manager already has the new score, but the track still shows the old one and the finish
    // window waits until the numbers have risen.
    EXPECT_EQ(ShownScore(), "100/500") << "it rises first";
    EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown());
    Play(8);
    EXPECT_EQ(ShownScore(), "500/500");
    Press("PassFinishWindow/Ok");
    // Back to the start of the track, where the second target lies, before its label is read.
    window.FindDeep("Track")->Get<engine::ScrollView>()->SetPosition({});
    Play(0.1);
    EXPECT_EQ(offer(), "DONE");
}

// Also if the pass arrives or the season ends meanwhile.
TEST_F(Seasons, CountTheStarOfAMissionWhenItHasLanded) {
    for (int weekday = 1; weekday <= 7; ++weekday) {
        // Three missions for each weekday, such as 110, 111 and 112 for the first, so whatever day
        // the clock shows there is one for each of the three collections below.
        for (const int id : {10, 11, 12})
            bundle.Add(weekday * 100 + id, MissionType::Spin, 1, 1, weekday).PassScore = 60;
    }
    Begin();
    MissionController::Instance().Init();
    GoTo(1);
    MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
    Play(0.5);
    const auto collect = [this] {
        for (Mission* mission : missions.GetMissionListByType(MissionFreshType::Daily))
            mission->SetState(MissionState::Finish);
        Press("Prize/Collect");
        Press("DailyMissionRewardWindow/Collect");
    };
    const auto takesTouches = [] {
        return UIUtility::CanObjectBeClickedNow(
            *MissionController::Instance().GetMissionView()->GetNode().FindDeep("Frame/Close"));
    };
    collect();
    // The score counts at once, and only its display waits for the star. Touches are held back
    // until then.
    EXPECT_EQ(missions.GetScore(MissionFreshType::Pass), 60u);
    EXPECT_EQ(ShownScore(), "0/500");
    EXPECT_FALSE(takesTouches());
    Play(6);
    EXPECT_EQ(ShownScore(), "60/500");
    EXPECT_TRUE(takesTouches());

    collect();
    engine::Node& star = *MissionController::Instance().GetMissionView()->GetNode().FindDeep("Pass/Star");
    EXPECT_TRUE(star.IsActive());
    // The pass arrives while the second star is in flight. The star goes away and 120 is shown at
    // once, but touches stay blocked until the track has shown the pass.
    pass.TestSetPassLevel(1);
    EXPECT_FALSE(star.IsActive());
    EXPECT_EQ(ShownScore(), "120/500");
    EXPECT_FALSE(takesTouches());
    Play(8);
    EXPECT_TRUE(takesTouches());

    collect();
    EXPECT_EQ(ShownScore(), "120/500");
    // The season ends with the third star in flight. The window must take touches again, although
    // there is no season left to count it in.
    GoTo(30);
    EXPECT_FALSE(pass.IsPassOpen());
    EXPECT_TRUE(takesTouches());
}

// On the first visit. Whoever closes the game in the middle sees it once more.
TEST_F(Seasons, AreExplainedOnce) {
    UserDeviceLocalData::Instance().PassGuideShowd = false;
    Begin();
    MissionController::Instance().Init();
    GoTo(1);
    const auto open = [this] {
        MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
        Play(0.5);
    };
    open();
    // Closes the window in the middle of the guide, which must not count as seen.
    MissionController::Instance().CloseMissionWindow();
    Play(0.5);
    open();
    EXPECT_FALSE(UserDeviceLocalData::Instance().PassGuideShowd);
    const PressSpot next = FindPressSpot("PassGuideStep1/Next", PressKind::Tap);
    // Worked out before the first touch, because that touch may take the button away.
    const engine::Vec2 finger = next.node->ToWorld().Apply(next.place);
    Touch(finger);
    // A quick second touch on the same spot must not skip the next step, which still has to be
    // there below.
    Touch(finger);
    EXPECT_TRUE(UserDeviceLocalData::Instance().PassGuideShowd);
    Play(0.5);
    Press("PassGuideStep2/Next");
    Press("MissionWindow/Frame/Close");
    open();
    Press("MissionWindow/Frame/Close");
    EXPECT_FALSE(IsOpen("MissionWindow"));
}

} // namespace
