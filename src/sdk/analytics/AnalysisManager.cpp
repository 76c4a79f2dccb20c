#include "sdk/analytics/AnalysisManager.h"

#include "assets/LiveUpdateManager.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "framework/PlatformManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/rules/VIPSystem.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"

#include <unistd.h>

#include <cmath>
#include <fstream>

using engine::Json;

COMPONENT_TYPE(AnalysisManager)

void AnalysisManager::Init() {
    SensorsAdapter& events = SensorsAdapter::Instance();
    events.Init(
        PlatformManager::GetChannelString() + "_Release",
        "Qandor",
        /*isDebug=*/false,
        BuildUtility::GetBundleVersion());
    events.SetUserId(GetTrackUserId());
    PolyAnalysisAdapter::Instance().Init();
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

void AnalysisManager::EnterLobby() {
    Json columns;
    AddDefaultValueToEvent(columns);
    AddHourBonusData(columns);
    TrackEvent("EnterLobby", std::move(columns));
}

void AnalysisManager::TrackEvent(const std::string& name, Json columns) {
    SensorsAdapter::Instance().TrackEvent("Qandor_" + name, std::move(columns));
}

void AnalysisManager::TrackEvent(const std::string& name) {
    SensorsAdapter::Instance().TrackEvent("Qandor_" + name);
}

void AnalysisManager::AddDefaultValueToEvent(Json& columns) {
    const UserBasicData& user = UserBasicData::Instance();
    const VIPSystem& vip = VIPSystem::Instance();
    columns["UDID"] = user.UDID.Get();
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
    columns["memory"] = GetUseMemory();
    columns["spincount"] = std::to_string(UserMachineData::Instance().TotalSpinCount);
    columns["ClubPoints"] = 0;
    columns["Club"] = 0;
    _isAnalysising = true;
}

void AnalysisManager::AddHourBonusData(Json& columns) {
    const std::int64_t left = HourBonusManager::Instance().GetLeftTime();
    columns["integer0"] = left < 1 ? 1 : 0;
    columns["integer1"] = left;
}

int AnalysisManager::CalculateFPS() {
    _time = std::nearbyint(_time * 100) / 100;
    return _time > 0 ? static_cast<int>(static_cast<float>(_frames) / _time) : 0;
}

int AnalysisManager::GetUseMemory() {
    std::int64_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return static_cast<int>(residentPages * sysconf(_SC_PAGESIZE) >> 20);
}

std::string AnalysisManager::GetTrackUserId() {
    return DeviceUtility::GetDeviceId();
}
