/*
 * Runs the tournament on server calls and two counters, which OnFrame advances while a panel is
 * there. The fetch counter asks for the round, and each answer sets it again; an answer near the
 * end of a round also sets the check counter, which leads to the question for prizes. A prize
 * found waits in _lastRewardInfor until Reward pays it, notes its id and confirms it to the
 * server. Wins come from the spins through bookRound, with or without a panel. All requests pass
 * through Call, so that an answer is matched to the account that asked.
 */
#include "social/rules/TournamentManagerNew.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/LuckyConfig.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/MachineEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"
#include "net/FeatureRequests.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/FacebookHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"
#include "utility/BuildUtility.h"

#include <cmath>

using engine::Json;
using TournamentHelperNew::BetToSection;

COMPONENT_TYPE(TournamentManagerNew)

namespace {

constexpr float kUpdateGetTournamentInforTime = 10, kGetTournamentInforAfterReport = 0.1f,
                kChangeBetCoolDownTime = 1, kCheckTime = 6; // seconds
constexpr int kRepeatedChecks = 4;

std::uint64_t CurrBet() {
    return UserDeviceLocalData::Instance().BetNumber;
}

// Prizes that were paid are remembered among the mails.
std::string SettledId(const std::string& id) {
    // The prefix keeps prizes apart from mails in the shared set; OnRewards may only forget
    // entries that carry it.
    return "Tournament/" + id;
}

double SecondsSince(DateTime time) { // negative if the clock was put back
    return std::chrono::duration<double>(NetworkTimeHelper::Instance().GetNowTime() - time).count();
}

} // namespace

void TournamentManagerNew::OnCreate() {
    // OnUserDataLoad compares with this to tell a change of account from a mere reload.
    _account = UserBasicData::Instance().UDID;
    spinFollowers.bookRound.Add(this, [this](const BookedRound& round) {
        if (round.win > 0)
            ReportScore(round.win, round.machine);
    });
    TovrelEventManager::instance().AddListener(this, &TournamentManagerNew::OnNumberChange);
    TovrelEventManager::instance().AddListener(this, &TournamentManagerNew::OnUserDataLoad);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "tournament", [this] { return std::string(engine::NameOf(GetTournamentState())); });
    status.Add(this, "tournamentRank", [this] {
        const TournamentUserInfor* self = GetSelfInfomation();
        return self ? self->Rank : 0;
    });
    status.Add(this, "tournamentPool", [this] { return _tournamentInfomation.Pool; });
}

void TournamentManagerNew::OnFrame() {
    if (!_isPlayingTournament)
        return;
    const auto seconds = static_cast<float>(engine::World::Current().clock.Delta());
    if (_fetchCounter.Counter(seconds))
        FetchTournamentUserInfo();
    if (!_checkCounter.Counter(seconds))
        return;
    // The first firing after a round only sets the flag and starts the series of checks; the later
    // ones ask. This leaves the server some seconds to settle the round.
    if (_shouldCheck)
        return CheckReward();
    _shouldCheck = true;
    _checkCounter.StartCounter(kCheckTime, kRepeatedChecks);
}

void TournamentManagerNew::StartTournament() {
    _isPlayingTournament = true;
    FetchTournamentUserInfo();
}

void TournamentManagerNew::StopTournament() {
    // Both counters stand still from here on, as OnFrame returns before it advances them. Calls
    // under way are not stopped, and wins are still reported.
    _isPlayingTournament = false;
}

// --- the round

const TournamentUserInfor* TournamentManagerNew::GetSelfInfomation() const {
    return _tournamentInfomation.SelfRankInfor ? &*_tournamentInfomation.SelfRankInfor : nullptr;
}

TournamentState TournamentManagerNew::GetTournamentState() const {
    // The state alone would go stale between two answers, so the time left has to agree. Before
    // the first answer LastPlayingTime is -1, which counts as ended.
    return _tournamentInfomation.State == 1 && LastPlayingTime() >= 0 ? TournamentState::State_Playing
                                                                      : TournamentState::State_End;
}

int TournamentManagerNew::LastPlayingTime() const {
    return _lastUpdateTime
        ? static_cast<int>(_tournamentInfomation.TimeRemain - SecondsSince(*_lastUpdateTime))
        : -1;
}

void TournamentManagerNew::FetchTournamentUserInfo() {
    Call(
        HandleType::Type_Fetch,
        TournamentServerFunction::GetInfor,
        {{"bet", CurrBet()}},
        [this](const Json& reply) { OnInformation(reply); });
}

void TournamentManagerNew::OnInformation(const Json& reply) {
    auto information = TournamentHelperNew::JSONToTInfor(reply);
    // An unreadable reply keeps the old information, and OnError sets the next fetch.
    if (!information)
        return OnError(HandleType::Type_Fetch, nullptr);
    _tournamentInfomation = std::move(*information);
    const float left = _tournamentInfomation.TimeRemain;
    // With 4 seconds left both counters are set to 5, one second past the end. Clearing the flag
    // makes the next firing of the check counter open a new series, where a flag left from the
    // previous round would make it ask at once.
    if (left <= kUpdateGetTournamentInforTime) {
        _checkCounter.StartCounter(left + 1, 1);
        _fetchCounter.StartCounter(left + 1, 1);
        _shouldCheck = false;
    } else {
        _fetchCounter.StartCounter(kUpdateGetTournamentInforTime, 1);
    }
    // Set before the event is raised, so that a listener that asks for LastPlayingTime gets the
    // time of this answer.
    _lastUpdateTime = NetworkTimeHelper::Instance().GetNowTime();
    TournamentInfoUpdateHandler.Raise(_tournamentInfomation);
}

void TournamentManagerNew::OnNumberChange(const NumberChangeEvent& event) {
    // From 3,000 to 40,000 the bet stays in section 2 and nothing is fetched; from there to 60,000
    // it enters section 3, whose round is another one.
    if (event.EventType == NumberChangeEventType::Type_BetAmount &&
        BetToSection(event.PreValue) != BetToSection(event.CurValue))
        _fetchCounter.StartCounter(kChangeBetCoolDownTime, 1);
}

void TournamentManagerNew::ReportScore(std::uint64_t winAmount, const std::string& machine) {
    if (GetTournamentState() != TournamentState::State_Playing)
        return;
    const std::string id = UserIDWithPrefix::GetFBIDNoPrefix();
    // Building the request already adds the win to the local score, so the win is kept even if the
    // call fails. The score sent is the sum of the round, and winScore is this win alone.
    Call(
        HandleType::Type_Report,
        TournamentServerFunction::Report,
        {{"bet", CurrBet()},
         {"score", UpdateLocalData(winAmount, machine).AllScore},
         {"Icon", FacebookHelper::GetPublicPictureURL(id)},
         {"VipPoint", std::to_string(VIPSystem::Instance().Points())},
         {"winScore", winAmount}},
        [this](const Json&) { _fetchCounter.StartCounter(kGetTournamentInforAfterReport, 1); });
}

const TournamentScoreInfor&
TournamentManagerNew::UpdateLocalData(std::uint64_t winAmount, const std::string& machine) {
    const int section = BetToSection(CurrBet());
    auto& scores = *UserDeviceLocalData::Instance().TournamentScoreInforDic;
    const auto [score, isNew] = scores.try_emplace(static_cast<TournamentMatchSection>(section));
    TournamentScoreInfor& record = score->second;
    // A record belongs to the current round until the time that was left at its writing has
    // passed. With 500 stored at 60 seconds left, a win of 300 makes 800 after 20 seconds, but
    // starts again at 300 after 70. Taking the absolute value lets a clock put far back start a
    // new sum too.
    const bool isNextRound =
        isNew || static_cast<float>(std::abs(SecondsSince(record.WriteTime))) > record.LastTime;
    record = {
        NetworkTimeHelper::Instance().GetNowTime(),
        static_cast<float>(LastPlayingTime()),
        isNextRound ? winAmount : record.AllScore + winAmount};
    if (isNextRound)
        AnalysisManager::Instance().TournamentWinToRank(machine, std::to_string(section), LastPlayingTime());
    // Refers into the stored scores, so it is good only while the entry exists; a change of
    // account clears them.
    return record;
}

// --- prizes

void TournamentManagerNew::CheckReward() {
    // One prize at a time: while one waits for Reward, another list would have no place for a
    // second.
    if (_lastRewardInfor || _check.IsRunning())
        return;
    _check = Call(
        HandleType::Type_Check,
        TournamentServerFunction::CheckReward,
        Json::object(),
        [this](const Json& reply) { OnRewards(reply); });
}

void TournamentManagerNew::OnRewards(const Json& reply) {
    const auto rewards = TournamentHelperNew::JSONToRewards(reply);
    if (!rewards)
        return OnError(HandleType::Type_Check, nullptr);
    std::set<std::string>& settled = *UserBasicData::Instance().SettledMails;
    // A paid prize that the server no longer lists needs no remembering. This relies on the list
    // having been read in full: if an unreadable reply passed for an empty one, all ids would go
    // and prizes could be paid twice.
    std::erase_if(settled, [&rewards](const std::string& id) {
        return id.starts_with(SettledId("")) &&
            std::ranges::none_of(*rewards, [&id](const auto& reward) { return SettledId(reward.Id) == id; });
    });
    // Of a settled A and the new B and C, A is confirmed again without pay, B becomes the pending
    // prize, and C is left for a later check.
    for (const RewardInfor& reward : *rewards) {
        if (settled.contains(SettledId(reward.Id)))
            Confirm(reward); // the server hasn't heard it
        else if (!_lastRewardInfor)
            _lastRewardInfor = reward;
    }
}

void TournamentManagerNew::Reward() {
    if (!_lastRewardInfor)
        return;
    // Emptied before anything is paid, so that a second call finds nothing.
    const RewardInfor reward = *std::exchange(_lastRewardInfor, std::nullopt);
    {
        // Id and coins belong in one save: the id alone would lose the prize, the coins alone
        // would let it be paid again. The block ends before Confirm, which asks whether the data
        // is written.
        const SaveOnce once;
        UserBasicData::Instance().SettledMails->insert(SettledId(reward.Id));
        CreditsManager::Instance().AddCredits(reward.Coins, CreditsChangeSource::TournamentBonus);
        const float factor = CoreConfig::Instance().LuckyConfig().RewardFactor;
        RTPCtrlManager::Instance().AddLucky(
            static_cast<std::int64_t>(MathUtility::ScaleCredits(reward.Coins, factor)), /*save=*/true);
    }
    Confirm(reward);
}

// The server agrees once for each prize, and so it counts once.
void TournamentManagerNew::Confirm(const RewardInfor& reward) {
    // The id stays settled, so OnRewards confirms the prize when the server lists it again.
    if (!UserBasicData::Instance().IsWritten())
        return; // the player would have nothing if the game were killed now
    // The rank is copied for the answer, because the reward is a local of the caller and gone by
    // then.
    Call(
        HandleType::Type_Reward,
        TournamentServerFunction::GetReward,
        {{"id", reward.Id}},
        [rank = reward.Rank](const Json&) {
            const SaveOnce once;
            MissionManager::Instance().TournamentReward(rank);
            TovrelEventManager::instance().Raise(TournamentGetRewardEvent{rank});
        });
}

// Neither prizes nor scores pass to another account.
void TournamentManagerNew::OnUserDataLoad(const UserDataLoadEvent&) {
    // Dropped on every load, even of the same account; the server still lists an unconfirmed
    // prize. The scores go only when the account differs.
    _lastRewardInfor.reset();
    const std::string account = UserBasicData::Instance().UDID;
    if (std::exchange(_account, account) != account)
        UserDeviceLocalData::Instance().TournamentScoreInforDic->clear();
}

// --- the server

// An answer to another account counts as none.
engine::StepHandle TournamentManagerNew::Call(
    HandleType type, TournamentServerFunction function, Json request, OnReply onReply) {
    request["version"] = BuildUtility::GetBundleVersion();
    const std::string account = UserBasicData::Instance().UDID;
    // The account is copied when the request leaves and compared when the answer comes. Without
    // this, a prize or ranking asked for by one player could reach the next.
    const Callback<const Json&> onAnswer = [=, this](const Json& reply) {
        if (account == UserBasicData::Instance().UDID.Get())
            onReply(reply);
        else
            OnError(type, nullptr);
    };
    const Callback<const Json*> onFailure = [=, this](const Json* reply) { OnError(type, reply); };
    return Start(TournamentNetworkHelper::NetCall(function, std::move(request), onAnswer, onFailure));
}

void TournamentManagerNew::OnError(HandleType type, const Json* reply) {
    const Json error = reply ? reply->value("error", Json()) : Json();
    TournamentNetworkErrHandler.Raise(type, error.is_number() ? std::to_string(error.get<int>()) : "");
    // Only a fetch is set again here, as its counter is otherwise restarted by a good answer and
    // the panel would get no more news.
    if (type == HandleType::Type_Fetch)
        _fetchCounter.StartCounter(kUpdateGetTournamentInforTime, 1);
}
