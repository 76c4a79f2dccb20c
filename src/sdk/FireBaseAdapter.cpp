/*
 * Turns calls about crashes and player properties into entries of the ReportQueue, each with a
 * channel, a name and JSON columns. InitFirebase opens the way by setting _isAvailable, which is
 * never reset. The player's id may still be empty at that moment, so SetUDID repeats that part
 * once there is one.
 */
#include "sdk/FireBaseAdapter.h"

#include "engine/core/Json.h"
#include "sdk/analytics/ReportQueue.h"
#include "userdata/UserBasicData.h"
#include "utility/DeviceUtility.h"

using engine::Json;

namespace {

constexpr int kMaxSent = 2;

// What older versions had set, and now only takes up room there.
constexpr const char* kObsolete[] = {
    "userID",
    "recency_paid",
    "frequency",
    "monetary",
    "H",
    "historyMax",
    "group",
    "SPIN",
    "Session",
    "group2",
    "spin",
    "session",
    "payNodeCount",
    "payQueueTotalAmount",
    "payWinNodeCount",
    "payWinQueueTotalAmount",
    "AdjustId",
    "mailAddress",
    "isFacebookLoggedIn",
    "registerTime",
    "channel",
    "faceBookBindTime",
    "lastLoginTime",
    "lastPayTime",
    "lv",
    "exp",
    "vipLevel",
    "vipExp",
    "credit",
    "lucky",
    "payTimes",
    "payAmount",
    "currentMachine",
    "hasRemoveAd",
    "version",
    "resourceVersion",
    "piggyBankCredits",
    "totalSpinCount",
    "AdStrategy",
};

void Tell(ReportChannel channel, const char* name, Json columns) {
    ReportQueue::Instance().Add(channel, name, std::move(columns));
}

} // namespace

// The flag has to be set first: RefreshUDID ends in SetUserProperties, which drops everything
// while it is false.
void FireBaseAdapter::InitFirebase() {
    _isAvailable = true;
    const std::string device = DeviceUtility::GetDeviceId();
    Tell(ReportChannel::Crash, "SetUserId", {{"id", device}});
    Tell(ReportChannel::Crash, "SetCustomKey", {{"Device Id", device}});
    RefreshUDID();
}

void FireBaseAdapter::SetUDID() {
    if (_isAvailable)
        RefreshUDID();
}

// Doesn't check _isAvailable for the two entries it queues itself, so callers must have done so.
void FireBaseAdapter::RefreshUDID() {
    const std::string& udid = UserBasicData::Instance().UDID;
    if (udid.empty())
        return;
    Tell(ReportChannel::Crash, "SetCustomKey", {{"UDID", udid}});
    Tell(ReportChannel::UserProperties, "SetUserId", {{"id", udid}});
    SetUserProperties({{"UDID", udid}});
}

void FireBaseAdapter::Log(const std::string& line) {
    if (_isAvailable)
        Tell(ReportChannel::Crash, "Log", {{"line", line}});
}

bool FireBaseAdapter::SetUserProperties(const Json& properties) {
    if (!_isAvailable)
        return false;
    Json named = properties;
    // A property without a name is dropped; the copy is needed because the argument is const.
    named.erase("");
    Tell(ReportChannel::UserProperties, "SetUserProperties", std::move(named));
    return true;
}

// Only a call that gets past the checks counts, so one that comes before the id is known uses up
// neither of the two.
void FireBaseAdapter::TryToSetAllUserProperties() {
    const std::string& udid = UserBasicData::Instance().UDID;
    if (!_isAvailable || udid.empty() || _userPropertiesSent >= kMaxSent)
        return;
    Tell(ReportChannel::UserProperties, "SetUserId", {{"id", udid}}); // who logs out is another player
    Json properties;
    for (const char* name : kObsolete)
        properties[name] = nullptr;
    // Set after the obsolete names, so a name in both lists would keep its value. JSON keys are
    // case-sensitive: this is another property than the UDID of RefreshUDID.
    properties["udID"] = udid;
    properties["deviceID"] = DeviceUtility::GetDeviceId();
    SetUserProperties(properties);
    ++_userPropertiesSent;
}
