/*
 * Checks the cells of the reminder table and evaluates its filter on what a player has paid. The
 * table kCells drives the check: an entry joins a column to a test of its text and to the schedule
 * type that needs it, and Check runs the fitting entries over each row. The test for Recharge asks
 * PassesRecharge itself, so the check accepts just the filters that can be evaluated.
 */
#include "config/LocalNotificationConfig.h"

#include "engine/core/Files.h"
#include "utility/StringParsing.h"
#include "utility/TimeUtility.h"

namespace {

using Row = NewLocalNotificationData;

bool IsSpan(const std::string& text) {
    return TimeUtility::ConvertString2TimeSpan(text).has_value();
}
bool IsDate(const std::string& text) {
    return TimeUtility::ConvertString2DateTime(text).has_value();
}
bool IsWeekday(const std::string& text) {
    // Unreadable text becomes 7, which fails.
    return NumberText::Read<unsigned>(text).value_or(7) < 7;
}
bool IsCount(const std::string& text) {
    // Empty text is allowed; otherwise the number must fit into 16 bits, so 65535 at most.
    return text.empty() || NumberText::Read<std::uint16_t>(text);
}
bool IsRecharge(const std::string& text) {
    // Only whether the filter can be read matters here, so any amount paid would do.
    return NewLocalNotificationConfig::PassesRecharge(text, 0).has_value();
}
bool AreFileNames(const std::string& text) {
    return text.empty() || std::ranges::all_of(StringUtility::Split(text), engine::IsFileName);
}

// ExtraParams has two entries, as its meaning depends on the schedule type: a time for DayBonus, a
// count for HourBonus. Entries without a type apply to every row.
constexpr struct {
    const char* column;
    std::string Row::*cell;
    bool (*reads)(const std::string& text);
    std::optional<LocalNotificationScheduleType> type; // the others leave it empty
    const char* problem;
} kCells[] = {
    {"Time", &Row::Time, IsSpan, {}, "is no time like 18:30:00"},
    {"Recharge", &Row::Recharge, IsRecharge, {}, "is no filter like ge 100"},
    {"LargeImg", &Row::LargeImg, AreFileNames, {}, "are no names of files"},
    {"Day", &Row::Day, IsWeekday, LocalNotificationScheduleType::Week, "is no day from 0 to 6"},
    {"StartDate", &Row::StartDate, IsDate, LocalNotificationScheduleType::DayInPeriod, "is no date"},
    {"EndDate", &Row::EndDate, IsDate, LocalNotificationScheduleType::DayInPeriod, "is no date"},
    {"ExtraParams",
     &Row::ExtraParams,
     IsSpan,
     LocalNotificationScheduleType::DayBonus,
     "is no time like 18:30:00"},
    {"ExtraParams",
     &Row::ExtraParams,
     IsCount,
     LocalNotificationScheduleType::HourBonus,
     "is no number of bonuses"},
};

} // namespace

void NewLocalNotificationConfig::Check(const std::vector<Row>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        for (const auto& [column, cell, reads, type, problem] : kCells) {
            const std::string& text = rows[row].*cell;
            if ((!type || type == rows[row].LocalNotificationScheduleType) && !reads(text))
                tell(row, column, "\"" + text + "\" " + problem);
        }
    }
}

// With 100 paid, "ge 100" passes and "g 100" doesn't; capitals make no difference, and an empty
// filter lets everyone pass. Callers must tell no value, a filter that can't be read, from false,
// a player who doesn't pass.
std::optional<bool> NewLocalNotificationConfig::PassesRecharge(const std::string& filter, float paid) {
    if (filter.empty())
        return true;
    const std::vector<std::string> parts = StringUtility::Split(engine::ToLower(filter), ' ');
    const std::optional<float> amount = parts.size() == 2 ? NumberText::Read<float>(parts[1]) : std::nullopt;
    if (!amount)
        return std::nullopt;
    const std::string& comparison = parts[0];
    if (comparison == "g")
        return paid > *amount;
    if (comparison == "ge")
        return paid >= *amount;
    if (comparison == "l" || comparison == "s")
        return paid < *amount;
    if (comparison == "le" || comparison == "se")
        return paid <= *amount;
    if (comparison == "e")
        return paid == *amount;
    return std::nullopt;
}
