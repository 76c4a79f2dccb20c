/*
 * Looks up local notifications by number, by key and by the start of a key, and reads the typed
 * settings that belong to them. Both tables are written before their config is first used.
 */
#include "config/LocalNotificationConfig.h"

#include "tests/config/TableGame.h"

namespace {

using LocalNotifications = TableGame;

TEST_F(LocalNotifications, AreFoundByNumberAndKey) {
    std::vector<LocalNotificationData> rows(4);
    // The key backFlow_1 is there twice on purpose, and the two doubleLevelUp_ keys share only
    // their beginning.
    const char* keys[] = {"doubleLevelUp_2", "backFlow_1", "doubleLevelUp_24", "backFlow_1"};
    for (int i = 0; i < 4; ++i) {
        rows[i].ID = i + 1;
        rows[i].Key = keys[i];
    }
    for (LocalNotificationData& row : rows)
        row.LostDays = {3};
    WriteRows("LocalNotification/LocalNotification_LocalNotification", rows);
    const LocalNotificationConfig& config = LocalNotificationConfig::Instance();
    // The text is matched as a prefix, so an empty one finds all four rows.
    EXPECT_EQ(config.GetDataList("doubleLevelUp_").size(), 2u);
    EXPECT_EQ(config.GetDataList("").size(), 4u);
    EXPECT_EQ(config.GetData(3)->Key, "doubleLevelUp_24");
    EXPECT_EQ(config.GetData("backFlow_1")->ID, 4) << "the last one";
    EXPECT_EQ(config.GetBackFlowDataByID(2)->ID, 2);
    // Number 1 exists but has a doubleLevelUp_ key, so it is no back flow row; 9 does not exist at
    // all.
    EXPECT_FALSE(config.GetBackFlowDataByID(1) || config.GetBackFlowDataByID(9));

    WriteRows<NotificationMiscData>(
        "LocalNotification/NewLocalNotification_NotificationMisc", {{"CD", "12a"}, {"Duration", "86400"}});
    const NotificationMiscConfig& settings = NotificationMiscConfig::Instance();
    // The whole text must be a number: "12a" gives 0 and not 12. An absent key gives 0 as well.
    EXPECT_EQ(settings.GetValue<int>("CD"), 0);
    EXPECT_EQ(settings.GetValue<std::uint64_t>("Duration"), 86400u);
    EXPECT_EQ(settings.GetValue<std::uint64_t>("None"), 0u);
}

} // namespace
