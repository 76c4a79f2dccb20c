#pragma once
#include "engine/core/Event.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "social/rules/ClubConfig.h"
#include "social/rules/ClubPointReward.h"

struct AfterFinishedSceneEvent;
struct BookedRound;
struct ClubStageChangeEvent;
struct EnterGameSceneEvent;
struct LevelupEvent;
struct PaySuccessEvent;
struct UserDataLoadEvent;

struct ClubDailyBonusUpdateData {
    bool IsOutClub = true, CanCheckIn = false, ShowCollectBtn = false;
    int CheckInDays = 0, NextTargetDays = 0;
    bool NextDayIsMax = false; // all levels are reached
    int RewardsNumber = 0;     // points that wait, or else those of the next level
};

struct ClubLobbyData {
    ClubStage CurrentStage = ClubStage::OutClub;
    std::string ClubDescription;
    std::uint64_t StageOneCountDown = 0, StageTwoCountDown = 0; // seconds
};

// The club: whoever fills a bar with points is a member for a day, with more experience, a shorter wait for
// the hourly bonus, and points for checking in. A second bar brings the second stage; points beyond it turn
// into credits when it ends.
//
// It is closed while the server's time isn't sure, also for a moment after each return to the game. Then
// nobody is a member, and spins bring nothing; what the player is given is kept until it opens.
//
// What a round brings is in the save that ends it, what a purchase brings in the save of the purchase.
class ClubManager : public SimpleSingleton<ClubManager> {
public:
    void Init();

    engine::Event<> OnClubPointsChange;
    engine::Event<int> OnAddSpinChange; // after each round, with the points that it has brought: mostly 0
    engine::Event<> OnRefershClub;      // the state was built anew, or couldn't be
    // A card has opened the club: its days, and 0. Or one of a member has become points: days, points, and
    // what follows once the player has seen it.
    engine::Event<int, int, Callback<>> OnExperienceCard;
    engine::Event<int> OnPurchasePoints; // that a purchase has brought

    static bool IsRightTime(); // whether the club is open
    ClubStage GetCurrentStage() const;
    float GetLevelUpRatio() const;
    float GetHourlyBonusRatio() const;
    const ClubConfig& Config() const { return ClubConfig::Instance(); }

    // Points
    void AddClubPoints(int points, const std::string& way);
    void AddExperienceCard(int days, const std::string& way);
    void TryOpneChangeCardToPoints(const Callback<>& close); // if cards have become points; else goes on
    int GetCurrentValue() const;
    int GetShowPointsVal(bool& isOverflow) const;           // those on the bar, or beyond both
    std::uint64_t GetStageCountDown(ClubStage stage) const; // seconds
    int GetProgressByWay(GetPointsWay way, int& maximum) const;
    // Whether rounds with this bet count, and the lowest that does.
    bool CanCumulative(std::uint64_t bet, std::uint64_t& minimum) const;

    // Credits for points that were left over
    std::uint64_t GetDepositCredits() const;
    void GetClubRewards(); // pays them

    // Checking in, once a day. Levels are those of the configuration.
    bool CanCheckInDaily() const;
    bool TryCheckIn();
    bool TryCollectDailyBonus(); // all levels that are reached; false if there is none
    bool TryCollectDailyBonus(int index);
    int GetCurrentCheckInDays() const;
    const std::vector<int>& GetCollectedIndexs() const;

    ClubDailyBonusUpdateData GetDailyBonusLobbyData() const;
    ClubLobbyData GetLobbyData() const;

    // In this visit to a machine, about bets that don't count and those that do.
    bool ShowedUnEnoughBetTip = false, ShowedEnoughBetTip = false;

private:
    bool IsOpen() const { return _clubPR.IsInited() && IsRightTime(); }
    void ReInitClub(bool success);
    void RefreshBetTips() { ShowedUnEnoughBetTip = ShowedEnoughBetTip = false; }
    void TryAddDepositPoints();
    std::vector<int> GetUncollectedIndexs() const; // of levels that are reached

    void OnServerTime(bool success);
    void OnUserDataLoad(const UserDataLoadEvent&);
    void OnAfterFinishedScene(const AfterFinishedSceneEvent& event);
    void OnEnterMachine(const EnterGameSceneEvent&) { RefreshBetTips(); }
    void OnStageChange(const ClubStageChangeEvent&);
    void OnBookRound(const BookedRound& round);
    void OnLevelUp(const LevelupEvent& event);
    void OnPurchase(const PaySuccessEvent& event);
    void OnPause(bool isAway);
    void OnQuit() { _clubPR.Data().TrySaveiImidately(); }

    ClubPointReward _clubPR;
    std::vector<int> _levelsOfRound; // reached in the running one
    bool _isLoading = true;          // the game, whose screen shows no windows
};
