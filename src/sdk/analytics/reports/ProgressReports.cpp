/*
 * Turns changes in a player's credits and level, and the bonuses collected, into analytics events.
 * Each method makes its own call and keeps nothing between calls; machine name, user id, spin
 * total and days since registration are read at the moment of reporting. Data leaves in two
 * shapes: named columns such as str0 and integer0 through Report or ReportTable, and short letter
 * keys or a bare event key through TrackPolyEvent. The order of the columns is part of the
 * meaning, since they carry no descriptive names.
 */
#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/SensorsAdapter.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "userdata/CreditsManager.h"

using engine::Json;
using engine::NameOf;
using std::to_string;
using namespace ReportValues;

// Sends T0G for gains and losses alike, but FN_Create only for gains. With pre 500 and cur 300 the
// event has C "-200", A "300" and O "1", and the method then stops. With pre 300 and cur 500 it
// has C "200" and O "0", and the table report follows.
void AnalysisManager::CreditsChange(
    CreditsChangeSource source, SubCreditsChangeSource subSource, std::uint64_t pre, std::uint64_t cur) {
    if (!SensorsAdapter::Instance().IsInit()) // simulations, which win millions of times
        return;
    const std::string machine = GetCurrentMachineName();
    TrackPolyEvent(
        "T0G",
        {{"U", UserId()},
         {"M", "0"},
         {"G", machine},
         {"E", std::string(NameOf(source))},
         {"I", "1"},
         {"C", to_string(static_cast<std::int64_t>(cur - pre))},
         {"A", to_string(cur)},
         {"O", OneOrZero(cur <= pre)}});
    if (cur <= pre)
        return;
    // Here cur is greater than pre, so the unsigned difference cannot wrap and needs no cast.
    Json columns{{"str0", machine}, {"str2", NameOf(source)}, {"integer0", cur - pre}};
    // The column is left out altogether when there is no finer source, rather than sent as "None".
    if (subSource != SubCreditsChangeSource::None)
        columns["str3"] = NameOf(subSource);
    ReportTable("FN_Create", std::move(columns));
}

void AnalysisManager::LevelUp(int currLevel, std::int64_t credits, std::int64_t longluck) {
    Report(
        "LevelUp",
        {{"integer0", currLevel},
         {"integer1", TotalSpins()},
         {"integer2", DaysSinceRegistration()},
         {"integer3", credits},
         {"integer4", longluck}});
}

void AnalysisManager::VIPLevelUp(int currLevel) {
    Report(
        "VIPLevelUp",
        {{"integer0", currLevel}, {"integer1", TotalSpins()}, {"integer2", DaysSinceRegistration()}});
}

void AnalysisManager::PlayerLevelup(int level) {
    TrackPolyEvent(
        "T0Q", {{"U", UserId()}, {"M", "0"}, {"G", GetCurrentMachineName()}, {"L", to_string(level)}});
}

void AnalysisManager::PlayerLevelUp1(const std::string& key) {
    TrackPolyEvent(key);
}

void AnalysisManager::PlayerEndProtectionLevel() {
    TrackPolyEvent("T0Q_E");
}

void AnalysisManager::ReachFirstPayLevel() {
    TrackPolyEvent("T0Q_P");
}

void AnalysisManager::GetDailyBonus(std::int64_t credit, int longLuck, int dayType, int loginDays) {
    Report(
        "GetDailyBonus",
        {{"integer0", credit}, {"integer1", longLuck}, {"integer2", dayType}, {"integer3", loginDays}});
}

void AnalysisManager::OpenDailyBonus() {
    Report("OpenDailyBonus");
}

void AnalysisManager::SpinDailyBonus() {
    Report("SpinDailyBonus");
}

void AnalysisManager::GetTimeBonus(std::uint64_t credit, int lucky) {
    Report("GetTimeBonus", {{"integer0", credit}, {"integer1", lucky}});
}

void AnalysisManager::Get5MinuteBonus(std::uint64_t credit, int lucky) {
    Report("Get5MinuteBonus", {{"integer0", credit}, {"integer1", lucky}});
}

void AnalysisManager::GetBackFlowReward(std::uint64_t credit, int lucky, int leftDay) {
    Report("GetReturnBonus", {{"integer0", credit}, {"integer1", lucky}, {"integer2", leftDay}});
}

void AnalysisManager::GetFacebookBonus(const std::string& id, std::uint64_t credit, int longluck) {
    Report("GetFacebookBonus", {{"str0", id}, {"integer0", credit}, {"integer1", longluck}});
}

void AnalysisManager::GetAppleBonus(const std::string& id, std::uint64_t credit, int longluck) {
    Report("GetAppleBonus", {{"str0", id}, {"integer0", credit}, {"integer1", longluck}});
}
