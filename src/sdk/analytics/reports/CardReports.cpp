#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"

using engine::Json;
using std::to_string;
using namespace ReportValues;

void AnalysisManager::CollectCard(const std::string& cardids, const std::map<std::string, int>& otherInfos) {
    Json columns{{"Cards", cardids}};
    for (const auto& [name, value] : otherInfos)
        columns[name] = value;
    TrackEvent("CollectCard", std::move(columns));
}

void AnalysisManager::CollectCardGroupReward(
    int group, const std::map<std::string, std::string>& otherGroup) {
    Json columns{{"Group", group}};
    for (const auto& [name, value] : otherGroup)
        columns[name] = value;
    TrackEvent("CollectCardGroupReward", std::move(columns));
}

void AnalysisManager::ItemChange(
    int itemId, const std::string& eventDesc, std::uint64_t changeAmount, std::uint64_t balance, bool add) {
    const std::string machine = GetCurrentMachineName();
    TrackPolyEvent(
        "T0H",
        {{"U", UserId()},
         {"M", "0"},
         {"G", machine == "None" ? "0" : machine},
         {"E", eventDesc},
         {"I", to_string(itemId)},
         {"C", to_string(changeAmount)},
         {"A", to_string(balance)},
         {"O", add ? "Add" : "Reduce"}});
}

void AnalysisManager::TrackCardSys(
    const std::string& key,
    const std::string& str0,
    const std::string& str1,
    const std::string& str2,
    const std::string& str3,
    int i0,
    int i1,
    int i2) {
    Report(
        key,
        {{"str0", str0},
         {"str1", str1},
         {"str2", str2},
         {"str3", str3},
         {"integer0", i0},
         {"integer1", i1},
         {"integer2", i2}});
}
