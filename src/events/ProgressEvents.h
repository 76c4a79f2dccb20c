#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct LevelConfigData;
struct NewMissionTargetData;
enum class RewardType;

// Levels.
struct LevelupEvent {
    int OldLevel, NewLevel;
};
struct UserLevelUpEvent {                       // follows it
    const LevelConfigData* CurrLevelConfigData; // of the new level, until the raise ends
};
struct UserLevelChangeEvent {}; // a new level, also by loading another player's data
struct VipLevelupEvent {
    int PreLevel, CurLevel;
};

// Free bonuses.
struct DailyBonusGetEvent {};
struct HourBonusCreditsChangeEvent {}; // the next rewards are other ones; raised by nobody
struct HourBonusGetRewardEvent {
    RewardType Type;
    std::uint64_t CreditsAddition;
};

// Missions.
struct MissionFinishEvent {
    std::vector<int> MissionIdList;
};
struct MissionCollectEvent { // its reward
    int MissionId;
};
struct MissionTargetReachedEvent { // a reward of the day's score waits
    const NewMissionTargetData* Target;
};
struct PassFinishEvent {};         // the season's score has reached the last target
struct PassMissionChangedEvent {}; // raised by nobody
