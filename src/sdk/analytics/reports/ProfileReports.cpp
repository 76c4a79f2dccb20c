/*
 * Gathers the player's state from his saved data, device, groups, purchases and attribution into
 * one profile, and hands it to three services. SendProfile reads everything afresh at each call
 * and keeps nothing, so the profile is as current as the data behind it. DeepLink is a smaller way
 * to the same event service: it adds the two properties that a campaign's link carries.
 */
#include "assets/LiveUpdateManager.h"
#include "config/GroupConfig.h"
#include "config/UserGroup.h"
#include "engine/core/Json.h"
#include "framework/PlatformManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/FacebookUtility.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "store/rules/NewPiggyBankManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"
#include "utility/DeviceUtility.h"
#include "utility/TimeUtility.h"

using engine::Json;

void AnalysisManager::SendProfile() {
    const UserBasicData& user = UserBasicData::Instance();
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const UserMachineData& machines = UserMachineData::Instance();
    const VIPSystem& vip = VIPSystem::Instance();
    const AppsFlyerAdapter& attribution = AppsFlyerAdapter::Instance();
    const GroupConfig& groups = GroupConfig::Instance();
    const GroupMember member = GroupMember::OfPlayer();
    // The profile takes values from both: "SPIN" and "Session" come from the classes, "spin" and
    // "session" from the member they are made of. The names differ in case alone, which is enough
    // to keep them apart in JSON.
    const GroupMemberRepresent classes(member);
    const auto write = TimeUtility::ConvertDateTime2String;
    // A default DateTime means that it hasn't happened; a player who hasn't paid gets an empty
    // lastPayTime and not a senseless date.
    const auto orEmpty = [&](const SavedAtOnce<DateTime>& time) {
        return time == DateTime() ? "" : write(time);
    };

    Json profile{
        {"udID", user.UDID.Get()},
        {"deviceID", DeviceUtility::GetDeviceId()},
        {"userID", DeviceUtility::GetDeviceId()},
        {"mailAddress", user.MailAddress.Get()},
        {"isFacebookLoggedIn", UserLoginStateHelper::IsFacebookLoginState()}};
    // Leaves the member out when there is no value, unlike orEmpty, which still sends an empty
    // text.
    const auto addIfAny = [&](const char* name, const std::string& value) {
        if (!value.empty())
            profile[name] = value;
    };
    // The id is sent just while the player is logged in with Facebook.
    if (UserLoginStateHelper::IsFacebookLoginState())
        addIfAny("facebookID", UserIDWithPrefix::GetFBIDNoPrefix());
    // A name that is already there would be replaced without a word, so new members need names of
    // their own.
    profile.update(
        {{"registerTime", write(user.RegistrationTime)},
         {"channel", PlatformManager::GetChannelString()},
         {"faceBookBindTime", orEmpty(device.FirstBindFacebookTime)},
         {"lastLoginTime", write(device.LastLoginTime)},
         {"lastPayTime", orEmpty(user.LastPayTime)},
         {"lv", static_cast<int>(user.UserLevel().Level)},
         {"exp", static_cast<std::int64_t>(user.UserLevel().LevelPoint)},
         {"vipLevel", vip.Level()},
         {"vipExp", vip.Points()},
         {"credit", user.Credits()},
         {"lucky", user.LuckyCount.Get()},
         {"payTimes", user.BuyNumber.Get()},
         {"payAmount", user.TotalPayAmount.Get()},
         {"currentMachine", machines.CurrentMachine.Get()},
         {"hasRemoveAd", user.NoAds()},
         {"resourceVersion", LiveUpdateManager::Instance().GetUsingResourceVersion()},
         {"piggyBankCredits", NewPiggyBankManager::Instance().GetCurrentCoins()},
         {"totalSpinCount", machines.TotalSpinCount.Get()},
         {"recency_paid", classes.HasPayInValidPeriod},
         {"frequency", classes.PayCount},
         {"monetary", classes.PayAmount},
         {"H", std::to_string(classes.HistoryMaxPay)},
         {"historyMax", user.HistoryMaxPaid.Get()},
         {"group", UserGroup::GetUserGroupID()},
         {"SPIN", std::to_string(classes.SpinAverage)},
         {"Session", std::to_string(classes.SessionAverage)},
         {"group2", std::to_string(GroupConfig::GetActiveID())},
         {"spin", member.SpinAverage},
         {"session", member.SessionAverage}});
    // Doesn't depend on the present login, so a stored address is also sent after a logout.
    addIfAny("Email", user.FacebookBindEmail);
    profile.update(
        {{"Source", attribution.ConversionData()},
         {"AdStrategy", groups.GetAdStrategyId()},
         {"media_source", attribution.GetMediaSource()},
         {"campaign", attribution.GetCampaign()}});
    // This service gets a copy, because the profile is moved away in the last call. Another
    // receiver must come before that one.
    SensorsAdapter::Instance().SetDicProfile(profile);
    FireBaseAdapter::Instance().TryToSetAllUserProperties();
    FacebookUtility::SetUserProfile(DeviceUtility::GetDeviceId(), std::move(profile));
}

// "zelvoraslots://link/CAMPAIGN/SET"
void AnalysisManager::DeepLink(const std::string& url) {
    constexpr std::size_t kStart = 20;
    const std::string link = url.size() < kStart ? "" : url.substr(kStart);
    const std::size_t end = link.find('/');
    // Without a slash after the campaign neither property is set.
    if (end == link.npos)
        return;
    const std::string set = link.substr(end + 1);
    // "summer/a1/x" gives the campaign "summer" and the set "a1". With no second slash find
    // returns npos, and substr takes the whole rest.
    SensorsAdapter::Instance().SetDicProfile(
        {{"AdCampaign", link.substr(0, end)}, {"AdSet", set.substr(0, set.find('/'))}});
}
