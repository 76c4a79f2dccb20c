/*
 * Sorts missions into chains and chooses which chains are active in a day or a week. AddMission
 * must have filled a group before UpdateActiveMissionChain is called; that compares the saved
 * start time with now and either resumes the chains of the record or begins others. Both ways end
 * in MissionChain::Open, which writes the place in the chain to the player's record and tells the
 * listeners. The active list holds plain pointers to chains that the group owns.
 */
#include "missions/rules/MissionGroup.h"

#include "config/NumericalInflationController.h"
#include "framework/NetworkTimeHelper.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "userdata/UserBasicData.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// A negative number would become a huge time when made unsigned, so it counts as 0.
std::uint64_t TimeStamp(int saved) {
    return static_cast<std::uint64_t>(std::max(saved, 0));
}

// Each weekday has a chain.
class DailyMissionGroup : public MissionGroup {
public:
    using MissionGroup::MissionGroup;

    // The day's chain goes on at the inflation level with which it was begun, because the saved
    // key contains it. If the table no longer has that chain, a new one is begun even on the same
    // day.
    void UpdateActiveMissionChain() override {
        UserBasicData& records = UserBasicData::Instance();
        MissionChain* last = FindChain(records.LastDailyMissionChain);
        _activeMissionChainList.clear();
        if (last && TimeUtility::IsSameDay(TimeStamp(records.LastDailyMissionStartTime), Now())) {
            Resume(*last);
            return;
        }
        // Done before the chain is looked for, so the bets of the old one are forgotten even if
        // today has none.
        MissionManager::Instance().ClearDailyMissionCost();
        const std::chrono::weekday today(DayOf(NetworkTimeHelper::Instance().GetNowTime()));
        const auto weekday = static_cast<int>(today.iso_encoding()); // Monday is 1
        // On a Wednesday at level 2 the key is 3 + 2 * 100,000 = 200,003.
        MissionChain* chain = FindChain(MissionChain::MakeChainKey(weekday, ChainLevel()));
        // The record stays as it was, so the next call tries again.
        if (!chain)
            return;
        Begin(*chain);
        records.LastDailyMissionStartTime = static_cast<int>(Now());
        records.LastDailyMissionChain = chain->Key();
    }
};

// Five chains a week, and none of those that the last week had.
class WeeklyMissionGroup : public MissionGroup {
public:
    using MissionGroup::MissionGroup;

    void UpdateActiveMissionChain() override {
        constexpr int kChains = 5;
        UserBasicData& records = UserBasicData::Instance();
        std::vector<int>& last = *records.LastWeeklyMissionChains;
        _activeMissionChainList.clear();
        if (TimeUtility::IsSameWeek(TimeStamp(records.LastWeeklyMissionStartTime), Now())) {
            // A key that the table no longer has is skipped, and no other chain takes its place
            // this week.
            for (const int key : last) {
                if (MissionChain* chain = FindChain(key))
                    Resume(*chain);
            }
            return;
        }
        std::vector<MissionChain*> candidates;
        for (const auto& chain : _allMissionChains) {
            if (chain->InflationLevel() == ChainLevel() && !ListUtility::Contains(last, chain->Key()))
                candidates.push_back(chain.get());
        }
        // Cleared only now, as the candidates were just compared with it.
        last.clear();
        for (MissionChain* chain : RandomUtility::RollListWithoutGenerator(candidates, kChains)) {
            Begin(*chain);
            last.push_back(chain->Key());
        }
        records.LastWeeklyMissionStartTime = static_cast<int>(Now());
    }
};

} // namespace

// --- a chain

void MissionChain::AppendMission(Mission& mission) {
    // The order of the calls is the order of play. The mission isn't owned here and must outlive
    // the chain's use of it.
    _missionList.push_back(&mission);
    mission.Missionchain = this;
}

// The first stays locked until its conditions were asked.
void MissionChain::ResetToBegin() {
    // Later missions are reset too, so that nothing remains of an earlier run.
    for (Mission* mission : _missionList)
        mission->FreshMissionData();
    Open(0);
}

// Needs at least one mission, or the upper bound of the clamp would be -1. AddMission keeps to
// this by making a chain together with its first mission.
void MissionChain::Resume() {
    const std::map<int, int>& progress = UserBasicData::Instance().MissionChainProgressDict;
    const auto saved = progress.find(_subGroup);
    const int last = static_cast<int>(_missionList.size()) - 1;
    int index = saved == progress.end() ? 0 : std::clamp(saved->second, 0, last);
    // Goes past what was collected, for instance when the table has gained missions after the one
    // that used to be last. The last is not passed.
    while (index < last && _missionList[index]->GetState() == MissionState::Collected)
        ++index;
    for (int i = 0; i < index; ++i) { // the record has only the open one
        _missionList[i]->SetProgress(_missionList[i]->GetTargetValue());
        _missionList[i]->SetState(MissionState::Collected);
    }
    // After such a step the mission may still be locked.
    if (_missionList[index]->GetState() == MissionState::Lock)
        _missionList[index]->SetState(MissionState::Doing);
    Open(index);
}

void MissionChain::SwitchToNextMission() {
    if (!HasNextMission())
        return;
    // The next mission is opened here without asking its unlock conditions.
    Mission& next = *_missionList[_currentIndex + 1];
    next.FreshMissionData();
    if (next.GetState() == MissionState::Lock)
        next.SetState(MissionState::Doing);
    Open(_currentIndex + 1);
}

void MissionChain::Open(int index) {
    _currentIndex = index;
    (*UserBasicData::Instance().MissionChainProgressDict)[_subGroup] = index;
    // Raised last, so that listeners already find the new mission and the new record.
    Event_MissionChanged.Raise();
}

// --- a group

void MissionGroup::AddMission(Mission& mission) {
    const auto& [level, subGroup] =
        std::tie(mission.GetMissionData().InflatLevel, mission.GetMissionData().SubGroup);
    // The chain is made when its first mission arrives. Level and SubGroup together tell chains
    // apart.
    MissionChain* chain = FindChain(MissionChain::MakeChainKey(subGroup, level));
    if (!chain)
        chain = _allMissionChains.emplace_back(std::make_unique<MissionChain>(*this, subGroup, level)).get();
    chain->AppendMission(mission);
    _maxInflationLevel = std::max(_maxInflationLevel, level);
}

void MissionGroup::AddMissionTarget(const NewMissionTargetData& target) {
    // Keeps the list sorted by score, and equal scores in the order of the calls. TotalScore
    // relies on the highest being last.
    const auto above = std::ranges::upper_bound(
        _missionTargets, target.Score, {}, [](const NewMissionTargetData* other) { return other->Score; });
    _missionTargets.insert(above, &target);
}

int MissionGroup::ProgressLength() const {
    int length = 0;
    for (const NewMissionTargetData* target : _missionTargets)
        length = std::max(length, target->Distance);
    return length;
}

MissionChain* MissionGroup::FindChain(int key) const {
    const auto chain =
        std::ranges::find(_allMissionChains, key, [](const auto& chain) { return chain->Key(); });
    return chain == _allMissionChains.end() ? nullptr : chain->get();
}

void MissionGroup::Begin(MissionChain& chain) {
    // Listed before it is opened, so a listener to the change finds the chain among the active
    // ones.
    _activeMissionChainList.push_back(&chain);
    chain.ResetToBegin();
}

void MissionGroup::Resume(MissionChain& chain) {
    _activeMissionChainList.push_back(&chain);
    chain.Resume();
}

// If the player is at level 7 and the missions go up to 4, this is 4. It is right only after all
// missions were added.
int MissionGroup::ChainLevel() const {
    const int level =
        NumericalInflationController::Instance().GetInflationLevel(UserLevelSystem::Instance().Level());
    return std::min(level, _maxInflationLevel);
}

std::unique_ptr<MissionGroup> MissionFactory::CreateMissionGroup(const NewMissionGroupData& data) {
    switch (data.FreshType) {
    case MissionFreshType::Daily:
        return std::make_unique<DailyMissionGroup>(data);
    case MissionFreshType::Weekly:
        return std::make_unique<WeeklyMissionGroup>(data);
    case MissionFreshType::Active:
    case MissionFreshType::Pass:
        break;
    }
    return std::make_unique<MissionGroup>(data);
}
