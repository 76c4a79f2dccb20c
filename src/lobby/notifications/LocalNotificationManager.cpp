/*
 * Schedules the reminders of the config when the player leaves and takes them back when he
 * returns. NotificationListener drives both through OnGamePause, and first reports to
 * HandleNotification the reminder that opened the game. Each notification's id joins its config
 * row with a running number; the ids are noted in the device data, where LastIndexOf reads them to
 * go on counting. The pictures are downloaded in the background after the start, and a reminder
 * uses one only if its file is there.
 */
#include "lobby/notifications/LocalNotificationManager.h"

#include "config/LocalNotificationConfig.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "engine/view/Picture.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "lobby/notifications/NotificationListener.h"
#include "lobby/notifications/NotificationManager.h"
#include "lobby/notifications/NotificationSchedulers.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RandomUtility.h"
#include "utility/StringParsing.h"

#include <filesystem>

using namespace engine;

namespace {

// The last two digits of an id count the notifications of its row.
int LastIndexOf(int tableId) {
    // Stays 0 while the row has no ids, so its first notification gets 1. With 701 and 702 noted,
    // row 7 yields 2.
    int last = 0;
    for (const int id : *UserDeviceLocalData::Instance().NotifyIDs) {
        if (UserDeviceLocalData::GetNotifyTableID(id) == tableId)
            last = std::max(last, id % 100);
    }
    return last;
}

// The pictures of the emoji aren't those of the game, and older phones have none. In UTF-8 they are what has
// four bytes.
std::string DeleteEmoji(std::string_view text) {
    std::string rest;
    for (std::size_t i = 0; i < text.size();) {
        // A first byte of 0xF0 or more opens a character of four bytes, and all four are skipped.
        // Characters of up to three bytes, such as accented letters or Chinese ones, are copied
        // byte by byte.
        const bool isEmoji = static_cast<unsigned char>(text[i]) >= 0xF0;
        if (!isEmoji)
            rest += text[i];
        i += isEmoji ? 4 : 1;
    }
    return rest;
}

std::string PathOf(const std::string& picture) {
    return World::Current().application.dataFolder + "/notification_img/" + picture;
}

bool IsPicture(const std::string& data) {
    // Decoding is the test, and its result is thrown away.
    try {
        ReadPicture(data);
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

// One of the row's pictures; empty if it hasn't been downloaded.
std::string ChoosePicture(const NewLocalNotificationData& data) {
    if (data.LargeImg.empty())
        return "";
    const std::vector<std::string> pictures = StringUtility::Split(data.LargeImg);
    const std::string path = PathOf(RandomUtility::RandomIndexWithoutRandomGenerator(pictures));
    // If the chosen picture is missing, no other is tried and the reminder goes out without one.
    return std::filesystem::exists(path) ? path : "";
}

} // namespace

void LocalNotificationManager::Init() {
    // The listener calls back within Init: first HandleNotification, if a tap opened the game,
    // then OnGamePause(false), which clears what the last run has scheduled.
    NotificationListener::Instance().Init(
        [this](const std::string& extraParams) { HandleNotification(extraParams); },
        [this](bool isAway) { OnGamePause(isAway); });
    _steps.Start(EnsureLargeImage());
}

void LocalNotificationManager::HandleNotification(const std::string& extraParams) {
    // This is the id of the config row, as Schedule passes it on, and not that of the
    // notification. Text that isn't a number is ignored.
    const auto id = NumberText::Read<int>(extraParams);
    const NewLocalNotificationData* data = id ? NewLocalNotificationConfig::Instance().GetData(*id) : nullptr;
    if (data) // another version may have scheduled it
        AnalysisManager::Instance().LocalPush(data->Tag + "_" + std::to_string(data->ID));
}

void LocalNotificationManager::OnGamePause(bool isAway) {
    // Clearing doesn't depend on the player's switch, so reminders scheduled before he turned it
    // off go as well.
    if (!isAway)
        ClearAllNotifications();
    else if (NotificationManager::Instance().IsNotificationSendEnable())
        ScheduleAllNotifications();
}

void LocalNotificationManager::ScheduleAllNotifications() {
    for (const NewLocalNotificationData& data : NewLocalNotificationConfig::Instance().GetDataArray())
        Schedule(data);
    // Schedule notes its ids without saving, and this one write covers them all.
    UserDeviceLocalData::Instance().Save();
}

void LocalNotificationManager::Schedule(const NewLocalNotificationData& data) {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    int index = LastIndexOf(data.ID);
    for (const DateTime time : NotificationSchedulers::ParseAndSchedule(data, now)) {
        // Numbers noted earlier for the row count towards the limit too. It must stay below 100,
        // or a number would spill into the row's part of the id: row 7 with 100 would give 800,
        // which reads as row 8.
        if (++index > NotificationSchedulers::kMostTimes)
            break;
        const int id = data.ID * 100 + index;
        UserDeviceLocalData::Instance().AddNotifyID(id, /*save=*/false);
        LocalNotificationService::Instance().Send(
            {.ID = id,
             .Title = DeleteEmoji(data.Title),
             .Content = DeleteEmoji(data.Content),
             .LargeImg = ChoosePicture(data),
             .ExtraParams = std::to_string(data.ID)},
            time - now);
    }
}

void LocalNotificationManager::ClearAllNotifications() {
    // The ids go together with the notifications. If they stayed, LastIndexOf would count on from
    // them at each pause until the limit left no room for new reminders.
    UserDeviceLocalData::Instance().ClearNotifyID();
    LocalNotificationService::Instance().RemoveAll();
}

Step LocalNotificationManager::EnsureLargeImage() {
    // The names are copied, so nothing refers to the config's rows while a download is awaited. A
    // picture that two rows share is listed twice, but once its file exists the second entry is
    // skipped.
    std::vector<std::string> pictures;
    for (const NewLocalNotificationData& data : NewLocalNotificationConfig::Instance().GetDataArray()) {
        if (!data.LargeImg.empty())
            std::ranges::move(StringUtility::Split(data.LargeImg), std::back_inserter(pictures));
    }
    for (const std::string& picture : pictures) {
        if (std::filesystem::exists(PathOf(picture)))
            continue;
        // The number keeps caches on the way from answering with an older picture.
        const std::uint32_t number = RandomUtility::SharedGenerator().NextUInt();
        WebRequest request(
            World::Current().application.serverUrl + "content/notification_img/" + picture +
            "?r=" + std::to_string(number));
        if (!co_await request.Send())
            continue; // the next start tries again
        // Checked before it is written, because an existing file is never requested again and
        // damaged data would stay for good.
        if (IsPicture(request.Body()))
            ReplaceFile(PathOf(picture), request.Body());
        else
            LogWarning("the picture ", picture, " of a reminder has arrived damaged");
    }
}
