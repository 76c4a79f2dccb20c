/*
 * Gives access to four tables of reminders and their settings, two from each workbook. ConfigTable
 * supplies the rows, and the classes add lookups by id or key. Lookups of a single row return a
 * pointer into the table, null without a match, while GetDataList and the text form of GetValue
 * return copies.
 */
#pragma once
#include "config/ConfigTable.h"
#include "tables/LocalNotificationData.h"
#include "tables/LocalNotificationfestivalData.h"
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

// A key may occur in several rows, so a lookup by key gives either a single row or a list of those
// that contain a part of it.
class LocalNotificationConfig
    : public ConfigTable<LocalNotificationConfig, LocalNotificationData, LocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "LocalNotification";

    int SheetLength() const { return static_cast<int>(Rows().size()); }
    const LocalNotificationData* GetData(int id) const { return Find(&LocalNotificationData::ID, id); }
    const LocalNotificationData* GetData(std::string_view key) const { // of several the last
        // Searching from the back makes the last of equal keys win; the address taken below is
        // still that of the row in the table.
        const auto row = std::ranges::find(Rows().rbegin(), Rows().rend(), key, &LocalNotificationData::Key);
        return row == Rows().rend() ? nullptr : &*row;
    }
    // The part may stand anywhere in the key, and the list keeps the order of the table. An empty
    // part matches every row.
    std::vector<LocalNotificationData> GetDataList(std::string_view partOfKey) const {
        std::vector<LocalNotificationData> list;
        std::ranges::copy_if(Rows(), std::back_inserter(list), [&](const LocalNotificationData& row) {
            return row.Key.find(partOfKey) != row.Key.npos;
        });
        return list;
    }
    // Both must fit: a row with this id whose key lacks "backFlow" gives null.
    const LocalNotificationData* GetBackFlowDataByID(int id) const { // null if it is another reminder
        const auto row = std::ranges::find_if(Rows(), [id](const LocalNotificationData& data) {
            return data.ID == id && data.Key.find("backFlow") != data.Key.npos;
        });
        return row == Rows().end() ? nullptr : &*row;
    }
};

// Shares the workbook of LocalNotificationConfig but has its own row type and ids.
class LocalNotificationfestivalConfig : public ConfigTable<
                                            LocalNotificationfestivalConfig,
                                            LocalNotificationfestivalData,
                                            LocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "LocalNotificationfestival";

    const LocalNotificationfestivalData* GetData(int id) const {
        return Find(&LocalNotificationfestivalData::ID, id);
    }
};

class NewLocalNotificationConfig
    : public ConfigTable<NewLocalNotificationConfig, NewLocalNotificationData, NewLocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "NewLocalNotification";
    // Tells of each cell that its row's schedule type needs and that can't be read.
    static void Check(const std::vector<NewLocalNotificationData>& rows, const TellMistake& tell);

    // Whether a player who has paid so many dollars passes a filter like "ge 100"; none if it is no filter.
    static std::optional<bool> PassesRecharge(const std::string& filter, float paid);

    int SheetLength() const { return static_cast<int>(Rows().size()); }
    // Refers to the table's own rows, not to a copy.
    const std::vector<NewLocalNotificationData>& GetDataArray() const { return Rows(); }
    const NewLocalNotificationData* GetData(int id) const { return Find(&NewLocalNotificationData::ID, id); }
};

// Settings as pairs of a key and a text, which callers can take as it is or read as a number.
class NotificationMiscConfig
    : public ConfigTable<NotificationMiscConfig, NotificationMiscData, NewLocalNotificationWorkbook> {
public:
    static constexpr const char* Name = "NotificationMisc";

    int SheetLength() const { return static_cast<int>(Rows().size()); }
    std::string GetValue(std::string_view key) const { // empty if there is none
        return OrEmpty(Find(&NotificationMiscData::Key, key)).Value1;
    }
    // Number can't be deduced, so callers must name the type; a call without one, like that in the
    // body, gets the text form above. Unreadable text gives 0 too, so callers can't tell it from a
    // real 0.
    template <class Number>
    Number GetValue(std::string_view key) const { // 0 if there is none
        return NumberText::Read<Number>(GetValue(key)).value_or(0);
    }
};
