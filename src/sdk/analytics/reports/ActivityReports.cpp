#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "tables/ActivityType.h"

using engine::NameOf;
using namespace ReportValues;

void AnalysisManager::ActivitySystem(ActivityType type) {
    TrackPolyEvent("T0ACT", {{"U", UserId()}, {"M", std::string(NameOf(type))}, {"G", "0"}, {"E", "0"}});
}

void AnalysisManager::TrackUplifting(int index, std::uint64_t credits) {
    Report("Qandor_Uplifting", {{"str0", std::to_string(index)}, {"integer0", std::to_string(credits)}});
}
