#pragma once
#include "social/rules/ClubDataManager.h"

#include <utility>

// The stages of the club, and what brings points. The stage follows from the points alone; when its time is
// over they are taken off, and so it changes. None of this works before the state was built from the record,
// which has to wait for the server's time.
class ClubPointReward : public engine::Object {
public:
    void Reset() { _inited = false; }
    void InitClubState(); // from the record. What has ended meanwhile ends now
    bool IsInited() const { return _inited; }
    void EndStages(); // whose time is over

    ClubStage CurrentStage() const { return _currentStage; }
    ClubDataManager& Data() { return _dataManager; }
    const ClubDataManager& Data() const { return _dataManager; }

    int OnSpin(int betId); // the points that it has brought, mostly 0
    void OnLevelUp(int level);
    void AddPoints(int points, const std::string& way);
    // False if it has opened the club. Members get points for it, which the next TakeCard tells.
    bool AddExperienceCard(int days, const std::string& way);
    std::pair<int, int> TakeCard() { return std::exchange(_cardCache, {}); } // days, points

private:
    void TryChangeState(bool setStamp = true);
    void OnOutClub();
    void OnInClubStageOne();
    void MoveStage(ClubStage entered);

    ClubDataManager _dataManager;
    ClubStage _currentStage{};
    bool _inited = false;
    std::pair<int, int> _cardCache; // not yet shown
};
