/*
 * Reports cards, their groups and changes of items. Collected cards and group rewards go out as
 * events whose columns the caller can extend, changes of items as a trace, and the rest of the
 * card system as reports with fixed columns.
 */
#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"

using engine::Json;
using std::to_string;
using namespace ReportValues;

void AnalysisManager::CollectCard(const std::string& cardids, const std::map<std::string, int>& otherInfos) {
    Json columns{{"Cards", cardids}};
    // Names become columns as they are, so one called "Cards" would replace the list above.
    for (const auto& [name, value] : otherInfos)
        columns[name] = value;
    TrackEvent("CollectCard", std::move(columns));
}

void AnalysisManager::CollectCardGroupReward(
    int group, const std::map<std::string, std::string>& otherGroup) {
    Json columns{{"Group", group}};
    // The same holds for "Group" here, and these values are texts.
    for (const auto& [name, value] : otherGroup)
        columns[name] = value;
    TrackEvent("CollectCardGroupReward", std::move(columns));
}

// The amount has no sign; the direction is told by "Add" or "Reduce" alone.
void AnalysisManager::ItemChange(
    int itemId, const std::string& eventDesc, std::uint64_t changeAmount, std::uint64_t balance, bool add) {
    // Outside a machine the name is "None", which the trace writes as "0".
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

void AnalysisManager::TrackCardSys(const std::string& key, const CardSysReport& report) {
    Report(
        key,
        {{"str0", report.str0},
         {"str1", report.str1},
         {"str2", report.str2},
         {"str3", report.str3},
         {"integer0", report.integer0},
         {"integer1", report.integer1},
         {"integer2", report.integer2}});
}
