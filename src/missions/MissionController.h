#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"
#include "tables/MissionFreshType.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

class Mission;
class MissionView;
struct LoadSceneFinishedEvent;
struct MissionTargetReachedEvent;
struct MissionTargetRewardData;
struct NewMissionTargetData;
struct PassFinishEvent;

// Opens the windows of the missions: for whoever wants one, and when the rules say that a reward waits.
class MissionController : public SimpleSingleton<MissionController> {
public:
    void Init();

    void PopMissionWindow(MissionFreshType type); // one at a time; it forces the open window shut
    void CloseMissionWindow();
    MissionView* GetMissionView() const; // null if it isn't open
    MissionFreshType selectedType{};     // of its contents, also of the next window's

    // Pays a mission, and returns false if there is none that is done. After it the next one has to wait for
    // a moment. The season's track waits with what it brings until somebody has its star fly there.
    bool MayCollect() const;
    bool CollectMission(const Mission& mission);
    bool TakeFirstScroll() { return std::exchange(_isFirstScroll, false); } // along the track, once in a run

    // Panels over all windows. What they show is paid when the player collects it.
    void ShowGainRewardWindow(const std::vector<MissionTargetRewardData>& targets);
    void ShowDailyMissionRewardWindow(Mission& mission, engine::Vec2 star); // from there to the season
    void ShowWeeklyRewardDetailWindow();
    void ShowPassGainFreeRewardWindow(const NewMissionTargetData& target); // for those without the pass
    void ShowPassFinalRewardWindow();

    // Into a machine, from wherever the player is. In that machine he only needs to see it.
    void GoToMachine(int machineId);

private:
    void OnTargetReached(const MissionTargetReachedEvent& event);
    void OnPassFinish(const PassFinishEvent&) { _steps.Start(ShowPassFinishWindow()); }
    engine::Step ShowPassFinishWindow(); // when the track shows it, too
    void OnPassLevelChange();
    void CheckBillBoard(const LoadSceneFinishedEvent& event); // which goes with the lobby
    void TellOfPurchase(const std::string& text);             // unless the track shows it

    engine::Ref<MissionView> _missionView;
    double _lastCollectTime = -10; // seconds of the game
    bool _isFirstScroll = true;
    engine::StepHost _steps;
};
