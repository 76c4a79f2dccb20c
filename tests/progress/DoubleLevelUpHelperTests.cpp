/*
 * Checks when level-up experience counts double: on one configured weekday, and for some hours
 * after a player has been away for long enough. GoTo sets the clock relative to the Friday on
 * which tests begin, and the cases then compare the helper's answers with tables of expected
 * values. The hours depend on the notification table, the stored time in the device data and a
 * clock confirmed by the server. The last test follows them into the window and the icon that
 * announce them.
 */
#include "progress/rules/DoubleLevelUpHelper.h"

#include "config/LocalNotificationConfig.h"
#include "config/MapSettingConfig.h"
#include "engine/core/Node.h"
#include "framework/UIUtility.h"
#include "progress/levels/DoubleLevelUpIcon.h"
#include "progress/levels/DoubleLevelUpNotify.h"
#include "progress/rules/BuffManager.h"
#include "tests/OnlineGame.h"
#include "tests/PopViews.h"
#include "tests/config/TableGame.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

using DoubleLevelUpDay = TableGame;
struct DoubleLevelUpHours : testing::Test, OnlineGame {};

DoubleLevelUpHelper& Double() {
    return DoubleLevelUpHelper::Instance();
}

void GoTo(TestGame& game, int days, int hours) { // from the beginning of the Friday on which tests begin
    // The base time is 08:00 on that Friday, hence the 8 taken off. GoTo(game, 2, 10) adds 48 + 10
    // - 8 = 50 hours, which is Sunday at 10:00.
    game.world.clock.SetUtc(1'800'000'000'000 + (days * 24 + hours - 8) * 3'600'000LL);
}

TEST_F(DoubleLevelUpDay, LastsAllThroughIt) {
    // Day "6" is Saturday and "0" is Sunday; an empty or impossible day counts as Saturday. The
    // days left are counted even when the feature is off, as the last case shows. After a Saturday
    // the count starts again at 6 on Sunday.
    const struct {
        const char *isOn, *day;
        std::vector<int> daysLeft; // from Friday on
        bool isSaturday, isSunday;
    } cases[] = {
        {"1", "6", {1, 0, 6}, true, false},
        {"1", "0", {2, 1, 0}, false, true}, // its eve is in the week before
        {"1", "", {1, 0, 6}, true, false},
        {"1", "9", {1, 0, 6}, true, false},
        {"0", "6", {1, 0, 6}, false, false},
    };
    for (const auto& c : cases) {
        WriteRows<MapSettingData>(
            "Game/GameSetting_MapSetting", {{"DoubleLevelUpOn", c.isOn}, {"DoubleLevelUpDay", c.day}});
        // Each case rewrites the same table, so the config has to take in the new rows before the
        // day is judged.
        MapSettingConfig::Reload();
        for (int day = 0; day < 3; ++day) {
            // The first and the last hour show that the double day covers the whole date.
            for (const int hour : {0, 23}) {
                GoTo(game, day, hour);
                SCOPED_TRACE(std::string(c.isOn) + ", " + c.day + ", day " + std::to_string(day));
                EXPECT_EQ(Double().DaysLeft(), c.daysLeft[day]);
                EXPECT_EQ(Double().IsInDouble(), (day == 1 && c.isSaturday) || (day == 2 && c.isSunday));
            }
        }
    }
}

TEST_F(DoubleLevelUpHours, ComeWithPlayersWhoWereAway) {
    LocalNotificationData evening, day, nonsense;
    evening.ID = 1;
    day.ID = 2;
    nonsense.ID = 3;
    // The number after the underscore is how many hours the bonus lasts. The row with 2.5 and an
    // unreadable time lies between the good ones and must not keep them from being used.
    evening.Key = "doubleLevelUp_2";
    evening.LostDays = {3};
    evening.Time = "20:00:00";
    day.Key = "doubleLevelUp_24";
    day.LostDays = {10, 20};
    day.Time = "10:00:00";
    nonsense.Key = "doubleLevelUp_2.5";
    nonsense.LostDays = {3};
    nonsense.Time = "soon";
    files["Excels/LocalNotification/LocalNotification_LocalNotification.tsv"] =
        TableOf<LocalNotificationData>({evening, nonsense, day});
    SavedAtOnce<DateTime>& lastSeen = UserDeviceLocalData::Instance().DoubleLevelUpTime;
    // This is 14 days before the test's Friday, an absence that would bring 24 hours at this time
    // of day. The refusal below is thus due to the unconfirmed clock, and the stored time must
    // stay as it was.
    lastSeen = MakeDateTime(2027, 1, 1);
    GoTo(*this, 0, 21);
    EXPECT_FALSE(Double().TryStartHours()) << "the time isn't known";
    EXPECT_EQ(lastSeen.Get(), MakeDateTime(2027, 1, 1));
    // The server tells the time at which tests begin, 08:00. With the clock back there when it
    // answers, the hours set later by GoTo are also those of the network time.
    GoTo(*this, 0, 8);
    AskTheServerForTheTime();
    // A row applies from its LostDays until four days later: 3 covers 7 but not 8, 10 covers 14
    // and 20 covers 24. The evening row starts after 20:00 and is over at 22:00, two hours later;
    // the day row starts after 10:00.
    const struct {
        int daysAway, hour, hours;
    } cases[] = {
        {2, 21, 0},
        {3, 20, 0}, // it begins only after that
        {3, 21, 2},
        {7, 21, 2},
        {8, 21, 0},
        {7, 22, 0},
        {14, 9, 0},
        {14, 11, 24},
        {24, 23, 24},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.daysAway) + " days away, until " + std::to_string(c.hour) + ":00");
        Double().Destroy(); // as the end of the run does
        GoTo(*this, 0, c.hour);
        const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
        lastSeen = now - std::chrono::days(c.daysAway);
        EXPECT_EQ(Double().TryStartHours(), c.hours > 0);
        EXPECT_EQ(Double().Hours(), c.hours);
        EXPECT_EQ(Double().IsInDouble(), c.hours > 0);
        EXPECT_EQ(lastSeen.Get() == now, c.hours == 0) << "without any, the days begin anew";
        // The latest hours begin on Friday at 23:00 and last 24, so by Sunday at 10:00 they have
        // ended, and so has the double Saturday.
        GoTo(*this, 2, 10);
        EXPECT_FALSE(Double().IsInDouble());
    }
}

TEST_F(DoubleLevelUpHours, AreAnnouncedAndSeenForAsLongAsTheyLast) {
    AskTheServerForTheTime();
    BringPopViews(world); // which ask once more
    world.scenes.Open("MainMapNew");
    Play(0.5);
    // The clock is moved only when no answer is pending, since a late one would set the network
    // time anew.
    WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
    GoTo(*this, 0, 11);
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    device.DoubleLevelUpTime = now - std::chrono::days(7);
    device.IsFirstEnterGame = true;
    const auto isSeen = [](const char* name) {
        const engine::Node* node = UIUtility::FindObj(name);
        return node && node->IsActive();
    };
    WindowManager& windows = WindowManager::Instance();
    DoubleLevelUpNotify::TryShow();
    EXPECT_FALSE(Double().IsInDouble()) << "not for new players";

    device.IsFirstEnterGame = false;
    // This window does nothing but take the turn, so the notice has to queue behind it. Clearing
    // all windows then drops the notice before it was seen, and the next TryShow must offer it
    // again.
    WindowInfo other;
    other.Open = other.ForceToCloseImmediately = [] {};
    windows.ApplyToOpen(other);
    DoubleLevelUpNotify::TryShow();
    windows.ClearAllWindows();
    DoubleLevelUpNotify::TryShow(); // it had no turn
    Play(0.5);
    EXPECT_TRUE(world.status.Is("window", "DoubleLevelUpNotify"));
    windows.ClearAllWindows();
    // Once it has really been shown, the notice doesn't open a second time for the same hours.
    DoubleLevelUpNotify::TryShow();
    EXPECT_FALSE(windows.IsThereOpeningWindow());

    DoubleLevelUpIcon::TryShow();
    BuffManager::Instance().AddBuff(BuffId::Exp2X, 3600);
    Play(0.1);
    EXPECT_TRUE(isSeen("GiftParent/DoubleLevelUpIcon"));
    EXPECT_TRUE(isSeen("Buff/Badge"));
    GoTo(*this, 2, 10);
    Play(0.1);
    EXPECT_FALSE(isSeen("GiftParent/DoubleLevelUpIcon"));
}

} // namespace
