/*
 * Writes schedules of timed events into the test's content, lets the server tell the time and
 * checks what the activity manager opens, closes and reports. Schedule() does the whole start in
 * its usual order; tests about that order or about a changed table take the steps themselves. Game
 * time then moves past the start and end of the events, and the effects are read from the systems
 * that use them, such as machine unlocks, discounts, the store's button and countdowns.
 */
#include "activities/rules/ActivityManager.h"

#include "activities/ActivityStoreBackGround.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "engine/core/Files.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/ActivityEvents.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "framework/SimpleCountDown.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "store/rules/DiscountManager.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/UserBasicData.h"

using namespace engine;

namespace {

using enum ActivityType;

constexpr std::int64_t kNow = 1'800'000'000;
constexpr const char* kSchedule = "Excels/Activities/ActivitiesSetting_Activity.tsv";

// Start and end are seconds from kNow, and may be negative for an event that is already running.
// Level 0 is for events that need no certain level.
ActivityData
Event(int id, ActivityType type, const char* value, std::int64_t start, std::int64_t end, int level = 0) {
    ActivityData event;
    event.ID = id;
    event.Type = type;
    event.ActivityValue = value;
    event.StartDate = kNow + start;
    event.EndDate = kNow + end;
    event.LevelLimit = level;
    return event;
}

struct Activities : testing::Test, OnlineGame {
    // The table has to be in place before the config reads it, and the manager starts from that
    // config. The time is asked for first, since no event opens without it. The wait at the end
    // lets tests look at open events right away.
    void Schedule(const std::vector<ActivityData>& events) {
        files[kSchedule] = TableOf(events);
        AskTheServerForTheTime();
        ActivityConfig::Instance().Init();
        activities.Init();
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
    }

    ActivityManager& activities = ActivityManager::Instance();
    // Listens from before Schedule(), so it also holds the events that open during it.
    Heard<ActivityStateChangeEvent> changes;
};

TEST_F(Activities, OpenAndCloseByTheSchedule) {
    Schedule(
        {Event(1, DoubleHourBonus, "2", 100, 200),
         Event(2, OpenMachine, "M21,M4", 150, 200),
         Event(3, DoubleHourBonus, "3", 150, 300)});
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    EXPECT_EQ(activities.GetHourBonusFactor(), 1);

    const auto play = [&](double seconds) { Play(seconds, 0.5); };
    // Two seconds past the start at 100, as a margin. The later steps keep it: 152, 202 and 302.
    play(102);
    EXPECT_EQ(activities.GetHourBonusFactor(), 2);
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M21"));
    play(50);
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M21"));
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M4"));
    // At 152 both bonus events run, and the first row still counts with 2. At 202 it has ended and
    // the third row's 3 takes over.
    EXPECT_EQ(activities.GetHourBonusFactor(), 2) << "the first of a type comes first";
    play(50);
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M21"));
    EXPECT_EQ(activities.GetHourBonusFactor(), 3);
    play(100);
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
    // Three openings and three closings.
    EXPECT_EQ(changes.events.size(), 6u);
}

TEST_F(Activities, OpenAsSoonAsASlowServerTellsTheTime) {
    // Not by Schedule(), which would ask for the time first. Here the manager starts without it.
    files[kSchedule] = TableOf(std::vector{Event(1, DoubleHourBonus, "2", 0, 100)});
    ActivityConfig::Instance().Init();
    activities.Init();
    ActivityAssetManager::Instance().UseWhatIsStored();
    // Has no effect yet, as the time isn't known. When it arrives, the event opens without another
    // call.
    activities.TryOpenAllActivities(); // the player comes to the lobby
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
    AskTheServerForTheTime();
    EXPECT_TRUE(activities.IsActivityOpen(DoubleHourBonus));
}

TEST_F(Activities, AreDueForPlayersWhoCannotOpenThemYet) {
    Schedule({Event(1, DoubleHourBonus, "2", -100, 100, /*level=*/50), Event(2, Discount, "2", 50, 100)});
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
    // Due means that the time is right, whatever the player's level. The sale starts at 50, so it
    // isn't due either.
    ASSERT_TRUE(activities.GetDueActivity(DoubleHourBonus));
    EXPECT_EQ(activities.GetDueActivity(DoubleHourBonus)->LevelLimit, 50);
    EXPECT_FALSE(activities.GetDueActivity(Discount));
}

TEST_F(Activities, ChangeTheFaceOfTheStoresButtonDuringASale) {
    files["Bar.json"] = R"({
        "components": {"BuyButtonFrameChange": {
            "DealButton": "Deal", "SmallBuyButton": "Buy", "SmallSealButton": "Sale"}},
        "children": [{"name": "Deal"}, {"name": "Buy"}, {"name": "Sale"}]})";
    // Made before the sale starts, so the bar has to follow the change while it is there.
    Node* bar = Instantiate("Bar.json");
    const auto face = [bar] { return bar->Find("Buy")->IsActive() ? "Buy" : "Sale"; };
    Schedule({Event(1, Discount, "2", 100, 200)});
    EXPECT_STREQ(face(), "Buy");
    Play(102, 0.5);
    EXPECT_STREQ(face(), "Sale");
    // Exactly one of the two is shown; face() alone looks just at Buy.
    EXPECT_NE(bar->Find("Buy")->IsActive(), bar->Find("Sale")->IsActive());
    Play(100, 0.5);
    EXPECT_STREQ(face(), "Buy");
}

TEST_F(Activities, TellOfACouponUntilItIsUsed) {
    files["Excels/IAP/IAPSetting_Discount.tsv"] =
        "Id\tDiscountType\tFactor\tParam\tBundleName\tAssets\tGiftInfo\tDiscountIcon\n4\tActive\t2\t1\t\t\t\t\n";
    Schedule({Event(1, SystemDiscount, "", 0, 1000)});
    const ActivityBase& event = *activities.GetOpenedActivity(SystemDiscount);
    EXPECT_TRUE(event.CanBillBoard()) << "the discount begins after the event";
    // A reference into the player's own records, so the changes below are seen by the event at
    // once.
    auto& discount = (*UserBasicData::Instance().DiscountList)[4];
    discount.EffectiveTime = kNow;
    discount.DiscountStatus = DiscountStatus::Effective;
    EXPECT_TRUE(event.ShouldPopActiveWindow());
    discount.DiscountStatus = DiscountStatus::Used;
    EXPECT_FALSE(event.CanBillBoard());
    EXPECT_FALSE(event.ShouldPopActiveWindow());
    // The coupon is still marked as used, but it took effect 100 seconds before this event began
    // at kNow. So it doesn't count against this run, and the event may be told of again.
    discount.EffectiveTime = kNow - 100;
    EXPECT_TRUE(event.CanBillBoard()) << "that was the last run's";
}

TEST_F(Activities, OpenMachinesEarlyToThoseWhoKnowTheMissions) {
    // Has to exist before Schedule(), during which the request is raised.
    const Heard<AskUnlockMachineEvent> asked;
    Schedule({Event(1, Mission, "M61", 0, 100)});
    EXPECT_EQ(asked.events.size(), 1u) << "the lobby, which tells of it at once";
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    std::string tip;
    // The running mission makes the machine a candidate, with Quest as the reason, but it stays
    // locked until the quest system opens.
    EXPECT_EQ(unlocks.GetMachinePrepareUnlockReason("M61", tip), MachineUnlockReason::Quest);
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M61"));
    UnLockSystemController::Instance().OnSystemOpen.Raise(SystemType::UnlockQuest);
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M61"));
    // Loading the player's data opens the running events again, and this second opening must not
    // pass for a first one.
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_FALSE(changes.events.back().IsFirstOpen) << "it is the same run";
    UnLockSystemController::Instance().OnSystemOpen.Raise(SystemType::UnlockQuest);
    Play(102, 0.5);
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M61"));
}

TEST_F(Activities, WaitForTheLevelUntilTheNextVisitToTheLobby) {
    Schedule({Event(1, DoubleHourBonus, "2", 0, 1000, /*level=*/5)});
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
    UserBasicData::Instance().SetUserLevelData({5, 0}, false);
    bool isTold = false;
    // News of the time alone doesn't open the event, though the level is now high enough; entering
    // the lobby does. The callback writes to a local variable, so the test waits for it before
    // going on.
    NetworkTimeHelper::Instance().UpdateServerTime([&](bool) { isTold = true; }); // he was away for a moment
    WaitFor([&] { return isTold; });
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
    TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
    EXPECT_TRUE(activities.IsActivityOpen(DoubleHourBonus));

    // Level 4 is below the limit of 5, so loading these data closes the event that was open.
    UserBasicData::Instance().SetUserLevelData({4, 0}, false); // another player's
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_FALSE(activities.IsActivityOpen(DoubleHourBonus));
}

TEST_F(Activities, OpenAnewOnceTheirRowHasChanged) {
    const std::vector<ActivityData> rows = {
        Event(1, PigBankDay, "2.9", 0, 1000),
        Event(2, DoubleHourBonus, "2", 0, 1000),
        Event(3, Discount, "1.5", 0, 1000)};
    Schedule(rows);
    ASSERT_EQ(changes.events.size(), 3u);
    EXPECT_EQ(changes.events[0].ActivityType, PigBankDay) << "in the order of the schedule";
    EXPECT_EQ(changes.events[2].ActivityType, Discount);
    // The factor is cut to a whole number: 2.9 gives 2, not 3.
    EXPECT_EQ(UserBasicData::Instance().PiggyBankSaleFactor(), 2);
    EXPECT_EQ(DiscountManager::Instance().GetDiscountFactor(), 1.5f);
    EXPECT_EQ(activities.GetActivityLastTime(Discount), 1000);

    // Replaces the schedule by this one row and counts the changes that follow. The content must
    // forget the table first, or the config could be given the one it has already read.
    const auto reload = [&](ActivityData discount) {
        changes.events.clear();
        files[kSchedule] = TableOf<ActivityData>({discount});
        world.content.Forget({kSchedule});
        ActivityConfig::Instance().LoadData();
        activities.TryOpenAllActivities();
        return changes.events.size();
    };
    ActivityData discount = rows[2];
    discount.PriorityLevel = 7;
    // The two changes are the closings of the rows that are gone. A new priority alone doesn't
    // reopen the sale, which would have added to them.
    EXPECT_EQ(reload(discount), 2u) << "the others are over";
    // The factor without a sale.
    EXPECT_EQ(UserBasicData::Instance().PiggyBankSaleFactor(), 1);
    discount.ActivityValue = "3";
    // A new value does count: the sale closes and opens again, which makes two changes.
    EXPECT_EQ(reload(discount), 2u);
    EXPECT_EQ(activities.GetCreditsFactor(), 3);
}

TEST_F(Activities, WaitForTheirContent) {
    // The first row of its type, so it would win with 4 if its bundle were there. Until then the
    // second row gives 2.
    ActivityData carnival = Event(1, DoubleHourBonus, "4", 0, 1000);
    carnival.BundleName = "carnival";
    Schedule({carnival, Event(2, DoubleHourBonus, "2", 0, 1000)});
    EXPECT_EQ(activities.GetHourBonusFactor(), 2) << "one that has all it needs";
    EXPECT_FALSE(activities.IsAllActivitiesAssetsPrepared());
    // Two events could be open, and one of them has its content.
    EXPECT_EQ(activities.CanOpenedActivitiesCount() - activities.AssetPreparedActivitiesCount(), 1);

    world.application.contentFolder = BUILD_FOLDER "/content";
    AssetManager::Instance().OpenSources(); // to which the content is added
    const std::string file = ActivityAssetManager::GetActivityAssetFilePath("carnival");
    ASSERT_TRUE(ReplaceFile(file, Bundle::Pack({{"Carnival/Song.txt", "la"}})));
    // The bundle is stored now, but nothing has looked for it yet. The next visit to the lobby
    // opens the event, and being first in the schedule it takes over.
    EXPECT_EQ(activities.GetHourBonusFactor(), 2);
    TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
    EXPECT_EQ(activities.GetHourBonusFactor(), 4);
    EXPECT_TRUE(activities.IsAllActivitiesAssetsPrepared());
}

TEST_F(Activities, CountDownInTheStoreToATimeOfTheirRow) {
    ActivityData event = Event(1, DoubleHourBonus, "", 100, 7300);
    // A moment of its own within the event, an hour after the start at 100 and an hour before the
    // end at 7300.
    event.Param = std::to_string(kNow + 3700);
    Schedule({event});
    // Builds a store background with its countdown and returns the text it writes to. The field
    // chooses which column of the event's row holds the time to count to.
    const auto show = [](ActivitySettingField field) {
        Node* view = Node::Create("background");
        auto* background = view->Add<ActivityStoreBackGround>();
        auto* countDown = view->Add<SimpleCountDown>();
        countDown->countDown = view->Add<Text>();
        background->activtyType = DoubleHourBonus;
        background->activitySettingField = field;
        background->overDueText = "over";
        background->countDowns = {countDown};
        return countDown->countDown;
    };
    const Ref<Text> tooEarly = show(ActivitySettingField::EndDate);
    Play(100, 0.5);
    // Shown before the event is open, it stands at zero and doesn't say that it is over.
    EXPECT_EQ(tooEarly->text, "00:00:00");
    Play(2, 0.5);
    const Ref<Text> toItsEnd = show(ActivitySettingField::EndDate),
                    toParam = show(ActivitySettingField::Param),
                    toNothing = show(ActivitySettingField::Prefab);
    Play(1, 0.5);
    // Hours and minutes are enough, as the seconds depend on how long the start took. About 103
    // seconds have passed: 7300 - 103 leaves 01:59:57, and 3700 - 103 leaves 00:59:57.
    const auto minutes = [](const Ref<Text>& text) { return text->text.substr(0, 5); };
    EXPECT_EQ(minutes(toItsEnd), "01:59");
    EXPECT_EQ(minutes(toParam), "00:59");
    // This row has no time in that field, so the text for an event that is over appears.
    EXPECT_EQ(toNothing->text, "over");
}

} // namespace
