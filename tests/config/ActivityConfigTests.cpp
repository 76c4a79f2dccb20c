/*
 * Tests which rows of the events table are kept and which of them are on at a given time. Each
 * test writes rows, loads them and compares the ids that come back as one string, so order and
 * number are checked together.
 */
#include "config/ActivityConfig.h"

#include "tests/config/TableGame.h"

namespace {

struct ActivityTable : TableGame {
    static ActivityData Event(int id, ActivityType type, std::int64_t start = 0, std::int64_t end = 9) {
        ActivityData data;
        data.ID = id;
        data.Type = type;
        data.StartDate = start;
        data.EndDate = end;
        return data;
    }
    void Load(const std::vector<ActivityData>& events) {
        WriteRows("Activities/ActivitiesSetting_Activity", events);
        ActivityConfig::Instance().LoadData();
    }
    // Each id is followed by a space, the last one too, as in "1 2 ".
    static std::string Ids(const std::vector<ActivityData>& events) {
        std::string ids;
        for (const ActivityData& event : events)
            ids += std::to_string(event.ID) + " ";
        return ids;
    }
};

TEST_F(ActivityTable, KeepsWhatThisApplicationCanOpen) {
    std::vector<ActivityData> events(6, Event(0, ActivityType::Pass));
    // Rows 1, 2, 4 and 6 stay, which fits an application of version 3.43.0 with both limits
    // included. The last pair shows that the parts are compared from the left: 2.99.99 is lower
    // than 3.43.0, though 99 is more than 43.
    const char* versions[][2] = {
        {"", ""}, {"3.43.0", ""}, {"3.43.1", ""}, {"", "3.43.0"}, {"", "3.42.9"}, {"2.99.99", ""}};
    for (int i = 0; i < 6; ++i) {
        events[i].ID = i + 1;
        events[i].MinVersion = versions[i][0];
        events[i].MaxVersion = versions[i][1];
    }
    // None and Count are no kinds of event, so their rows are dropped.
    events.push_back(Event(7, ActivityType::None));
    events.push_back(Event(8, ActivityType::Count));
    events.push_back(Event(9, ActivityType::CardSeason));
    Load(events);
    EXPECT_EQ(Ids(ActivityConfig::Instance().ActivityDatas()), "1 2 4 6 9 ");
    EXPECT_EQ(Ids(ActivityConfig::Instance().GetActivitiesByType(ActivityType::CardSeason)), "9 ");
    EXPECT_EQ(Ids(ActivityConfig::Instance().GetActivitiesByType(ActivityType::Bingo)), "");
}

TEST_F(ActivityTable, TellsWhatIsOn) {
    using enum ActivityType;
    WriteRows<ActivityData>("Activities/ActivitiesSetting_Activity", {Event(1, Pass)});
    EXPECT_EQ(Ids(ActivityConfig::Instance().ActivityDatas()), ""); // the download may bring another one
    Load({Event(1, Pass, 100, 200), Event(2, Pass, 150, 0), Event(3, Charge, 150, 160)});
    // Start and end both belong to the event: the first is on at 100 and still at 200, but not at
    // 201. An end of 0 sets no limit, so the second stays on.
    const std::map<int, std::string> on{
        {99, ""}, {100, "1 "}, {150, "1 2 3 "}, {161, "1 2 "}, {200, "1 2 "}, {201, "2 "}};
    for (const auto& [time, ids] : on)
        EXPECT_EQ(Ids(ActivityConfig::Instance().GetActivitiesByTime(time)), ids) << time;
}

} // namespace
