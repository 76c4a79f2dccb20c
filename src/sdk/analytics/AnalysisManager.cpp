/*
 * Builds reports from named columns and hands them to the analytics adapters. An event runs from
 * Report through ReportTable, which adds a snapshot of the player, the frame rate and the memory,
 * to TrackEvent, which prefixes its name; traces and milestones skip these steps. OnFrame counts
 * frames and seconds between reports, and _isAnalysising links the two sides: a report sets it,
 * the next frame clears it and restarts the count. Init has to come first, since ReportTable drops
 * everything until the events adapter is initialized.
 */
#include "sdk/analytics/AnalysisManager.h"

#include "assets/LiveUpdateManager.h"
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
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "social/rules/ClubManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"

#include <unistd.h>

#include <cmath>
#include <fstream>

using engine::Json;

COMPONENT_TYPE(AnalysisManager)

namespace {

// Each value keeps its own type, so numbers stay numbers. If a name occurs twice, the later value
// wins; an empty list gives an empty object, not null.
Json MakeTable(std::initializer_list<ReportColumn> columns) {
    Json data = Json::object();
    for (const ReportColumn& column : columns)
        std::visit([&](const auto& value) { data[column.name] = value; }, column.value);
    return data;
}

// The second number in statm counts resident pages: 51200 pages of 4096 bytes make 200. If the
// file can't be read, both stay 0 and so does the result.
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
    // The first stretch of play begins here; left at 0, the first EnterBackground would report the
    // whole time stamp as time played.
    _foregroundTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();

    engine::World::Current().input.onPause.Add(this, &AnalysisManager::OnPause);
    TovrelEventManager::instance().AddListener(this, &AnalysisManager::OnCreditsChange);
    spinFollowers.report.Add(this, &AnalysisManager::SendSpin);
    AdrenergicRTPCtrlMgr::Instance().AdrenergicRecord.Add(this, &AnalysisManager::AdrenergicRecord);
    RoutineUtil::onFault.Add(this, &AnalysisManager::DebugCoroutitneUtil);
    // Comes after the adapter's Init, or ReportTable would drop it.
    Report(
        "AdvertisingIdentifier",
        {{"str0", "ID: Null"},
         {"str1", "trackingEnabled: False"},
         {"str2", "ErrorCode: this device has no advertising identifier"}});
}

void AnalysisManager::OnFrame() {
    // The frame after a report only resets; neither its time nor the frame itself is counted, so
    // the ratio stays right.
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
    // Only the trace carries the time; the event has just the default columns.
    TrackPolyEvent("T02", {{"U", UserBasicData::Instance().UDID}, {"T", std::to_string(gameTime)}});
    Report("EnterBackground");
}

void AnalysisManager::OnCreditsChange(const CreditsChangeEvent& event) {
    if (event.ChangeValue == 0)
        return;
    // The amount is sent without its sign, which goes into the last argument: -500 becomes 500 and
    // false.
    const std::uint64_t change = std::abs(event.ChangeValue), balance = CreditsManager::Instance().Credits();
    ItemChange(
        /*itemId=*/0, std::string(engine::NameOf(event.Source)), change, balance, event.ChangeValue > 0);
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
    // Checked before the default columns are added, so a dropped report doesn't restart the frame
    // count.
    if (!SensorsAdapter::Instance().IsInit())
        return;
    AddDefaultValueToEvent(columns);
    TrackEvent(name, std::move(columns));
}

void AnalysisManager::ReportWithHourBonus(const std::string& name, Columns columns) {
    Json data = MakeTable(columns);
    const std::int64_t left = HourBonusManager::Instance().GetLeftTime();
    // 1 once less than a second is left: 0 gives 1 and 0, 90 gives 0 and 90. Both replace columns
    // of the same name from the caller.
    data["integer0"] = left < 1 ? 1 : 0;
    data["integer1"] = left;
    ReportTable(name, std::move(data));
}

void AnalysisManager::ReportMilestone(const std::string& name) {
    TrackPolyEvent("T_" + name);
    AppsFlyerAdapter::Instance().SendEvent("af_" + name);
}

void AnalysisManager::AddDefaultValueToEvent(Json& columns) {
    const UserBasicData& user = UserBasicData::Instance();
    const VIPSystem& vip = VIPSystem::Instance();
    const ClubManager& club = ClubManager::Instance();
    // The flag is still set from an earlier report in the same frame, which then shares its memory
    // figure and saves reading the file again.
    if (!_isAnalysising) // some games report all their spins in one frame
        _memory = GetUseMemory();
    columns["UDID"] = user.UDID.Get();
    // Has to follow the first assignment, which turns even a null into an object; get_ref throws
    // on anything else. An ordered_json object is a vector underneath, so reserving spares it from
    // growing step by step.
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
    columns["ClubPoints"] = club.GetCurrentValue();
    columns["Club"] = club.GetCurrentStage() == ClubStage::OutClub ? 0 : 1;
    // Only marks the count as used. OnFrame resets it later, so further reports in this frame
    // still get the same frame rate.
    _isAnalysising = true;
}

std::string AnalysisManager::GetCurrentMachineName() {
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    return machine ? machine->Name() : "None";
}

// Rounds the time to hundredths first: 30 frames in 0.504 s count as 0.5 s and give 60. Less than
// 0.005 s rounds to 0, where the result is 0 instead of a division by zero. The rounded time is
// stored back, so a call changes the running count.
int AnalysisManager::CalculateFPS() {
    _time = std::nearbyint(_time * 100) / 100;
    return _time > 0 ? static_cast<int>(static_cast<float>(_frames) / _time) : 0;
}

std::string AnalysisManager::GetTrackUserId() {
    return DeviceUtility::GetDeviceId();
}
