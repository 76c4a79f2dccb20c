/*
 * Builds a small set of mission tables in memory and packs them into the file where the game looks
 * for a downloaded event. A test adds missions and targets, changes the public rows as it likes
 * and then calls Write; later changes reach the game only through another Write and a new start of
 * the missions.
 */
#pragma once
#include "assets/ActivityAssetManager.h"
#include "engine/core/Files.h"
#include "missions/rules/MissionManager.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"
#include "tests/TestContent.h"
#include "userdata/UserBasicData.h"

// Missions that a test writes, as a download of the player.
struct MissionBundle {
    MissionBundle() {
        groups.resize(2);
        groups[0].Group = 1;
        groups[1].Group = 2;
        groups[1].FreshType = MissionFreshType::Weekly;
        stage.Stage = stage.PlayerLevel = 1;
        stage.PriceRatio = stage.BoxRatio = 1;
    }

    // Daily missions have the group 1 and the number of their weekday, weekly ones the group 2.
    NewMissionData& Add(int id, MissionType type, std::int64_t target, int group, int subGroup) {
        // The reference points into the vector, so it is good only until the next Add, which may
        // move the rows. Fill in the optional fields before that.
        NewMissionData& mission = missions.emplace_back();
        mission.Id = id;
        mission.MissionType = type;
        mission.MissionTarget = target;
        mission.Group = group;
        mission.SubGroup = subGroup;
        mission.InflatLevel = 1;
        return mission;
    }
    // Two that nobody ever ends: so the player's record has the rounds and their wins, in the same saves.
    void AddCounters() {
        constexpr std::int64_t kNever = 1'000'000'000'000;
        Add(kRounds, MissionType::Spin, kNever, 2, 11);
        Add(kWins, MissionType::WinAmount, kNever, 2, 12);
    }
    // These ids are taken once AddCounters has been called; a test that uses it must number its
    // own missions differently.
    static constexpr int kRounds = 1, kWins = 2;
    // A mission without a record counts as 0, the same as one that has not moved yet.
    static std::int64_t Counted(int mission) {
        for (const std::uint64_t value : *UserBasicData::Instance().MissionDatas) {
            if (Mission::GetMissionId(value) == mission)
                return static_cast<std::int64_t>(Mission::GetMissionProgress(value));
        }
        return 0;
    }
    // The table names inside the bundle and the file name are fixed, so a second call replaces the
    // first bundle.
    void Write(const std::filesystem::path& dataFolder) const {
        const std::string folder = "Excels/NewMission/NewMissionSetting_";
        const std::string bundle = engine::Bundle::Pack(
            {{folder + "NewMission.tsv", TableOf(missions)},
             {folder + "NewMissionGroup.tsv", TableOf(groups)},
             {folder + "NewMissionTarget.tsv", TableOf(targets)},
             {folder + "PassStage.tsv", TableOf<PassStageData>({stage})},
             {folder + "PassExtraTarget.tsv", TableOf(chest)}});
        std::filesystem::create_directories(dataFolder / "ActivityAsset");
        engine::ReplaceFile(dataFolder / "ActivityAsset" / "new_mission1", bundle);
    }

    std::vector<NewMissionData> missions;
    std::vector<NewMissionGroupData> groups;
    std::vector<NewMissionTargetData> targets;
    PassStageData stage;
    // The inner braces make one row of default values, not an empty table.
    std::vector<PassExtraTargetData> chest{{}};
};
