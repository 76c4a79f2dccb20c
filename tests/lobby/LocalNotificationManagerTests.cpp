/*
 * Checks when reminders fall due, whom they are meant for, and that they exist only while the
 * player is away. The earlier tests give single rows to the scheduler and compare the resulting
 * times as text. The later ones take the whole way: pausing the input schedules the reminders,
 * resting lets time pass until the service shows them, and coming back clears them. The clock, the
 * player's data and the service are shared, so the order of setting the time, leaving and
 * returning matters.
 */
#include "lobby/notifications/LocalNotificationManager.h"

#include "config/LocalNotificationConfig.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "lobby/notifications/NotificationSchedulers.h"
#include "lobby/rules/HourBonusManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/ReportQueue.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

namespace {

using enum LocalNotificationScheduleType;

// Makes a row with a type, a time and one more text column, which the member pointer selects.
// Without the last two arguments ExtraParams is set to an empty string.
NewLocalNotificationData
Row(LocalNotificationScheduleType type,
    const char* time,
    std::string NewLocalNotificationData::*column = &NewLocalNotificationData::ExtraParams,
    const char* text = "") {
    NewLocalNotificationData row;
    row.LocalNotificationScheduleType = type;
    row.Time = time;
    row.*column = text;
    return row;
}

struct Reminders : testing::Test, OnlineGame {
    Reminders() { AskTheServerForTheTime(); } // a Friday, 8:00

    void SetTime(const std::string& date) {
        const DateTime time = TimeUtility::ConvertString2DateTime(date).value();
        // The timestamp is in seconds, while the clock takes milliseconds.
        world.clock.SetUtc(static_cast<std::int64_t>(TimeUtility::ConvertDateToTimeStamp(time)) * 1000);
    }
    // Cuts the year and month off, so that 2027-01-15 18:00:00 becomes "15 18:00:00". Several
    // times are joined with commas, and a row with nothing due gives an empty string.
    static std::string TimesOf(const NewLocalNotificationData& row) {
        std::string text;
        const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
        for (const DateTime time : NotificationSchedulers::ParseAndSchedule(row, now))
            text += (text.empty() ? "" : ", ") + TimeUtility::ConvertDateTime2String(time).substr(8);
        return text;
    }
};

TEST_F(Reminders, AreDueByTheCalendar) {
    // Day 5 is Friday, and 2027-01-15 is one. At 18:30 that day's time has passed, so the next is
    // a week later, on the 22nd.
    const NewLocalNotificationData week = Row(Week, "18:00:00", &NewLocalNotificationData::Day, "5");
    NewLocalNotificationData period =
        Row(DayInPeriod, "10:00:00", &NewLocalNotificationData::StartDate, "2027-01-10");
    // The end falls after 10:00 on the 17th, so that day still counts. A reminder must lie later
    // than now: at 10:00:00 sharp the one of the same day is left out. Before the period starts
    // nothing is scheduled, not even for the days to come.
    period.EndDate = "2027-01-17 12:00:00";
    // A delay from now of one day and thirty minutes: from the 15th at 09:00 to the 16th at 09:30.
    const NewLocalNotificationData test = Row(LocalNotificationScheduleType::Test, "1.00:30");
    const struct {
        const char* now;
        const NewLocalNotificationData& row;
        const char* due;
    } cases[] = {
        {"2027-01-15 09:00:00", week, "15 18:00:00"},
        {"2027-01-15 18:30:00", week, "22 18:00:00"},
        {"2027-01-16 09:00:00", week, "22 18:00:00"},
        {"2027-01-15 09:00:00", period, "15 10:00:00, 16 10:00:00, 17 10:00:00"},
        {"2027-01-15 10:00:00", period, "16 10:00:00, 17 10:00:00"},
        {"2027-01-09 23:00:00", period, ""},
        {"2027-01-17 12:00:01", period, ""},
        {"2027-01-15 09:00:00", test, "16 09:30:00"}};
    for (const auto& [now, row, due] : cases) {
        SetTime(now);
        EXPECT_EQ(TimesOf(row), due) << now << " " << engine::NameOf(row.LocalNotificationScheduleType);
    }
}

TEST_F(Reminders, AreDueWhenBonusesAre) {
    UserBasicData& player = UserBasicData::Instance();
    constexpr auto kExtra = &NewLocalNotificationData::ExtraParams;
    // This type has two times a day, the second one in ExtraParams, and only the next of them is
    // scheduled. Once the bonus has been collected both of that day are passed over.
    const NewLocalNotificationData day = Row(DayBonus, "10:00:00", kExtra, "20:00:00");
    for (const auto& [now, due] :
         {std::pair("2027-01-15 09:00:00", "15 10:00:00"),
          std::pair("2027-01-15 15:00:00", "15 20:00:00"),
          std::pair("2027-01-15 21:00:00", "16 10:00:00")}) {
        SetTime(now);
        EXPECT_EQ(TimesOf(day), due) << now;
    }
    SetTime("2027-01-15 09:00:00");
    player.LastDayBonusDateTime = NetworkTimeHelper::Instance().GetNowTime();
    EXPECT_EQ(TimesOf(day), "16 10:00:00") << "it has been collected";

    // ExtraParams holds how many hours after the bonus gets ready the reminder is to come.
    const auto hour = [](const char* skipped) { return Row(HourBonus, "05:00:00", kExtra, skipped); };
    const NewLocalNotificationData wheel = Row(BonusWheel, "02:00:00");
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    // Collected at 08:40, the bonus is ready at 09:40; two hours more make 11:40. The wheel's row
    // stays silent because the next step isn't the wheel.
    player.LastHourBonusDateTime = now - std::chrono::minutes(20);
    EXPECT_EQ(TimesOf(hour("0")), "15 09:40:00");
    EXPECT_EQ(TimesOf(hour("2")), "15 11:40:00");
    EXPECT_EQ(TimesOf(wheel), "");
    // Ready since 05:00. With "0" the row's own time counts from now, 09:00 + 5 hours = 14:00.
    // With "2" the reminder would have come at 07:00, which is over, and with "6" it comes at
    // 11:00.
    player.LastHourBonusDateTime = now - std::chrono::hours(5);
    EXPECT_EQ(TimesOf(hour("0")), "15 14:00:00") << "it is ready already";
    EXPECT_EQ(TimesOf(hour("2")), "");
    EXPECT_EQ(TimesOf(hour("6")), "15 11:00:00");

    *player.HourBonusGotStep = HourBonusManager::Instance().StepCount() - 1;
    // On the last step the two types change places: the wheel's row speaks and the hourly one is
    // silent. As the wheel is ready already, its two hours count from now; below, it is due when
    // the wait ends.
    EXPECT_EQ(TimesOf(wheel), "15 11:00:00");
    EXPECT_EQ(TimesOf(hour("0")), "");
    player.LastHourBonusDateTime = now - std::chrono::minutes(20);
    EXPECT_EQ(TimesOf(wheel), "15 09:40:00");
}

// With the table that players get.
TEST_F(Reminders, MissThePlayerDaysAfterTheGoodbyeWhateverHeCollected) {
    UserBasicData& player = UserBasicData::Instance();
    LocalNotificationService& service = LocalNotificationService::Instance();
    service.Permit(true);
    UserDeviceLocalData::Instance().NotificationToggle = true;
    LocalNotificationManager::Instance().Init();
    const int beforeWheel = HourBonusManager::Instance().StepCount() - 1;
    // A bonus just collected, one from almost three days ago, one from long ago, and a wheel that
    // comes next: none of them may shift the two reminders.
    const struct {
        int hoursSinceBonus, step; // of the hourly ones
    } cases[] = {{0, 0}, {71, 0}, {1000, 0}, {0, beforeWheel}};
    for (const auto& [hoursSinceBonus, step] : cases) {
        // The case before has let two weeks pass, so each one starts again from the same moment.
        SetTime("2027-01-15 15:00:00");
        player.LastHourBonusDateTime =
            NetworkTimeHelper::Instance().GetNowTime() - std::chrono::hours(hoursSinceBonus);
        *player.HourBonusGotStep = step;
        // Leaving takes effect in the next step of the world, which Rest(0) makes without letting
        // time pass.
        world.input.Pause();
        world.Rest(0);
        std::map<std::string, int> hours; // after which each has come
        // Goes through 336 hours one by one and takes out all that is due. As emplace keeps the
        // first entry, a title that comes again doesn't change its hour.
        for (int hour = 1; hour <= 24 * 14; ++hour) {
            world.Rest(3600);
            while (const auto title = service.ShowDue())
                hours.emplace(*title, hour);
        }
        // Three days and seven days after leaving. A title that never came reads as 0 and fails.
        EXPECT_EQ(hours["We miss you!"], 72) << hoursSinceBonus << " " << step;
        EXPECT_EQ(hours["The fair is still in town"], 168) << hoursSinceBonus << " " << step;
        world.input.Resume();
        world.Rest(0);
    }
}

TEST_F(Reminders, AreForThoseWhoHavePaidSoMuch) {
    const struct {
        const char* filter;
        // Empty when the filter can't be read. It takes a comparison, a single space and a number;
        // capitals are accepted, "s" and "se" mean the same as "l" and "le", and an empty filter
        // lets everybody pass.
        std::optional<bool> free, ten, more; // those who have paid 0, 10 and 10.5 dollars
    } cases[] = {
        {"", true, true, true},
        {"ge 0", true, true, true},
        {"g 0", false, true, true},
        {"l 0.01", true, false, false},
        {"G 10", false, false, true},
        {"ge 10", false, true, true},
        {"s 10", true, false, false},
        {"le 10", true, true, false},
        {"se 10", true, true, false},
        {"e 10", false, true, false},
        {"ge", {}, {}, {}},
        {"ge  10", {}, {}, {}},
        {"more 10", {}, {}, {}},
        {"ge ten", {}, {}, {}}};
    for (const auto& [filter, free, ten, more] : cases) {
        EXPECT_EQ(NewLocalNotificationConfig::PassesRecharge(filter, 0), free) << filter;
        EXPECT_EQ(NewLocalNotificationConfig::PassesRecharge(filter, 10), ten) << filter;
        EXPECT_EQ(NewLocalNotificationConfig::PassesRecharge(filter, 10.5f), more) << filter;
    }
}

TEST_F(Reminders, AreThereOnlyWhileThePlayerIsAway) {
    std::vector<NewLocalNotificationData> rows{
        Row(LocalNotificationScheduleType::Test, "0:30"),
        Row(DayInPeriod, "10:00", &NewLocalNotificationData::StartDate, "2027-01-01"),
        Row(DoubleLevelUp, "0:30")};
    for (int i = 0; i < 3; ++i)
        rows[i].ID = i + 1;
    rows[0].Tag = "gift";
    // The title has a four-byte UTF-8 character in it, which is gone from the "A gift" expected
    // below.
    rows[0].Title = "A \xF0\x9F\x8E\x81gift";
    rows[1].Title = "Daily";
    rows[1].EndDate = "2028-01-01";
    files["Excels/LocalNotification/NewLocalNotification_NewLocalNotification.tsv"] = TableOf(rows);
    // Keeps the status from its reminders on. They come last in it, which is why an empty list
    // ends with the closing brace of the whole.
    const auto tell = [this] {
        std::string text = world.status.ToJson();
        text.erase(0, text.find("\"reminders\""));
        return text;
    };
    const auto leave = [this] {
        world.input.Pause();
        world.Rest(0);
    };
    AnalysisManager::Instance().Init();
    LocalNotificationManager::Instance().Init();
    leave();
    EXPECT_EQ(tell(), "\"reminders\":[]}") << "the player doesn't want any";
    world.input.Resume();
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.NotificationToggle = true;
    leave();
    // Numbers start at a hundred times the row's ID plus one. Only the beginning is compared,
    // since many more of the second row follow.
    EXPECT_NE(
        tell().find("[\"101 2027-01-15 08:30:00 A gift\",\"201 2027-01-15 10:00:00 Daily\""), tell().npos)
        << tell();
    // The period has more than 99 days left, but a hundredth reminder of row 2 would get number
    // 300 and reach into the range of row 3. The first row adds one, and the third none.
    EXPECT_EQ(device.NotifyIDs->size(), 100u) << "99 of the second row";
    // Leaving a second time without having come back adds only number 102, beside 101 and the
    // others that are still there.
    leave();
    EXPECT_NE(tell().find("\"102 "), tell().npos);
    EXPECT_EQ(device.NotifyIDs->size(), 101u);

    LocalNotificationService& service = LocalNotificationService::Instance();
    service.Permit(true); // the player comes back
    EXPECT_EQ(tell(), "\"reminders\":[]}");
    EXPECT_TRUE(device.NotifyIDs->empty());
    leave();
    EXPECT_FALSE(service.ShowDue());
    // 5'184'000'000 milliseconds don't fit into 32 bits, hence the wide type before the
    // multiplication.
    constexpr std::int64_t kTwoMonths = std::int64_t{60} * 86'400'000;
    world.clock.SetUtc(world.clock.Utc() + kTwoMonths);
    NetworkTimeHelper::Instance().OnClockSet(kTwoMonths);
    EXPECT_FALSE(service.ShowDue()) << "somebody has set the clock, but no time has passed";
    // One second more than the thirty minutes of the first row.
    world.Rest(1801);
    EXPECT_EQ(service.ShowDue(), "A gift");
    EXPECT_FALSE(service.ShowDue());
    // Empties the queue, so that the reports taken below come from the return alone.
    ReportQueue::Instance().Take();
    world.input.Resume();
    world.Rest(0);
    const std::vector<Report> reports = ReportQueue::Instance().Take();
    const auto tap = std::ranges::find(reports, "Qandor_StartAppByNotification", &Report::Name);
    ASSERT_NE(tap, reports.end());
    EXPECT_EQ(tap->Columns.at("str1"), "gift_1") << "what has brought the player back";
    world.application.onQuit.Raise();
    // The service is fetched anew afterwards and still accepts a tap on 101. The third row has had
    // no reminder, so its first number, 301, throws.
    service.Destroy();
    LocalNotificationService::Instance().Tap(101);
    EXPECT_THROW(LocalNotificationService::Instance().Tap(301), std::runtime_error);
}

} // namespace
