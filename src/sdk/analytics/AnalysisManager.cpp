#include "sdk/analytics/AnalysisManager.h"

#include "assets/LiveUpdateManager.h"
#include "config/GroupConfig.h"
#include "config/UserGroup.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/PlatformManager.h"
#include "framework/RoutineUtil.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/FacebookUtility.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "store/rules/NewPiggyBankManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"
#include "utility/TimeUtility.h"

#include <unistd.h>

#include <cmath>
#include <fstream>

using engine::Json;

COMPONENT_TYPE(AnalysisManager)

namespace {

// Places in UserBasicData::AnalysisData. The counters have seven bits and stop before they are full.
constexpr int kLoginTimesOffset = 11, kWatchADTimesOffset = 18;
constexpr std::uint32_t kBlockMask = 127;
constexpr int kRecordStateOffset = 25; // of single bits: what has been reported once
constexpr int kHasPaidMuch = 0, kIsUpStayShopStageOne = 1, kIsUpStayShopStageTwo = 2;

constexpr float kMuch = 19.99f; // dollars

std::uint32_t GetBlockNumber(int offset) {
    return UserBasicData::Instance().AnalysisData >> offset & kBlockMask;
}

void AddBlockNumber(int offset, std::uint32_t most) {
    if (GetBlockNumber(offset) >= most)
        return;
    UserBasicData& user = UserBasicData::Instance();
    *user.AnalysisData += 1u << offset;
    user.Save();
}

bool IsUploadStage(int offset) {
    return UserBasicData::Instance().AnalysisData >> (kRecordStateOffset + offset) & 1;
}

void SetUploadRecordData(int offset) {
    UserBasicData& user = UserBasicData::Instance();
    *user.AnalysisData |= 1u << (kRecordStateOffset + offset);
    user.Save();
}

Json MakeTable(std::initializer_list<ReportColumn> columns) {
    Json data = Json::object();
    for (const ReportColumn& column : columns)
        std::visit([&](const auto& value) { data[column.name] = value; }, column.value);
    return data;
}

int GetUseMemory() { // MiB
    std::int64_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return static_cast<int>(residentPages * sysconf(_SC_PAGESIZE) >> 20);
}

} // namespace

// --- the course of the game

void AnalysisManager::Init() {
    SensorsAdapter& events = SensorsAdapter::Instance();
    events.Init(
        PlatformManager::GetChannelString() + "_Release",
        "Qandor",
        /*isDebug=*/false,
        BuildUtility::GetBundleVersion());
    events.SetUserId(GetTrackUserId());
    PolyAnalysisAdapter::Instance().Init();
    _foregroundTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();

    engine::World::Current().input.onPause.Add(this, &AnalysisManager::OnPause);
    TovrelEventManager::instance().AddListener(this, &AnalysisManager::OnCreditsChange);
    spinFollowers.report.Add(this, &AnalysisManager::SendSpin);
    AdrenergicRTPCtrlMgr::Instance().AdrenergicRecord.Add(this, &AnalysisManager::AdrenergicRecord);
    RoutineUtil::onFault.Add(this, &AnalysisManager::DebugCoroutitneUtil);
    Report(
        "AdvertisingIdentifier",
        {{"str0", "ID: Null"},
         {"str1", "trackingEnabled: False"},
         {"str2", "ErrorCode: this device has no advertising identifier"}});
}

void AnalysisManager::OnFrame() {
    if (_isAnalysising) {
        _time = 0;
        _frames = 0;
        _isAnalysising = false;
    } else {
        ++_frames;
        _time += static_cast<float>(engine::World::Current().clock.UnscaledDelta());
    }
}

void AnalysisManager::OnPause(bool isAway) {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    if (isAway)
        EnterBackground(now - std::min(now, _foregroundTimeStamp));
    else
        _foregroundTimeStamp = now;
}

void AnalysisManager::EnterBackground(std::uint64_t gameTime) {
    TrackPolyEvent("T02", {{"U", UserBasicData::Instance().UDID}, {"T", std::to_string(gameTime)}});
    Report("EnterBackground");
}

void AnalysisManager::OnCreditsChange(const CreditsChangeEvent& event) {
    if (event.ChangeValue == 0)
        return;
    const std::uint64_t change = std::abs(event.ChangeValue), balance = CreditsManager::Instance().Credits();
    ItemChange(
        /*itemId=*/0, std::string(engine::NameOf(event.Source)), change, balance, event.ChangeValue > 0);
}

// --- reports that are sent at certain counts, or once

void AnalysisManager::CountFinishedAd() {
    const std::uint32_t before = GetBlockNumber(kWatchADTimesOffset);
    AddBlockNumber(kWatchADTimesOffset, 100);
    if (before == 0)
        ReportMilestone("AdsA");
    else if (before == 7)
        ReportMilestone("AdsB");
}

void AnalysisManager::CountLogin() {
    AddBlockNumber(kLoginTimesOffset, 101);
    if (UserBasicData::Instance().IsNewPlayer) {
        AppsFlyerAdapter::Instance().Registered();
        ReportMilestone("LoginA");
    } else if (GetBlockNumber(kLoginTimesOffset) >= 5) {
        ReportMilestone("LoginB");
    }
}

void AnalysisManager::ReportPayment(float price) {
    const float total = UserBasicData::Instance().TotalPayAmount;
    if (total == 0) {
        ReportMilestone("PA");
    } else if (total + price >= kMuch && !IsUploadStage(kHasPaidMuch)) {
        ReportMilestone("PB");
        SetUploadRecordData(kHasPaidMuch);
    }
}

void AnalysisManager::TrackEvent_PPX(std::int64_t seconds) {
    if (seconds >= 30 && !IsUploadStage(kIsUpStayShopStageTwo)) {
        ReportMilestone("PPB");
        SetUploadRecordData(kIsUpStayShopStageTwo);
    } else if (seconds >= 15 && !IsUploadStage(kIsUpStayShopStageOne)) {
        ReportMilestone("PPA");
        SetUploadRecordData(kIsUpStayShopStageOne);
    }
}

void AnalysisManager::ReportMilestone(const std::string& name) {
    TrackPolyEvent("T_" + name);
    AppsFlyerAdapter::Instance().SendEvent("af_" + name);
}

// --- the player's profile

void AnalysisManager::SendProfile() {
    const UserBasicData& user = UserBasicData::Instance();
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const UserMachineData& machines = UserMachineData::Instance();
    const VIPSystem& vip = VIPSystem::Instance();
    const AppsFlyerAdapter& attribution = AppsFlyerAdapter::Instance();
    const GroupConfig& groups = GroupConfig::Instance();
    const GroupMember member = GroupMember::OfPlayer();
    const GroupMemberRepresent classes(member);
    const auto write = TimeUtility::ConvertDateTime2String;
    const auto orEmpty = [&](const SavedAtOnce<DateTime>& time) {
        return time == DateTime() ? "" : write(time);
    };

    Json profile{
        {"udID", user.UDID.Get()},
        {"deviceID", DeviceUtility::GetDeviceId()},
        {"userID", DeviceUtility::GetDeviceId()},
        {"mailAddress", user.MailAddress.Get()},
        {"isFacebookLoggedIn", UserLoginStateHelper::IsFacebookLoginState()}};
    const auto addIfAny = [&](const char* name, const std::string& value) {
        if (!value.empty())
            profile[name] = value;
    };
    if (UserLoginStateHelper::IsFacebookLoginState())
        addIfAny("facebookID", UserIDWithPrefix::GetFBIDNoPrefix());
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
    addIfAny("Email", user.FacebookBindEmail);
    profile.update(
        {{"Source", attribution.ConversionData()},
         {"AdStrategy", groups.GetAdStrategyId()},
         {"media_source", attribution.GetMediaSource()},
         {"campaign", attribution.GetCampaign()}});
    SensorsAdapter::Instance().SetDicProfile(profile);
    FireBaseAdapter::Instance().TryToSetAllUserProperties();
    FacebookUtility::SetUserProfile(DeviceUtility::GetDeviceId(), std::move(profile));
}

// "zelvoraslots://link/CAMPAIGN/SET"
void AnalysisManager::DeepLink(const std::string& url) {
    constexpr std::size_t kStart = 20;
    const std::string link = url.size() < kStart ? "" : url.substr(kStart);
    const std::size_t end = link.find('/');
    if (end == link.npos)
        return;
    const std::string set = link.substr(end + 1);
    SensorsAdapter::Instance().SetDicProfile(
        {{"AdCampaign", link.substr(0, end)}, {"AdSet", set.substr(0, set.find('/'))}});
}

// --- sending

// Also those that begin with the prefix already get it: the services know them by both.
void AnalysisManager::TrackEvent(const std::string& name, Json columns) {
    SensorsAdapter::Instance().TrackEvent("Qandor_" + name, std::move(columns));
}

void AnalysisManager::TrackEvent(const std::string& name) {
    SensorsAdapter::Instance().TrackEvent("Qandor_" + name);
}

void AnalysisManager::TrackPolyEvent(const std::string& name, Traits traits) {
    Json fields;
    for (const auto& [letter, text] : traits)
        fields[letter] = text;
    PolyAnalysisAdapter::Instance().TryTraceDictionary(name, std::move(fields));
}

void AnalysisManager::TrackPolyEvent(const std::string& name, const std::string& text) {
    PolyAnalysisAdapter::Instance().TryTraceString(name, text);
}

void AnalysisManager::TrackPolyEvent(const std::string& name) {
    if (!name.empty())
        PolyAnalysisAdapter::Instance().TryTraceKey(name);
}

void AnalysisManager::Report(const std::string& name, Columns columns) {
    ReportTable(name, MakeTable(columns));
}

void AnalysisManager::ReportTable(const std::string& name, Json columns) {
    if (!SensorsAdapter::Instance().IsInit())
        return;
    AddDefaultValueToEvent(columns);
    TrackEvent(name, std::move(columns));
}

void AnalysisManager::ReportWithHourBonus(const std::string& name, Columns columns) {
    Json data = MakeTable(columns);
    const std::int64_t left = HourBonusManager::Instance().GetLeftTime();
    data["integer0"] = left < 1 ? 1 : 0;
    data["integer1"] = left;
    ReportTable(name, std::move(data));
}

void AnalysisManager::AddDefaultValueToEvent(Json& columns) {
    const UserBasicData& user = UserBasicData::Instance();
    const VIPSystem& vip = VIPSystem::Instance();
    if (!_isAnalysising) // some games report all their spins in one frame
        _memory = GetUseMemory();
    columns["UDID"] = user.UDID.Get();
    columns.get_ref<Json::object_t&>().reserve(columns.size() + 16); // as many as follow
    columns["Credit"] = user.Credits();
    columns["LTLucky"] = user.LuckyCount.Get();
    columns["channel"] = PlatformManager::GetChannelString();
    columns["avdi_id"] = PolyAnalysisAdapter::Instance().GetUserID();
    columns["lv"] = static_cast<int>(user.UserLevel().Level);
    columns["exp"] = static_cast<std::int64_t>(user.UserLevel().LevelPoint);
    columns["vipLevel"] = vip.Level();
    columns["vipExp"] = vip.Points();
    columns["payamount"] = user.TotalPayAmount.Get();
    columns["resourceVersion"] = LiveUpdateManager::Instance().GetUsingResourceVersion();
    columns["loginDays"] = user.LoginDays.Get();
    columns["fps"] = CalculateFPS();
    columns["memory"] = _memory;
    columns["spincount"] = std::to_string(UserMachineData::Instance().TotalSpinCount);
    columns["ClubPoints"] = 0;
    columns["Club"] = 0;
    _isAnalysising = true;
}

std::string AnalysisManager::GetCurrentMachineName() {
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    return machine ? machine->Name() : "None";
}

int AnalysisManager::CalculateFPS() {
    _time = std::nearbyint(_time * 100) / 100;
    return _time > 0 ? static_cast<int>(static_cast<float>(_frames) / _time) : 0;
}

std::string AnalysisManager::GetTrackUserId() {
    return DeviceUtility::GetDeviceId();
}
