#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "framework/SimpleCounter.h"
#include "framework/Singleton.h"
#include "social/rules/TournamentHelperNew.h"
#include "userdata/TournamentLastRewardInfor.h"

#include <functional>

enum class TournamentServerFunction;
struct NumberChangeEvent;
struct TournamentScoreInfor;
struct UserDataLoadEvent;

ENUM(TournamentState, State_End, State_Playing)
ENUM(HandleType, Type_Fetch, Type_Check, Type_Report, Type_Reward) // what has failed

// The tournament in which the player takes part by spinning: rounds of some minutes, one for each section of
// bets, which the server ranks. While a panel shows it, it asks for news, and for a prize when a round has
// ended. Each prize has an id and is paid once, however often the server names it.
class TournamentManagerNew : public Singleton<TournamentManagerNew> {
    COMPONENT(TournamentManagerNew, Singleton<TournamentManagerNew>)
public:
    void OnCreate() override;
    void OnFrame() override;

    void StartTournament(); // a panel is there
    void StopTournament();

    void FetchTournamentUserInfo();
    void CheckReward();
    void ReportScore(std::uint64_t winAmount, const std::string& machine); // while a round is played
    void Reward(); // pays the prize that was found, once, and tells the server

    engine::Event<const TournamentInformation&> TournamentInfoUpdateHandler;
    engine::Event<HandleType, const std::string&> TournamentNetworkErrHandler; // with the server's error

    const TournamentInformation& Information() const { return _tournamentInfomation; }
    const TournamentUserInfor* GetSelfInfomation() const; // null before the server has answered
    TournamentState GetTournamentState() const;
    int LastPlayingTime() const; // seconds; -1 before the server has answered
    const RewardInfor* PendingReward() const { return _lastRewardInfor ? &*_lastRewardInfor : nullptr; }

private:
    using OnReply = std::function<void(const nlohmann::ordered_json& reply)>;
    engine::StepHandle
    Call(HandleType type, TournamentServerFunction function, nlohmann::ordered_json request, OnReply onReply);
    void OnError(HandleType type, const nlohmann::ordered_json* reply);
    void OnInformation(const nlohmann::ordered_json& reply);
    void OnRewards(const nlohmann::ordered_json& reply);
    void Confirm(const RewardInfor& reward);
    const TournamentScoreInfor& UpdateLocalData(std::uint64_t winAmount, const std::string& machine);
    void OnNumberChange(const NumberChangeEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&);

    std::string _account; // who plays
    TournamentInformation _tournamentInfomation;
    std::optional<DateTime> _lastUpdateTime; // of the information
    std::optional<RewardInfor> _lastRewardInfor;
    engine::StepHandle _check; // one at a time, so that an older list never follows a newer one
    SimpleCounter _fetchCounter, _checkCounter;
    bool _isPlayingTournament = false;
    bool _shouldCheck = false; // the round has ended
};
