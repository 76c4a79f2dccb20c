/*
 * Joins the club to the rest of the game: events and windows come in here and go on to _clubPR,
 * which answers for the stage. While IsOpen() is false, points and card days go to deposits in the
 * player's record, and TryAddDepositPoints() pays them in once the club is open and the loading
 * scene is over. Rounds are booked as a whole: OnLevelUp() gathers the levels reached in a round,
 * and OnBookRound() hands them on before the spin itself. Several getters read the record directly
 * and answer with 0 while the club is closed.
 */
#include "social/rules/ClubManager.h"

#include "config/BetOptionConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TimerSystem.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "tables/IAPCatalogData.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/MathUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::int64_t kTolerance = 300; // seconds by which the device's clock may be wrong
constexpr const char* kLoadingScene = "StartLoading";

ClubUserData& Record() {
    return *UserBasicData::Instance().ClubData;
}

// By its amount: the lists of some machines begin higher up.
int BetIndexOf(std::uint64_t bet) {
    return MathUtility::GetLocateIndex(BetOptionConfig::Instance().GetMachineBetOptions(""), bet);
}

} // namespace

void ClubManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &ClubManager::OnUserDataLoad);
    events.AddListener(this, &ClubManager::OnAfterFinishedScene);
    events.AddListener(this, &ClubManager::OnEnterMachine);
    events.AddListener(this, &ClubManager::OnStageChange);
    events.AddListener(this, &ClubManager::OnLevelUp);
    events.AddListener(this, &ClubManager::OnPurchase);
    spinFollowers.bookRound.Add(this, &ClubManager::OnBookRound);
    NetworkTimeHelper::Instance().TryGetServerTimeEnd.Add(this, &ClubManager::OnServerTime);
    engine::World& world = engine::World::Current();
    world.input.onPause.Add(this, &ClubManager::OnPause);
    world.application.onQuit.Add(this, &ClubManager::OnQuit);
    world.status.Add(this, "clubStage", [this] { return std::string(engine::NameOf(GetCurrentStage())); });
    world.status.Add(this, "clubPoints", [this] { return GetCurrentValue(); });
    world.status.Add(this, "checkInDays", [this] { return GetCurrentCheckInDays(); });
    TimerSystem::Instance().AddTimerTask(
        [self = engine::Ref(this)](int) {
            if (self && self->IsOpen())
                self->_clubPR.EndStages();
        },
        1,
        0);
    // Sets up what it can at once; if the time isn't known yet, OnServerTime() comes back here
    // with it.
    ReInitClub(/*success=*/true);
}

bool ClubManager::IsRightTime() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    // The clock gives milliseconds, the stamps are seconds. A device that is 299 seconds off in
    // either direction passes, one that is 300 off doesn't. While the server is being asked, the
    // answer is no.
    const std::int64_t device = engine::World::Current().clock.Utc() / 1000;
    return time.IsServerTimeGetted() && !time.IsGettingServerTime() &&
        std::abs(time.GetNowTimeStampLong() - device) < kTolerance;
}

void ClubManager::ReInitClub(bool success) {
    if (success) {
        _clubPR.Reset();
        // Without the right time the state stays as Reset() leaves it. The rate below depends on
        // the stage, so it has to follow.
        if (IsRightTime())
            _clubPR.InitClubState();
        HourBonusManager::Instance().SetIntervalRate(GetHourlyBonusRatio());
        RefreshBetTips();
    }
    OnRefershClub.Raise();
}

// --- what members have

ClubStage ClubManager::GetCurrentStage() const {
    return IsOpen() ? _clubPR.CurrentStage() : ClubStage::OutClub;
}

float ClubManager::GetLevelUpRatio() const {
    return GetCurrentStage() == ClubStage::OutClub ? 1 : Config().LevelUpRatio();
}

float ClubManager::GetHourlyBonusRatio() const {
    return GetCurrentStage() == ClubStage::OutClub ? 1 : Config().HourlyRatio();
}

void ClubManager::OnStageChange(const ClubStageChangeEvent&) {
    HourBonusManager::Instance().SetIntervalRate(GetHourlyBonusRatio());
}

// --- points

void ClubManager::AddClubPoints(int points, const std::string& way) {
    if (IsOpen()) {
        _clubPR.AddPoints(points, way);
        return;
    }
    // Kept for later. The way is reported now, because the deposit is later added under a way of
    // its own and this one would be lost.
    Record().DepositClubPoints += points;
    _clubPR.Data().SaveSoon();
    AnalysisManager::Instance().GainClubPoints(points, way);
}

void ClubManager::AddExperienceCard(int days, const std::string& way) {
    if (!IsOpen()) {
        Record().DepositCardDays += days;
        _clubPR.Data().SaveSoon();
    } else if (!_clubPR.AddExperienceCard(days, way)) {
        OnExperienceCard.Raise(days, 0, {});
    }
}

void ClubManager::TryOpneChangeCardToPoints(const Callback<>& close) {
    // The callback takes exactly one route: to the listeners along with the card's numbers, or to
    // the call below if there is nothing to exchange. An empty one is allowed.
    const auto [days, points] = IsOpen() ? _clubPR.TakeCard() : std::pair(0, 0);
    if (days > 0 && points > 0)
        OnExperienceCard.Raise(days, points, close);
    else if (close)
        close();
}

// What opens the club comes first: the points would make a member, for whom a card is only worth points.
void ClubManager::TryAddDepositPoints() {
    if (_isLoading || !IsOpen())
        return;
    // Emptied before it is added, so that nothing is paid twice if this runs again on the way.
    if (const int days = std::exchange(Record().DepositCardDays, 0))
        AddExperienceCard(days, "Add Deposit Card");
    if (const int points = std::exchange(Record().DepositClubPoints, 0))
        AddClubPoints(points, "Add Deposit Points");
}

int ClubManager::GetCurrentValue() const {
    return IsOpen() ? Record().BarPoints : 0;
}

int ClubManager::GetShowPointsVal(bool& isOverflow) const {
    const int points = GetCurrentValue(), length = Config().ClubBarLength();
    isOverflow = points >= 2 * length;
    // With a bar of 1400, 1500 points show as 100, and 2800 as 0 with the overflow set. Never more
    // than two bars come off, so 4300 show as 1500, more than a bar.
    return points - length * std::min(points / length, 2);
}

std::uint64_t ClubManager::GetStageCountDown(ClubStage stage) const {
    if (!IsOpen() || stage == ClubStage::OutClub)
        return 0;
    return TimeUtility::CountdownOfDateFromNowOn(
        stage == ClubStage::ClubStageOne ? Record().StageOneStamp : Record().StageTwoStamp);
}

int ClubManager::GetProgressByWay(GetPointsWay way, int& maximum) const {
    switch (way) {
    case GetPointsWay::Spin:
        maximum = Config().SpinCount();
        return IsOpen() ? static_cast<int>(Record().SpinBetIds.size()) : 0;
    case GetPointsWay::LevelUp:
        maximum = Config().LevelSpan();
        // At level 23 with a span of 5 this is 3 of 5, and at 25 it is 0 again. The span must not
        // be 0.
        return IsOpen() ? UserLevelSystem::Instance().Level() % maximum : 0;
    case GetPointsWay::Store:
    case GetPointsWay::Pass:
        break;
    }
    return maximum = 0;
}

bool ClubManager::CanCumulative(std::uint64_t bet, std::uint64_t& minimum) const {
    const int lowest = Config().GetBetMinAndMax(UserLevelSystem::Instance().Level()).min;
    minimum = BetOptionConfig::Instance().GetMachineBetOptionByIndex("", lowest, /*isMaxIndex=*/false);
    return bet >= minimum;
}

// --- credits for points

std::uint64_t ClubManager::GetDepositCredits() const {
    return IsOpen() ? Record().DepositCredits : 0;
}

void ClubManager::GetClubRewards() {
    const std::uint64_t credits = GetDepositCredits();
    if (credits == 0)
        return;
    // Emptying the deposit and paying it out belong together, so one SaveOnce spans both and
    // AddCredits() is told not to save.
    const SaveOnce once;
    AnalysisManager::Instance().ClubCashBack(credits, GetCurrentValue());
    Record().DepositCredits = 0;
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::ClubPoints, /*save=*/false);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

// --- checking in

bool ClubManager::CanCheckInDaily() const {
    return GetCurrentStage() != ClubStage::OutClub && _clubPR.Data().CanCheckIn();
}

bool ClubManager::TryCheckIn() {
    if (!CanCheckInDaily())
        return false;
    _clubPR.Data().CheckIn();
    UserBasicData::Instance().CountGift(); // a day less to the next reward
    return true;
}

std::vector<int> ClubManager::GetUncollectedIndexs() const {
    std::vector<int> indexes;
    const std::vector<int> levels = Config().GetCheckInLevels();
    for (int index = 0; index < std::ssize(levels); ++index) {
        // With levels at 3, 7 and 14 days, 8 days checked in and index 0 collected, only index 1
        // is left. The record knows levels by their place, so a new level in the middle of the
        // table shifts what the saved indexes mean.
        if (levels[static_cast<std::size_t>(index)] <= Record().CheckInDays &&
            std::ranges::find(Record().CollectedIndexs, index) == Record().CollectedIndexs.end())
            indexes.push_back(index);
    }
    return indexes;
}

bool ClubManager::TryCollectDailyBonus() {
    if (!IsOpen())
        return false;
    int points = 0;
    // The list is made once before the loop, so marking levels as collected doesn't disturb it.
    for (const int index : GetUncollectedIndexs()) {
        points += Config().GetCheckInRewardsByIndex(index);
        _clubPR.Data().CollectLevel(index);
    }
    // Only after the levels are marked and their points summed: the reset clears the days and the
    // marks on which the list rests. It comes even if nothing was waiting.
    if (Config().IsMaxCheckInDays(Record().CheckInDays))
        _clubPR.Data().ResetCheckIn();
    if (points > 0) {
        UserBasicData::Instance().CountGift();
        AddClubPoints(points, "CollectAllFinishedDailyBonus");
    }
    return points > 0;
}

bool ClubManager::TryCollectDailyBonus(int index) {
    const std::vector<int> waiting = IsOpen() ? GetUncollectedIndexs() : std::vector<int>();
    if (std::ranges::find(waiting, index) == waiting.end())
        return false;
    _clubPR.Data().CollectLevel(index);
    UserBasicData::Instance().CountGift();
    AddClubPoints(
        Config().GetCheckInRewardsByIndex(index), "CollectOneStageDailyBonus.index:" + std::to_string(index));
    // Comparing sizes is enough, since an index gets in only once. The days aren't asked here, as
    // at 14 of 14 days other levels may still wait to be collected one by one.
    if (Record().CollectedIndexs.size() == Config().GetCheckInLevels().size())
        _clubPR.Data().ResetCheckIn();
    return true;
}

int ClubManager::GetCurrentCheckInDays() const {
    return Record().CheckInDays;
}

const std::vector<int>& ClubManager::GetCollectedIndexs() const {
    return Record().CollectedIndexs;
}

// --- what the windows show

ClubDailyBonusUpdateData ClubManager::GetDailyBonusLobbyData() const {
    const std::vector<int> waiting = GetUncollectedIndexs(), levels = Config().GetCheckInLevels();
    const int days = Record().CheckInDays;
    // The first level above the days: with 3, 7 and 14, 7 days give 14. At 14 days there is none,
    // the target stays 14 and NextDayIsMax is set.
    const auto next = std::ranges::upper_bound(levels, days);
    ClubDailyBonusUpdateData data{
        .IsOutClub = GetCurrentStage() == ClubStage::OutClub,
        .CanCheckIn = CanCheckInDaily(),
        .ShowCollectBtn = !waiting.empty(),
        .CheckInDays = days,
        .NextTargetDays = next != levels.end() ? *next : Config().GetTotalCheckInDays(),
        .NextDayIsMax = !levels.empty() && next == levels.end()};
    for (const int index : waiting)
        data.RewardsNumber += Config().GetCheckInRewardsByIndex(index);
    if (data.RewardsNumber == 0)
        data.RewardsNumber = Config().GetCheckInRewardsByDays(data.NextTargetDays);
    return data;
}

ClubLobbyData ClubManager::GetLobbyData() const {
    const ClubStage stage = GetCurrentStage();
    return {
        stage,
        Config().GetClubDes(stage),
        GetStageCountDown(ClubStage::ClubStageOne),
        GetStageCountDown(ClubStage::ClubStageTwo)};
}

// --- what happens elsewhere

void ClubManager::OnServerTime(bool success) {
    // First the state, then the deposits, which need the club to be open.
    ReInitClub(success);
    TryAddDepositPoints();
}

void ClubManager::OnUserDataLoad(const UserDataLoadEvent&) {
    // Levels from a round of the former data must not be booked on the new one.
    _levelsOfRound.clear();
    ReInitClub(/*success=*/true);
}

void ClubManager::OnAfterFinishedScene(const AfterFinishedSceneEvent& event) {
    _isLoading = event.SceneName == kLoadingScene;
    TryAddDepositPoints();
}

void ClubManager::OnBookRound(const BookedRound& round) {
    // Taken out even if the club is closed, or the next round would book them too.
    const std::vector<int> levels = std::exchange(_levelsOfRound, {});
    if (!IsOpen())
        return;
    for (const int level : levels)
        _clubPR.OnLevelUp(level);
    OnAddSpinChange.Raise(_clubPR.OnSpin(BetIndexOf(round.bet)));
    _clubPR.Data().StopSave(); // the round's own is about to come
}

// A round that is cut off is played again, and reaches its levels again.
void ClubManager::OnLevelUp(const LevelupEvent& event) {
    // With steps at 5 and 20, going from 19 to 20 changes the bets that count, going from 20 to 21
    // doesn't.
    if (Config().GetCurrentLevelSection(event.OldLevel) != Config().GetCurrentLevelSection(event.NewLevel))
        RefreshBetTips();
    if (UserBasicData::Instance().IsInRound)
        _levelsOfRound.push_back(event.NewLevel);
    else if (IsOpen())
        _clubPR.OnLevelUp(event.NewLevel);
}

void ClubManager::OnPurchase(const PaySuccessEvent& event) {
    const int points = Config().GetPointsByIPAId(event.IAP->ID);
    if (points <= 0)
        return;
    AddClubPoints(points, IsOpen() ? "Buy" : "Add Buy Deposits");
    OnPurchasePoints.Raise(points);
}

void ClubManager::OnPause(bool isAway) {
    // The frame that the timer waits for may not come while the game is away.
    if (isAway)
        _clubPR.Data().TrySaveiImidately();
}
