/*
 * Drives MissionManager through game events, without a window, and checks progress, rewards,
 * changes of day and week, reloads and targets. A test fills the bundle, calls Begin to write it
 * and start the missions, then raises rounds, purchases or videos and reads the outcome from the
 * manager, the balance and the player's record. These are singletons, so the fixture's references
 * and the game's own code see the same state. Calling Init again in the middle of a test stands
 * for newly loaded player data.
 */
#include "assets/AssetManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/AccountEvents.h"
#include "events/AdEvents.h"
#include "events/ProgressEvents.h"
#include "events/StoreEvents.h"
#include "missions/rules/PassManager.h"
#include "tables/IAPCatalogData.h"
#include "tables/RewardsData.h"
#include "tests/OnlineGame.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"
#include "userdata/UserMachineData.h"

namespace {

using enum MissionType;
using enum MissionFreshType;

constexpr int kDay = 86'400;
// Daily missions under test go into this subgroup, since others would not be open on the day the
// tests start.
constexpr int kFriday = 5; // today

struct Missions : testing::Test, OnlineGame {
    // The order counts: the bundle must be on disk and the time known before Init picks the
    // missions of today. Rows added after this call stay unseen until they are written again.
    void Begin() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        bundle.Write(world.application.dataFolder);
        AskTheServerForTheTime();
        missions.Init();
        ASSERT_TRUE(missions.Inited());
    }
    // Books a round without playing one. Win and type go straight into the event and need not
    // agree with the shared result, which merely fills its place.
    void Spin(
        std::uint64_t win = 0,
        WinType type = WinType::None,
        std::uint64_t bet = 100,
        const char* where = "M56") const {
        spinFollowers.bookRound.Raise({where, bet, win, type, *result});
    }
    std::string ProgressOf(int id) const {
        const Mission* mission = missions.GetMissionById(id);
        return mission ? mission->GetProgressStr() : "closed";
    }
    // The second attempt must be refused, and the balance is read after both, so a double payment
    // would show in the returned sum too.
    std::uint64_t Collect(int id) { // what it pays
        const std::uint64_t before = CreditsManager::Instance().Credits();
        EXPECT_TRUE(missions.TryCollectMissionReward(id));
        EXPECT_FALSE(missions.TryCollectMissionReward(id));
        return CreditsManager::Instance().Credits() - before;
    }
    std::set<int> OpenIds(MissionFreshType type) const {
        std::set<int> ids;
        for (const Mission* mission : missions.GetMissionListByType(type))
            ids.insert(mission->GetId());
        return ids;
    }

    MissionBundle bundle;
    // Base classes are built before members, so the game's world already exists when the
    // singletons are first asked for here.
    MissionManager& missions = MissionManager::Instance();
    CoreMachine machine{"M56", UserMachineData::Instance()};
    // Needs the machine, and members are built in the order of their declaration, so it must stay
    // below it.
    const std::shared_ptr<const CoreSpinResult> result = machine.Spin(machine.MakeSpinInput(100)); // of any
};

TEST_F(Missions, CountWhatTheirTypeAndConditionsSay) {
    // Conditions are joined: the bet must be at least 100 and the machine one of the ids 1 and 56.
    // Of the four spins below, the second fails on its bet of 99 and the third on M3, which leaves
    // 2 of 10.
    NewMissionData& highBets = bundle.Add(1, MissionType::Spin, 10, 2, 11);
    highBets.CountTypes = "MoreBet;AppointMachine";
    highBets.CountParams = "100;1,56";
    bundle.Add(2, SpinInDifferentMachine, 3, 2, 12);
    bundle.Add(3, WinAmount, 5000, 2, 13);
    bundle.Add(4, PayAmount, 1999, 2, 14);
    NewMissionData& wins = bundle.Add(5, WinCount, 2, 2, 15);
    wins.CountTypes = "SpecialWin";
    wins.CountParams = "Big,Epic";
    Begin();
    const Heard<MissionFinishEvent> finished;
    Spin(300, WinType::Normal);
    Spin(0, WinType::None, 99);
    Spin(1000, WinType::Big, 100, "M3");
    Spin(1000, WinType::Epic, 100, "M1");
    EXPECT_EQ(ProgressOf(1), "2/10");
    EXPECT_EQ(ProgressOf(2), "3/3");
    // The sum of 300, 0, 1,000 and 1,000. This mission has no conditions, so low bets and other
    // machines count as well.
    EXPECT_EQ(ProgressOf(3), "2,300/5,000");
    EXPECT_EQ(ProgressOf(5), "2/2");
    // Missions 2 and 5 are done: three different machines were played, and two wins were Big or
    // Epic.
    ASSERT_EQ(finished.events.size(), 2u);
    spinFollowers.payCollected.Raise(machine, 700); // what a machine has collected over many rounds
    EXPECT_EQ(ProgressOf(3), "3,000/5,000");
    // A round that pays its win a second time counts both payments: 3,000 + 800 + 800 = 4,600.
    spinFollowers.bookRound.Raise({"M1", 100, 800, WinType::Big, *result, 0, /*paidAgain=*/800});
    EXPECT_EQ(ProgressOf(3), "4,600/5,000");

    IAPCatalogData row;
    // Progress and target are in cents. As a float, 4.99 lies slightly below its value, so times
    // 100 it gives about 498.99997, and cutting the fraction leaves 498.
    row.Price = 4.99f;
    TovrelEventManager::instance().Raise(BuySuccessEvent{&row, nullptr});
    EXPECT_EQ(ProgressOf(4), "4.98/19.99") << "in single precision, as it has always been";
}

TEST_F(Missions, CountVideosThatPlayersAskForUntilTheyPay) {
    bundle.Add(1, MissionType::WatchAds, 2, 2, 11);
    bundle.Add(2, MissionType::WatchAds, 5, 2, 12);
    Begin();
    const Heard<MissionFinishEvent> finished;
    missions.WatchAd(AdMoment::RewardGrowing);
    // The player did not ask for this one, so both missions stay where they were.
    missions.WatchAd(AdMoment::InterstitialWheel);
    EXPECT_EQ(ProgressOf(1), "1/2");
    missions.WatchAd(AdMoment::RewardDoubleWinning);
    ASSERT_EQ(finished.events.size(), 1u);
    EXPECT_EQ(ProgressOf(2), "2/5");

    const IAPCatalogData row;
    TovrelEventManager::instance().Raise(BuySuccessEvent{&row, nullptr}); // which removes all ads
    // The first event came from mission 1 at its second video. The purchase ends mission 2 at 2 of
    // 5, as it could not be completed without ads.
    EXPECT_EQ(finished.events.size(), 2u);
}

TEST_F(Missions, WantSomeCreditsWithinSoManySpins) {
    bundle.stage.CostReturnRatio = 0.1f;
    NewMissionData& limited = bundle.Add(1, LimitedSpin, 1000, 1, kFriday);
    limited.CountTypes = "LimitedSpin";
    limited.CountParams = "2";
    Begin();
    // The cast is unchecked; it is right because mission 1 was added with the type LimitedSpin.
    const auto left = [this] {
        return static_cast<const LimitedSpinMission*>(missions.GetMissionById(1))->LeftSpinCount();
    };
    Spin(600);
    EXPECT_EQ(left(), 1);
    Spin(100);
    EXPECT_EQ(ProgressOf(1), "700/1,000");
    // Two bets of 100 were spent on the mission, and a tenth of 200 comes back.
    EXPECT_EQ(missions.GetDailyMissionCostReturnReward(), 20u);
    Spin(400);
    EXPECT_EQ(ProgressOf(1), "400/1,000") << "the spin that comes too late begins the next try";
    // The next try begins with its costs at zero as well as its credits.
    EXPECT_EQ(missions.GetDailyMissionCostReturnReward(), 0u);
    Spin(0);
    missions.Init(); // the player's data were loaded
    EXPECT_EQ(left(), 1);
    // Finishing needs the 400 from before the reload, since 600 alone falls short of 1,000. So
    // Init must restore both the credits and the spins left.
    Spin(600);
    EXPECT_TRUE(missions.IsMissionFinish(1));
}

TEST_F(Missions, ChangeAtMidnightAndWithTheWeek) {
    bundle.stage.CostReturnRatio = 0.1f;
    // Ids begin with the weekday: Friday has 50 and 51, Saturday 60 and 61, Sunday, as day 7, has
    // 70 and 71. The second of a day opens once the first is collected.
    for (int day = 1; day <= 7; ++day) {
        for (int place = 0; place < 2; ++place) {
            NewMissionData& mission = bundle.Add(10 * day + place, MissionType::Spin, 2, 1, day);
            mission.Credits = 1000;
            mission.MissionScore = 10;
        }
    }
    // Ten chains of one mission each, of which five are open in a week. This leaves five others to
    // change to.
    for (int chain = 0; chain < 10; ++chain)
        bundle.Add(100 + chain, MissionType::Spin, 5, 2, 11 + chain).MissionScore = 10;
    Begin();
    Spin();
    Spin();
    EXPECT_EQ(OpenIds(Daily), std::set{50});
    // The reward of 1,000 plus a tenth of the two bets of 100.
    EXPECT_EQ(Collect(50), 1020u) << "with a tenth of the bets";
    Spin();
    EXPECT_EQ(ProgressOf(51), "1/2");
    const std::set<int> week = OpenIds(Weekly);
    EXPECT_EQ(week.size(), 5u);

    // The clock jumps a whole day in milliseconds with no frame in between; the following second
    // of play lets the manager notice the new date.
    world.clock.SetUtc(world.clock.Utc() + kDay * 1000); // as if the player had left the game
    Play(1);
    EXPECT_EQ(OpenIds(Daily), std::set{60});
    EXPECT_EQ(ProgressOf(60), "0/2");
    EXPECT_EQ(missions.GetDailyMissionCostReturnReward(), 0u);
    EXPECT_EQ(missions.GetScore(Daily), 10u) << "it lasts a week";
    EXPECT_EQ(OpenIds(Weekly), week);
    // The weekly missions want 5 spins: three were made on Friday, and these two complete them. It
    // shows that midnight leaves weekly progress alone.
    Spin();
    Spin();
    for (const int id : week)
        Collect(id);
    EXPECT_EQ(missions.GetScore(Weekly), 50u);
    missions.Init();
    // Collected missions stay in the list until the week ends, as no further ones follow in their
    // chains.
    EXPECT_EQ(missions.GetMissionListByType(Weekly).size(), 5u);
    for (const int id : week)
        EXPECT_FALSE(missions.TryCollectMissionReward(id)) << "collected ones stay so";

    // This time midnight comes while the game runs, in steps of a minute. Sunday begins a new
    // week, which clears both scores and brings other weekly chains.
    Play(kDay, 60); // into Sunday
    EXPECT_EQ(OpenIds(Daily), std::set{70});
    EXPECT_EQ(missions.GetScore(Daily) + missions.GetScore(Weekly), 0u);
    for (const int id : OpenIds(Weekly))
        EXPECT_FALSE(week.contains(id));
}

TEST_F(Missions, GoOnWhereAnotherDeviceHasThem) {
    for (int chain = 0; chain < 10; ++chain) {
        // Three missions per chain, numbered by place in the last digit, so that id % 10 tells how
        // far a chain has come.
        for (int place = 0; place < 3; ++place)
            bundle.Add(100 + 10 * chain + place, MissionType::Spin, 3, 2, 11 + chain);
    }
    for (int place = 0; place < 2; ++place)
        bundle.Add(50 + place, MissionType::Spin, 3, 1, kFriday);
    Begin();
    for (int spin = 0; spin < 3; ++spin)
        Spin();
    for (const int id : OpenIds(Weekly))
        Collect(id);
    Collect(50);
    // Gives the second missions some progress, so that the copy holds a mission under way besides
    // the finished ones.
    Spin();
    // Both lines take copies, which must happen before the record is emptied below, since that is
    // the same singleton.
    const std::vector<std::uint64_t> here = UserBasicData::Instance().MissionDatas;
    const auto copy = UserBasicDataJSON::CreatDataDic();

    UserBasicData& other = UserBasicData::Instance(); // where somebody else has played
    other.DeleteFile();
    other.Load();
    missions.Init();
    Spin();
    ASSERT_NE(other.MissionDatas.Get(), here);
    // A value that the copy does not have, to show that taking over a copy replaces this cost
    // instead of keeping it.
    other.DailyMissionCost = 1'000'000;
    UserBasicDataJSON::UseJSONToData(copy);
    EXPECT_EQ(other.DailyMissionCost, 0u);
    // Loading the data is one step and telling the missions another: this event makes them rebuild
    // their state from the new record.
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_EQ(other.MissionDatas.Get(), here);
    for (const Mission* mission : missions.GetMissionListByType(Weekly)) {
        EXPECT_EQ(mission->GetId() % 10, 1);
        // The chain must also know the missions before the open one, as finished and paid, though
        // they were played elsewhere.
        const Mission& first = *mission->Missionchain->GetMissionList()[0];
        EXPECT_EQ(first.GetState(), MissionState::Collected);
        EXPECT_EQ(first.GetProgressStr(), "3/3");
    }
}

TEST_F(Missions, PayForTargetsOnce) {
    bundle.Add(50, MissionType::Spin, 1, 1, kFriday).MissionScore = 30;
    // Scores of 20, 40 and 60 lie at distances of 100, 200 and 300.
    for (int i = 0; i < 3; ++i) {
        NewMissionTargetData& target = bundle.targets.emplace_back();
        target.ID = i + 1;
        target.Group = 1;
        target.Score = 20 * (i + 1);
        target.Distance = 100 * (i + 1);
        target.Reward = 101;
    }
    bundle.targets[0].ExpensiveReward = 101;
    bundle.targets[0].ExpansiveLevel = 2; // of VIPs
    Begin();
    const Heard<MissionTargetReachedEvent> reached;
    Spin();
    Collect(50);
    ASSERT_EQ(reached.events.size(), 1u);
    // A score of 30 is halfway between 20 and 40, so its distance is halfway between 100 and 200.
    EXPECT_EQ(MissionManager::ScoreToDistance(30, *missions.GetGroupByType(Daily)), 150);
    EXPECT_EQ(missions.GetAvailableRewardCount(Daily), 1);

    // Asks for six rewards at once, the plain and the expensive one of each target. Those that are
    // not due must be passed over without spoiling the rest.
    std::vector<MissionTargetRewardData> all;
    for (const NewMissionTargetData* target : missions.GetGroupByType(Daily)->MissionTargets()) {
        all.push_back({target, false});
        all.push_back({target, true});
    }
    const std::uint64_t before = CreditsManager::Instance().Credits();
    const auto paid = missions.CollectTargets(all);
    // Only the first target is reached with 30, and its expensive reward still wants a higher VIP
    // level.
    ASSERT_EQ(paid.size(), 1u);
    EXPECT_EQ(CreditsManager::Instance().Credits() - before, static_cast<std::uint64_t>(paid[0].RewardValue));
    EXPECT_TRUE(missions.CollectTargets(all).empty());
    EXPECT_EQ(missions.GetAvailableRewardCount(Daily), 0);
    UserBasicData::Instance().SetVIPPoint(1'000'000, false);
    // The level now suffices, so the expensive reward of the same target is paid; the plain one is
    // not paid again.
    EXPECT_EQ(missions.CollectTargets(all).size(), 1u);
}

TEST_F(Missions, GiveVIPsExactlyTheShareMoreThatTheyArePromised) {
    // Replaces the rewards table for this test. Both rows share the id 1, so one target brings two
    // rewards.
    files["Excels/Game/GameSetting_Rewards.tsv"] = TableOf<RewardsData>(
        {{1, RewardType::Credits, 330'000, "Pass", false, ""},
         {1, RewardType::Credits, 13'200'000, "Pass", false, ""}});
    UserBasicData::Instance().SetVIPPoint(100, false); // 5 %
    NewMissionTargetData target;
    target.Reward = 1;
    const std::vector<RewardNode> rewards = missions.GetRewardByTarget(target, false, false);
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].RewardValue, 346'500);
    // Single precision would miss this: 13,200,000 times 1.05 as a float gives 13,859,999, one
    // credit short. The small reward alone might not reveal it.
    EXPECT_EQ(rewards[1].RewardValue, 13'860'000);
}

TEST_F(Missions, OpenByTheirConditionsAndNeverPayTwice) {
    NewMissionData& vip = bundle.Add(50, MissionType::Spin, 1, 1, kFriday);
    vip.UnlockTypes = "VipLevel";
    vip.UnlockParams = "2";
    Begin();
    Spin();
    // The spin was made while the mission was locked. It stays locked until the VIP level has
    // risen and Init looks at the conditions again.
    EXPECT_EQ(missions.GetMissionById(50)->GetState(), MissionState::Lock);
    UserBasicData::Instance().SetVIPPoint(1'000'000, false);
    missions.Init();
    Spin();
    Collect(50);
    UserBasicData::Instance().SetVIPPoint(0, false);
    missions.Init();
    // Losing the level must not lock a collected mission again, or it could be opened and paid a
    // second time.
    EXPECT_EQ(missions.GetMissionById(50)->GetState(), MissionState::Collected);

    bundle.missions[0].CountTypes = "MoreBet";
    bundle.missions[0].CountParams = "much";
    bundle.Write(world.application.dataFolder);
    missions.NewMissionBundleName = "new_mission2";
    missions.Init();
    EXPECT_FALSE(missions.Inited()) << "the bundle is missing";
    Spin();
    // The spin without missions must leave the record as it is, with the one collected mission in
    // it.
    EXPECT_EQ(UserBasicData::Instance().MissionDatas->size(), 1u) << "they come back with their bundle";
}

} // namespace
