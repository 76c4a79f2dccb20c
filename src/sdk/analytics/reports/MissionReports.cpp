/*
 * Reports progress and rewards of missions and levels of the pass, one report per call and with
 * nothing stored here.
 */
#include "sdk/analytics/AnalysisManager.h"
#include "tables/MissionFreshType.h"

using engine::NameOf;

// The type is sent by its name in the enum, so renaming a value there changes what the reports
// say.
void AnalysisManager::CollectMission(
    int id, MissionFreshType type, std::uint64_t score, std::uint64_t totalScore) {
    Report(
        "MissionCollect",
        {{"MissionId", id}, {"MissionType", NameOf(type)}, {"Score", score}, {"TotalScore", totalScore}});
}

void AnalysisManager::GetMissionReward(int id, int rewardId, std::int64_t credits) {
    Report("MissionGetReward", {{"MissionId", id}, {"RewardId", rewardId}, {"RewardCredits", credits}});
}

void AnalysisManager::GetNewMissionTargetReward(int targetId, int expensiveType) {
    Report("MissionTargetReward", {{"TargetId", targetId}, {"ExpensiveType", expensiveType}});
}

void AnalysisManager::ReportPassLevel(int passLevel) {
    Report("PassLevel", {{"PassLevel", passLevel}});
}
