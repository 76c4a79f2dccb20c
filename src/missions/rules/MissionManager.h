#pragma once
#include "framework/SimpleSingleton.h"
#include "missions/rules/MissionGroup.h"
#include "progress/rules/RewardNode.h"
#include "tables/NewMissionData.h"

struct ActivityStateChangeEvent;
struct BookedRound;
struct BuySuccessEvent;
struct DailyBonusGetEvent;
struct Discount;
struct HourBonusGetRewardEvent;
struct UserDataLoadEvent;
struct VipLevelupEvent;
class CoreMachine;
enum class AdMoment;

struct MissionTargetRewardData { // one of the rewards of a target
    const NewMissionTargetData* targetData;
    bool expansive;
};

// The missions of the day and the week, and the scores that they bring. What players do counts in the save of
// what they have done, so that it counts once, whenever the game is killed; and what is collected is marked
// and paid in one save.
//
// An event loads the missions. It does so again whenever the player's data are loaded: then all groups,
// chains and missions are new objects, so hold them by engine::Ref.
class MissionManager : public SimpleSingleton<MissionManager> {
public:
    static constexpr const char* PayMissionParam = "Pay"; // ends missions that want videos

    MissionManager();

    std::string NewMissionBundleName = "new_mission1";
    void Init(); // from that bundle
    bool Inited() const { return _inited; }
    engine::Event<> Event_MissionsFresh; // a new day or another player: other missions are open

    // Counts for what has no event that tells of it.
    void WatchAd(AdMoment moment);
    void TournamentReward(int rank);

    bool TryCollectMissionReward(int missionId); // false if there is none that is done. Today's missions also
    std::uint64_t GetDailyMissionCostReturnReward() const; // bring back this share of the bets made for them
    void ClearDailyMissionCost();

    // What is open. A group of the type Active or Pass belongs to an event, so there may be none: null, or
    // -1.
    Mission* GetMissionById(int id) const; // null if it isn't
    std::vector<Mission*> GetMissionListByType(MissionFreshType type) const;
    bool IsMissionFinish(int id) const; // done and not yet collected
    bool IsMissionGroupOpen(MissionFreshType type) const;
    MissionGroup* GetGroupByType(MissionFreshType type) const;
    MissionGroup* GetGroupOfEvent(int eventId) const; // also when that is over
    int GetGroupIdByType(MissionFreshType type) const;
    std::int64_t GetTargetStampByType(MissionFreshType type) const; // its end, seconds since 1970; -1: none

    // Scores. Collected missions raise them; a new week, event or season begins at 0.
    std::uint64_t GetScore(MissionFreshType type) const;
    void AddMissionScore(MissionFreshType type, std::uint64_t addition);
    static int ScoreToDistance(int score, const MissionGroup& group); // on the way as it is drawn
    engine::Event<> Event_DailyScoreChanged, Event_WeeklyScoreChanged, Event_PassScoreChanged;

    // The rewards of targets that the score has reached.
    bool HasMissionTargetFinish(int targetId, bool expansive) const; // it was collected
    bool HasLimitedMissionTargetReached(int targetId) const;         // in time for its limited rewards
    void ReachLimitedMissionTarget(int targetId);
    // What it brings to this player now, with the price that the store would take for it.
    std::vector<RewardNode>
    GetRewardByTarget(const NewMissionTargetData& target, bool expansive, bool limited) const;
    // Of all these, with the limited ones that were reached.
    std::vector<RewardNode> GetRewards(const std::vector<MissionTargetRewardData>& targets) const;
    bool CanCollect(const MissionTargetRewardData& reward) const;
    // Pays those that are reached and not yet collected, and returns what it has paid.
    std::vector<RewardNode> CollectTargets(std::vector<MissionTargetRewardData> targets);

    int GetAvailableRewardCount(MissionFreshType type) const; // that wait to be collected
    void RenewAvailableRewardCount(MissionFreshType type);
    void RenewAllRewardCount();
    engine::Event<MissionFreshType> Event_AvailableRewardCountChanged;

    void ClearPassTarget();           // of all seasons, and their score
    void TestResetAllMissionTarget(); // for testers

private:
    void LoadConfig();
    void Clear();
    void BuildGroups();
    void FillMissionByUserData();
    void RestoreChains();
    void SyncMission(); // into the record
    void Fresh();
    void TryResetScore();
    void TryUnlockAllMisions();

    void TryCountMission(
        MissionType type,
        std::uint64_t count,
        const std::string& parameter = "",
        const PlayedMoment& moment = {});
    void OnBookRound(const BookedRound& round);
    void OnPayCollected(const CoreMachine& machine, std::uint64_t credits);
    void CountWin(std::uint64_t credits, const PlayedMoment& moment);
    void OnBuySuccess(const BuySuccessEvent& event);
    void OnDailyBonus(const DailyBonusGetEvent&);
    void OnHourBonus(const HourBonusGetRewardEvent& event);
    void OnDiscountUse(const Discount&);

    void OnUserDataLoad(const UserDataLoadEvent&);
    void OnVipLevelChange(const VipLevelupEvent&) { RenewAllRewardCount(); }
    void OnActivityStateChange(const ActivityStateChangeEvent& event);

    std::vector<Mission*> OpeningMissions() const;
    void SetScore(MissionFreshType type, std::uint64_t score);

    std::shared_ptr<const NewMissionGroupSheet> _groupSheet;
    std::shared_ptr<const NewMissionSheet> _missionSheet;
    std::shared_ptr<const NewMissionTargetSheet> _targetSheet;
    std::map<int, std::unique_ptr<Mission>> _allMissions;      // by id
    std::vector<std::unique_ptr<MissionGroup>> _missionGroups; // in the order of the sheet
    std::map<MissionFreshType, int> _rewardCountDict;
    bool _inited = false;
    int _tickerIndex = -1; // of the next day
};
