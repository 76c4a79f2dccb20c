#pragma once
#include "missions/rules/Mission.h"
#include "tables/NewMissionGroupData.h"
#include "tables/NewMissionTargetData.h"

#include <map>

class MissionGroup;

// Missions that are done one after the other. The last one stays, also when it is collected.
class MissionChain : public engine::Object {
public:
    MissionChain(const MissionGroup& group, int subGroup, int inflationLevel)
        : _group(group), _subGroup(subGroup), _inflationLevel(inflationLevel) {}
    // Chains of several inflation levels share their SubGroup.
    static int MakeChainKey(int subGroup, int inflationLevel) { return subGroup + inflationLevel * 100'000; }

    void AppendMission(Mission& mission);
    void ResetToBegin();
    void Resume(); // where the player's record has it
    void SwitchToNextMission();
    engine::Event<> Event_MissionChanged; // another one is open

    const std::vector<Mission*>& GetMissionList() const { return _missionList; }
    Mission& GetCurrentMission() const { return *_missionList[_currentIndex]; }
    bool HasNextMission() const { return _currentIndex + 1 < std::ssize(_missionList); }
    const MissionGroup& Group() const { return _group; }
    int SubGroup() const { return _subGroup; }
    int Key() const { return MakeChainKey(_subGroup, _inflationLevel); }
    int InflationLevel() const { return _inflationLevel; }

private:
    void Open(int index);

    const MissionGroup& _group;
    const int _subGroup, _inflationLevel;
    std::vector<Mission*> _missionList; // in the order of the sheet
    int _currentIndex = 0;
};

// The missions of a day, a week, an event or a season, and the rewards along the way of their scores. The
// current missions of its active chains are open; no others count.
class MissionGroup : public engine::Object {
public:
    explicit MissionGroup(const NewMissionGroupData& data) : _data(data) {}

    void AddMission(Mission& mission);
    void AddMissionTarget(const NewMissionTargetData& target); // by score
    // Chooses the chains anew if their time is over, and else lets them go on. Chains of events and seasons
    // are never active.
    virtual void UpdateActiveMissionChain() {}

    int GetId() const { return _data.Group; }
    MissionFreshType FreshType() const { return _data.FreshType; }
    const std::string& FreshParam() const { return _data.FreshParam; } // the event that it belongs to
    const std::vector<MissionChain*>& GetActiveMissionChains() const { return _activeMissionChainList; }
    const std::vector<const NewMissionTargetData*>& MissionTargets() const { return _missionTargets; }
    int TotalScore() const { return _missionTargets.empty() ? 0 : _missionTargets.back()->Score; }
    int ProgressLength() const; // of the way as it is drawn

protected:
    MissionChain* FindChain(int key) const; // null if the sheet has none
    void Begin(MissionChain& chain);
    void Resume(MissionChain& chain);
    int ChainLevel() const; // the player's inflation level, as far as there are missions

    std::vector<std::unique_ptr<MissionChain>> _allMissionChains; // in the order of the sheet
    std::vector<MissionChain*> _activeMissionChainList;

private:
    const NewMissionGroupData& _data;
    std::vector<const NewMissionTargetData*> _missionTargets;
    int _maxInflationLevel = 1;
};

namespace MissionFactory {

std::unique_ptr<MissionGroup> CreateMissionGroup(const NewMissionGroupData& data); // which must outlive it

} // namespace MissionFactory
