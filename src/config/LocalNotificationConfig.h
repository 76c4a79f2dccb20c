#pragma once
#include "config/ConfigTable.h"
#include "tables/LocalNotificationData.h"
#include "tables/NewLocalNotificationData.h"
#include "tables/NotificationMiscData.h"
#include "utility/NumberText.h"

// Reminders while the game is closed. The first workbook has those for players who have been away for days,
// the second all others and their settings.

struct LocalNotificationWorkbook {
    static constexpr const char *SubDir = "LocalNotification/", *ExcelName = "LocalNotification";
};
struct NewLocalNotificationWorkbook {
    static constexpr const char *SubDir = "LocalNotification/", *ExcelName = "NewLocalNotification";
};

class LocalNotificationConfig
    : public ConfigTable<LocalNotificationConfig, LocalNotificationData, LocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "LocalNotification";

    const LocalNotificationData* GetData(int id) const { return Find(&LocalNotificationData::ID, id); }
    std::vector<LocalNotificationData> GetDataList(std::string_view partOfKey) const {
        std::vector<LocalNotificationData> list;
        std::ranges::copy_if(Rows(), std::back_inserter(list), [&](const LocalNotificationData& row) {
            return row.Key.find(partOfKey) != row.Key.npos;
        });
        return list;
    }
    const LocalNotificationData* GetBackFlowDataByID(int id) const { // null if it is another reminder
        const LocalNotificationData* row = GetData(id);
        return row && row->Key.find("backFlow") != row->Key.npos ? row : nullptr;
    }
};

class NewLocalNotificationConfig
    : public ConfigTable<NewLocalNotificationConfig, NewLocalNotificationData, NewLocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "NewLocalNotification";

    const std::vector<NewLocalNotificationData>& GetDataArray() const { return Rows(); }
    const NewLocalNotificationData* GetData(int id) const { return Find(&NewLocalNotificationData::ID, id); }
};

class NotificationMiscConfig
    : public ConfigTable<NotificationMiscConfig, NotificationMiscData, NewLocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "NotificationMisc";

    template <class Number>
    Number GetValue(std::string_view key) const { // 0 if there is none
        const NotificationMiscData* row = Find(&NotificationMiscData::Key, key);
        return row ? NumberText::Read<Number>(row->Value1).value_or(0) : 0;
    }
};
