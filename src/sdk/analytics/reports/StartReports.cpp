/*
 * Reports the start of the app: loading, installation, the tutorial, the lobby, and the
 * notifications that brought the player in. Loading has a start and an end report, both carrying
 * the device's first-entry flag, which is read again each time. Notification ids take a longer
 * path, from platform text to number to configured tag, and all end in the same local push report.
 */
#include "config/LocalNotificationConfig.h"
#include "net/NetWorkHelper.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/NumberText.h"

using engine::NameOf;
using std::to_string;
using namespace ReportValues;

namespace {

// The flag belongs to the device, not to the user. It has to keep its value until EndLoading has
// run, or the start and end events would disagree.
std::string IsFirstEntry() {
    return OneOrZero(UserDeviceLocalData::Instance().IsFirstEnterGame);
}

} // namespace

void AnalysisManager::StartLoading() {
    ReportWithHourBonus("StartLoading", {{"str0", to_string(User().OTOUserData->ConfigIndex)}});
    TrackPolyEvent("T01");
    TrackPolyEvent("T011", IsFirstEntry());
}

// The time is sent just as the caller measured it. Reachability of the network is asked here, so
// it describes the end of loading and not its start.
void AnalysisManager::EndLoading(std::int64_t loadingTime) {
    ReportWithHourBonus("EndLoading");
    TrackPolyEvent(
        "T012",
        {{"F", IsFirstEntry()},
         {"U", "0"},
         {"P", "0"},
         {"D", to_string(loadingTime)},
         {"I", OneOrZero(NetWorkHelper::NetworkCanReach())}});
    TrackPolyEvent("T013", {{"F", IsFirstEntry()}, {"E", "0"}});
}

void AnalysisManager::TrackInstall() {
    SensorsAdapter::Instance().TrackInstallation();
}

void AnalysisManager::FirstOpenGame() {
    Report("FirstOpenGame");
}

void AnalysisManager::TutorialStart() {
    Report("Tutorial", {{"str0", "Start"}});
}

// The table report shares its name with TutorialStart and differs only in str0, so the two must be
// told apart by that column.
void AnalysisManager::TutorialEnd() {
    Report("Tutorial", {{"str0", "End"}});
    TrackPolyEvent("T0A", {{"U", UserId()}, {"I", "FirstSpin"}});
    TrackPolyEvent("T0A_F", {{"U", UserId()}});
}

void AnalysisManager::TouristLoginOrOverallInstall() {
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    Report(
        "TouristLoginOrOverallInstall",
        {{"str2", UserId()},
         {"str3", device.GetCurrSocialAppID.Get()},
         {"str4", TrueOrFalse(device.IsNewGame)}});
}

void AnalysisManager::EnterLobby() {
    ReportWithHourBonus("EnterLobby");
}

// The item is sent under the text NameOf gives it, so a change of that text changes what is
// reported.
void AnalysisManager::OnMainMapItemClick(MainMapItemType itemType) {
    TrackPolyEvent("T06", std::string(NameOf(itemType)));
}

void AnalysisManager::LocalPush(const std::string& info) {
    Report("StartAppByNotification", {{"str0", "Local"}, {"str1", info}});
}

// Translates a notification id into its table row and reports the row's tag. An id with no row is
// still reported, as the id received: 7 gives "unknownid :7".
void AnalysisManager::ProcessNotify(int id) {
    const NewLocalNotificationData* row =
        NewLocalNotificationConfig::Instance().GetData(UserDeviceLocalData::GetNotifyTableID(id));
    LocalPush(row ? row->Tag : "unknownid :" + to_string(id));
}

// A numeric id is looked up, so "12" becomes the tag of its row. Anything else, such as "promo",
// is reported as it stands.
void AnalysisManager::LocalIOSPush(const std::string& id) {
    if (const auto number = NumberText::Read<int>(id))
        ProcessNotify(*number);
    else
        LocalPush(id);
}

// Text that is not a number counts as 0, and 0 means there is nothing to report. On iOS such text
// would be reported, and "0" would be looked up.
void AnalysisManager::LocalAndroidPush(const std::string& id) {
    if (const int number = NumberText::Read<int>(id).value_or(0))
        ProcessNotify(number);
}

void AnalysisManager::TrackEvent_T0X(int isDeepLink) {
    TrackPolyEvent("T0X", {{"X", to_string(isDeepLink)}});
}

void AnalysisManager::PushNotificationEnter() {
    Report("PushNotificationEnter");
}

void AnalysisManager::SendDeviceToken(const std::string& token) {
    Report("DeviceTokenReceived", {{"str0", token}});
}

void AnalysisManager::PayUserDailySpin(int payUserGroupId, bool isSpinToday) {
    Report("PayUserMonitor", {{"integer0", payUserGroupId}, {"integer1", isSpinToday ? 1 : 0}});
}

// The state also goes to the Firebase log as one line, such as "DebugCoroutitneUtil 3".
void AnalysisManager::DebugCoroutitneUtil(int state) {
    Report("DebugCoroutitneUtil", {{"integer0", state}});
    FireBaseAdapter::Instance().Log("DebugCoroutitneUtil " + to_string(state));
}
