/*
 * Keeps the scheduled notifications and the player's permission in memory and mirrors both in a
 * JSON file, which is read once at construction and rewritten after changes. Send adds an entry
 * with its due time, and ShowDue takes out one that is due. ShowDue and Tap both remember the
 * parameter of their notification in _opening, from which TakeOpeningNotification hands it to the
 * game once. _opening isn't saved, so it lasts only as long as the process.
 */
#include "lobby/notifications/LocalNotificationService.h"

#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/SavedValues.h"
#include "utility/TimeUtility.h"

using namespace engine;

namespace {

// The names are the keys in the file, so renaming one changes the stored format.
constexpr std::tuple kMembers{
    Member{"id", &LocalNotification::ID},
    Member{"time", &LocalNotification::Time},
    Member{"title", &LocalNotification::Title},
    Member{"text", &LocalNotification::Content},
    Member{"picture", &LocalNotification::LargeImg},
    Member{"parameter", &LocalNotification::ExtraParams}};

std::string FileName() {
    return World::Current().application.dataFolder + "/notifications.json";
}

} // namespace

// The JSON library finds this pair by the namespace of LocalNotification. Inside the unnamed
// namespace above it would not be found, hence static.
static void to_json(Json& json, const LocalNotification& notification) {
    WriteMembers(json, notification, kMembers);
}

static void from_json(const Json& json, LocalNotification& notification) {
    ReadMembers(json, notification, kMembers);
}

LocalNotificationService::LocalNotificationService() {
    Load();
    World::Current().status.Add(this, "reminders", [this] {
        std::vector<std::string> reminders;
        for (const LocalNotification& notification : _scheduled) {
            const DateTime time = TimeUtility::ConvertTimeStampToDate(notification.Time);
            reminders.push_back(
                std::to_string(notification.ID) + " " + TimeUtility::ConvertDateTime2String(time) + " " +
                notification.Title);
        }
        return reminders;
    });
}

void LocalNotificationService::Send(LocalNotification notification, TimeSpan delay) {
    const DateTime time = NetworkTimeHelper::Instance().GetNowTime() + delay;
    // Replaces whatever Time the caller has set. Rounding goes to the nearest second, so
    // 10:00:00.7 becomes 10:00:01.
    notification.Time = TimeUtility::ConvertDateToTimeStamp(std::chrono::round<std::chrono::seconds>(time));
    _scheduled.push_back(std::move(notification));
    Save();
}

void LocalNotificationService::RemoveAll() {
    // Spares writing the file when there is nothing to remove. _opening is left alone, so a tap
    // can still be reported afterwards.
    if (_scheduled.empty())
        return;
    _scheduled.clear();
    Save();
}

std::optional<std::string> LocalNotificationService::ShowDue() {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    // Takes the first match in the order of sending, which need not be the earliest, and one at
    // each call. Without permission it stays in the list.
    const auto due = std::ranges::find_if(_scheduled, [now](const auto& other) { return other.Time <= now; });
    if (due == _scheduled.end() || !_isPermitted)
        return std::nullopt;
    // Moved out first, because erase invalidates the iterator.
    const LocalNotification shown = std::move(*due);
    _scheduled.erase(due);
    Save();
    // Replaces an earlier one that nobody has taken, so the game hears of the last one shown.
    _opening = shown.ExtraParams;
    return shown.Title;
}

void LocalNotificationService::Tap(int id) {
    const auto tapped = std::ranges::find(_scheduled, id, &LocalNotification::ID);
    if (tapped == _scheduled.end())
        throw std::runtime_error("no reminder " + std::to_string(id) + " is scheduled");
    // The entry stays scheduled; a tap only notes its parameter.
    _opening = tapped->ExtraParams;
}

std::optional<std::string> LocalNotificationService::TakeOpeningNotification() {
    // Empties the member as it is read, so a second call returns nothing.
    return std::exchange(_opening, std::nullopt);
}

void LocalNotificationService::OpenSettings() {
    PopWindowManager::Instance()->TryPopTipWindow("Map/Notification/SystemNotificationView");
}

// A phone's settings lie outside the game, so it hears of a pause.
void LocalNotificationService::Permit(bool isPermitted) {
    // The permission has to change between the two events: NotificationManager notes the old value
    // when the pause begins and compares it with the new one when the pause ends.
    World::Current().input.onPause.Raise(true);
    _isPermitted = isPermitted;
    Save();
    World::Current().input.onPause.Raise(false);
}

void LocalNotificationService::Load() {
    const std::optional<std::string> text = ReadFile(FileName());
    // Without a file the defaults hold: not permitted, and nothing scheduled.
    if (!text)
        return;
    try {
        const Json json = Json::parse(*text);
        // The permission is read first, so it survives if the list after it can't be read. A
        // missing key throws and ends in the warning below.
        json.at("permitted").get_to(_isPermitted);
        json.at("scheduled").get_to(_scheduled);
    } catch (const std::exception& error) {
        LogWarning(FileName(), " is not what it should be: ", error.what());
    }
}

void LocalNotificationService::Save() const {
    ReplaceFile(FileName(), ToText({{"permitted", _isPermitted}, {"scheduled", _scheduled}}) + "\n");
}
