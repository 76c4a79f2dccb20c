/*
 * Runs the player's missions: loads them from a bundle, counts what happens in the game, pays for
 * what is finished and renews the choice at midnight. Game events end in TryCountMission, which
 * turns a full mission to Finish; TryCollectMissionReward pays for it, opens the next of its chain
 * and adds to the scores, and these make the rewards of targets collectable. Missions refer to
 * rows of the sheets and chains point to missions, so they are cleared and built together. The
 * objects hold the current state, and SyncMission copies it into the player's record.
 */
#include "missions/rules/MissionManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "config/VIPConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/AccountEvents.h"
#include "events/ActivityEvents.h"
#include "events/AdEvents.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TickPool.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionFactory.h"
#include "missions/rules/PassManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/DiscountManager.h"
#include "tables/IAPCatalogData.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/Decimal.h"
#include "utility/MathUtility.h"
#include "utility/TimeUtility.h"

#include <cmath>

using engine::NameOf;

namespace {

using enum MissionFreshType;
constexpr MissionFreshType kFreshTypes[] = {Daily, Weekly, Active, Pass};

UserBasicData& Records() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// Every type but Pass leads to the mission event, so the callers deal with Daily and Weekly before
// they ask. Null if the event isn't open.
const ActivityBase* FindEvent(MissionFreshType type) {
    return ActivityManager::Instance().GetOpenedActivity(
        type == Pass ? ActivityType::Pass : ActivityType::Mission);
}

// This is the record's own set: what a caller inserts or clears is changed there.
std::set<int>& CollectedTargets(bool expansive) {
    return expansive ? *Records().ExpansiveMissionTargets : *Records().MissionTargets;
}

// Makes the targets of this group collectable anew. The ids of other groups stay in the sets.
void ForgetTargets(const MissionGroup& group) {
    for (const NewMissionTargetData* target : group.MissionTargets()) {
        for (std::set<int>* ids :
             {&*Records().MissionTargets,
              &*Records().ExpansiveMissionTargets,
              &*Records().LimitedMissionTargets,
              &*Records().LimitedExpansiveTargets})
            ids->erase(target->ID);
    }
}

std::uint64_t NextDay() { // its midnight
    return TimeUtility::ConvertDateToTimeStamp(
        DayOf(NetworkTimeHelper::Instance().GetNowTime()) + std::chrono::days(1));
}

// May be null. The callers then take a ratio of 1 for prices and of 0 for the bets given back.
const PassStageData* Stage() {
    const PassManager& pass = PassManager::Instance();
    return pass.GetPassStageData(pass.CurrentPassStage());
}

// A price of 5 with a ratio of 0.5 is 2.5, which rounds to 2 and is shown as 2.99.
std::string GetShowedPrice(float price) {
    const PassStageData* stage = Stage();
    return std::to_string(std::lrint(price * (stage ? stage->PriceRatio : 1))) + ".99"; // halves to even
}

} // namespace

MissionManager::MissionManager() {
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "missions", [this] { // 110:Doing:12/30
        std::vector<std::string> missions;
        for (const Mission* mission : OpeningMissions())
            missions.push_back(
                std::to_string(mission->GetId()) + ":" + std::string(NameOf(mission->GetState())) + ":" +
                mission->GetProgressStr());
        return missions;
    });
    status.Add(this, "dailyScore", [this] { return GetScore(Daily); });
    status.Add(this, "weeklyScore", [this] { return GetScore(Weekly); });
}

// The listeners are added before loading and stay if it fails. TryCountMission and OnUserDataLoad
// then do nothing, because _inited is false.
void MissionManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MissionManager::OnUserDataLoad);
    events.AddListener(this, &MissionManager::OnVipLevelChange);
    events.AddListener(this, &MissionManager::OnActivityStateChange);
    events.AddListener(this, &MissionManager::OnBuySuccess);
    events.AddListener(this, &MissionManager::OnDailyBonus);
    events.AddListener(this, &MissionManager::OnHourBonus);
    DiscountManager::Instance().UseDiscountSuccess.Add(this, &MissionManager::OnDiscountUse);
    spinFollowers.bookRound.Add(this, &MissionManager::OnBookRound);
    spinFollowers.payCollected.Add(this, &MissionManager::OnPayCollected);
    try {
        // The sheets come first, since the missions are built from their rows.
        LoadConfig();
        FillMissionByUserData();
    } catch (const std::exception& error) {
        engine::LogWarning(NewMissionBundleName, ": there are no missions: ", error.what());
        // The failure may have come halfway through the building, so what was built is dropped
        // too.
        Clear();
    }
}

// --- counting

void MissionManager::WatchAd(AdMoment moment) {
    // This relies on the order of the enum: moments after InterstitialType don't count.
    if (moment <= AdMoment::InterstitialType) // the player has asked for it
        TryCountMission(MissionType::WatchAds, 1);
}

void MissionManager::TournamentReward(int rank) {
    TryCountMission(MissionType::TournamentRank, 1, std::to_string(rank));
}

// The one way by which progress is added. It works on the open missions that are Doing, of the
// given type, and whose conditions accept the moment. A mission that gets full changes to Finish
// at once and takes no more, so what comes later is lost to it until the reward is collected and
// the next one opens.
void MissionManager::TryCountMission(
    MissionType type, std::uint64_t count, const std::string& parameter, const PlayedMoment& moment) {
    // Without this the SyncMission below would replace the saved missions with an empty list.
    if (!_inited)
        return; // the record keeps what it has
    std::vector<int> finished;
    for (Mission* mission : OpeningMissions()) {
        if (mission->GetMissionData().MissionType != type || mission->GetState() != MissionState::Doing ||
            !mission->ShouldCountMission(moment))
            continue;
        mission->AddProgress(count, parameter);
        if (!mission->ShouldMissionFinish())
            continue;
        mission->SetState(MissionState::Finish);
        finished.push_back(mission->GetId());
    }
    // The record is brought up to date before the event, so listeners see the finished missions
    // there. The event comes once with all ids, after the loop, and not in the midst of it.
    SyncMission();
    if (!finished.empty())
        TovrelEventManager::instance().Raise(MissionFinishEvent{finished});
}

// First the spin, then its win: the spin that comes too late begins the next try of LimitedSpin.
void MissionManager::OnBookRound(const BookedRound& round) {
    // One moment serves for the whole round, so each condition sees the same machine, bet and kind
    // of win.
    const PlayedMoment moment{round.machine, round.bet, round.type};
    const MissionGroup* daily = GetGroupByType(Daily);
    // Bets are summed only while the day's mission is being done, and a share of them is paid back
    // with its reward. This comes before the counting, so the bet of the round that finishes the
    // mission is included. Looking at the front is enough, since a day has one chain.
    if (daily && !daily->GetActiveMissionChains().empty() &&
        daily->GetActiveMissionChains().front()->GetCurrentMission().GetState() == MissionState::Doing)
        *Records().DailyMissionCost += round.bet;
    TryCountMission(MissionType::Spin, 1, round.machine, moment);
    TryCountMission(MissionType::SpinInDifferentMachine, 1, round.machine, moment);
    TryCountMission(MissionType::CostBet, round.bet, round.machine, moment);
    TryCountMission(MissionType::LimitedSpin, 1, LimitedSpinMission::SpinParam, moment);

    const std::string winType(NameOf(round.type));
    // Told for each round, also one without a special win, while WinCount below hears just of real
    // ones.
    TryCountMission(MissionType::SpecialWin, 1, winType, moment);
    if (round.type != WinType::None)
        TryCountMission(MissionType::WinCount, 1, winType, moment);
    CountWin(round.win + round.paidAgain, moment);
}

// Credits collected after the spin add to the amounts won but are not another spin. The bet is
// that of the last spin, or 0 if there was none. With the type None a condition on special wins
// refuses, unless it lists None.
void MissionManager::OnPayCollected(const CoreMachine& machine, std::uint64_t credits) {
    const auto& lastSpin = machine.SpinResult();
    CountWin(credits, {machine.Name(), lastSpin ? lastSpin->BetAmount : 0, WinType::None});
}

void MissionManager::CountWin(std::uint64_t credits, const PlayedMoment& moment) {
    if (credits == 0)
        return;
    TryCountMission(MissionType::WinAmount, credits, "", moment);
    // The empty parameter marks the count as credits; LimitedSpinMission takes SpinParam for a
    // spin and all else for a win.
    TryCountMission(MissionType::LimitedSpin, credits, "", moment);
}

void MissionManager::OnBuySuccess(const BuySuccessEvent& event) {
    TryCountMission(MissionType::PayTimes, 1);
    TryCountMission(MissionType::PayAmount, MathUtility::ScaleCredits(100, event.IAP->Price)); // 4.99 is 498
    // The count of 0 tells the missions for ads of the purchase without counting an ad. What it
    // means to them is up to their AddProgress.
    TryCountMission(MissionType::WatchAds, 0, PayMissionParam);
}

void MissionManager::OnDailyBonus(const DailyBonusGetEvent&) {
    TryCountMission(MissionType::DailyBonus, 1);
}

// Bonuses of other reward types count for nothing.
void MissionManager::OnHourBonus(const HourBonusGetRewardEvent& event) {
    if (event.Type == RewardType::Credits)
        TryCountMission(MissionType::HourBonus, 1);
    else if (event.Type == RewardType::Wheel)
        TryCountMission(MissionType::HourBonusWheel, 1);
}

void MissionManager::OnDiscountUse(const Discount&) {
    TryCountMission(MissionType::Discount, 1);
}

// --- collecting

bool MissionManager::TryCollectMissionReward(int missionId) {
    // Finds open missions only, so neither an earlier nor a later one of a chain can be collected.
    // A second call for the same id fails as well: the mission is by then Collected or no longer
    // open.
    Mission* mission = GetMissionById(missionId);
    if (!mission || mission->GetState() != MissionState::Finish)
        return false;
    const MissionColumns& data = mission->GetMissionData();
    MissionChain& chain = *mission->Missionchain;
    const MissionFreshType type = chain.Group().FreshType();
    const SaveOnce once;
    // Set before anything is paid, so that a listener who calls this again during the payment gets
    // false.
    mission->SetState(MissionState::Collected);
    Records().CountGift(); // some pay only points
    auto credits = static_cast<std::uint64_t>(data.Credits);
    if (type == Daily) {
        // The share is worked out before the sum is cleared, or it would be 0. With 1,000 credits,
        // bets of 5,000 and a ratio of 0.1 the player gets 1,500.
        credits += GetDailyMissionCostReturnReward();
        ClearDailyMissionCost();
    }
    // A mission that pays only points gives no credits and shows no flying coins.
    if (credits > 0) {
        CreditsManager::Instance().AddCredits(
            credits, type == Weekly ? CreditsChangeSource::WeeklyMission : CreditsChangeSource::DailyMission);
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    }
    // The next one must be open before SyncMission, which writes the current missions. At the end
    // of a chain the collected one stays and is saved as such.
    chain.SwitchToNextMission();
    SyncMission();
    // The score comes after the sync and may raise events of its own; by then the record has the
    // next mission.
    AddMissionScore(type, static_cast<std::uint64_t>(data.MissionScore));
    // The same mission also pays into the pass, with points of its own, while a pass is open.
    if (PassManager::Instance().IsPassOpen())
        AddMissionScore(Pass, static_cast<std::uint64_t>(data.PassScore));
    TovrelEventManager::instance().Raise(MissionCollectEvent{missionId});
    AnalysisManager::Instance().CollectMission(
        missionId, type, static_cast<std::uint64_t>(data.MissionScore), GetScore(type));
    return true;
}

// Fractions of a credit are dropped: a tenth of 12,345 is 1,234. Without a stage nothing is given
// back.
std::uint64_t MissionManager::GetDailyMissionCostReturnReward() const {
    const PassStageData* stage = Stage();
    const Decimal ratio = Decimal::FromSingle(stage ? stage->CostReturnRatio : 0); // 0.1 is a tenth
    return (Decimal(Records().DailyMissionCost.Get()) * ratio).Truncate();
}

void MissionManager::ClearDailyMissionCost() {
    Records().DailyMissionCost = 0;
}

// --- what is open

std::vector<Mission*> MissionManager::OpeningMissions() const {
    // Each active chain gives exactly one mission, its current one. The list is built anew for
    // each call, so a chain may move on while a caller goes through it.
    std::vector<Mission*> missions;
    for (const auto& group : _missionGroups) {
        for (const MissionChain* chain : group->GetActiveMissionChains())
            missions.push_back(&chain->GetCurrentMission());
    }
    return missions;
}

Mission* MissionManager::GetMissionById(int id) const {
    const std::vector<Mission*> missions = OpeningMissions();
    const auto mission = std::ranges::find(missions, id, &Mission::GetId);
    return mission == missions.end() ? nullptr : *mission;
}

// The type is that of the group, reached through the mission's chain, and not the kind of action
// that it counts.
std::vector<Mission*> MissionManager::GetMissionListByType(MissionFreshType type) const {
    std::vector<Mission*> missions = OpeningMissions();
    std::erase_if(missions, [type](const Mission* mission) {
        return mission->Missionchain->Group().FreshType() != type;
    });
    return missions;
}

// True only while the reward waits. A collected mission gives false, and so does one that isn't
// open.
bool MissionManager::IsMissionFinish(int id) const {
    const Mission* mission = GetMissionById(id);
    return mission && mission->GetState() == MissionState::Finish;
}

bool MissionManager::IsMissionGroupOpen(MissionFreshType type) const {
    // The day and the week don't depend on an event. The others need the server's time first, and
    // then an open event.
    return type == Daily || type == Weekly ||
        (NetworkTimeHelper::Instance().IsServerTimeGetted() && FindEvent(type));
}

// For events the type alone isn't enough, since several groups may have it; the open event's id
// decides. Null without an event or without a group for it.
MissionGroup* MissionManager::GetGroupByType(MissionFreshType type) const {
    if (type == Active || type == Pass) {
        const ActivityBase* event = FindEvent(type);
        return event ? GetGroupOfEvent(event->ActivityData.ID) : nullptr;
    }
    const auto group = std::ranges::find(_missionGroups, type, &MissionGroup::FreshType);
    return group == _missionGroups.end() ? nullptr : group->get();
}

// FreshParam is text, so the id is compared as text: 12 matches "12" but not "012".
MissionGroup* MissionManager::GetGroupOfEvent(int eventId) const {
    const auto group = std::ranges::find(_missionGroups, std::to_string(eventId), &MissionGroup::FreshParam);
    return group == _missionGroups.end() ? nullptr : group->get();
}

int MissionManager::GetGroupIdByType(MissionFreshType type) const {
    const MissionGroup* group = GetGroupByType(type);
    return group ? group->GetId() : -1;
}

// When the type ends: next midnight, the start of next week, or the end of its event. It is -1 if
// the event isn't open.
std::int64_t MissionManager::GetTargetStampByType(MissionFreshType type) const {
    switch (type) {
    case Daily:
        return static_cast<std::int64_t>(NextDay());
    case Weekly:
        return static_cast<std::int64_t>(TimeUtility::GetStartOfNextWeek(Now()));
    case Active:
    case Pass:
        break;
    }
    const ActivityBase* event = FindEvent(type);
    return event ? event->ActivityData.EndDate : -1;
}

// --- scores

std::uint64_t MissionManager::GetScore(MissionFreshType type) const {
    // A type that never had points isn't in the map and counts as 0. It isn't added by the
    // question.
    const auto& scores = Records().MissionScore.Get();
    const auto score = scores.find(static_cast<int>(type));
    return score == scores.end() ? 0 : score->second;
}

void MissionManager::SetScore(MissionFreshType type, std::uint64_t score) {
    (*Records().MissionScore)[static_cast<int>(type)] = score;
}

// Sets the score first, then tells listeners, and at last counts the collectable rewards again.
// The score is kept even if the type has no group now; just the events of a group are left out
// then.
void MissionManager::AddMissionScore(MissionFreshType type, std::uint64_t addition) {
    const SaveOnce once;
    const std::uint64_t before = GetScore(type), score = before + addition;
    SetScore(type, score);
    const MissionGroup* group = GetGroupByType(type);
    if (group && type == Daily) {
        for (const NewMissionTargetData* target : group->MissionTargets()) {
            // This asks what can be collected now, not what this addition reached: a target
            // reached earlier and still waiting is raised again. Only the reward that isn't
            // expansive is looked at.
            if (CanCollect({target, /*expansive=*/false}))
                TovrelEventManager::instance().Raise(MissionTargetReachedEvent{target});
        }
        Event_DailyScoreChanged.Raise();
    } else if (group && type == Weekly) {
        Event_WeeklyScoreChanged.Raise();
    } else if (group && type == Pass) {
        const auto total = static_cast<std::uint64_t>(group->TotalScore());
        // True just for the addition that crosses the line. With a total of 100, going from 90 to
        // 110 raises it, and from 110 to 120 doesn't.
        if (before < total && score >= total)
            TovrelEventManager::instance().Raise(PassFinishEvent());
        Event_PassScoreChanged.Raise();
    }
    RenewAvailableRewardCount(type);
}

// Translates a score to a place on the drawn way, in a straight line between two targets. With
// targets of 10 points at 100 and 30 points at 200, a score of 20 is at 100 + 100 * 10 / 20 = 150.
// From the last target on it is the full length.
int MissionManager::ScoreToDistance(int score, const MissionGroup& group) {
    int scoreBefore = 0, distanceBefore = 0;
    for (const NewMissionTargetData* target : group.MissionTargets()) {
        // The targets must be sorted by score. The one found lies above the score and the one
        // before it doesn't, so for scores from 0 up the divisor is above 0, even if two targets
        // share a score. Multiplying before dividing keeps the whole numbers precise.
        if (target->Score > score)
            return distanceBefore +
                (target->Distance - distanceBefore) * (score - scoreBefore) / (target->Score - scoreBefore);
        scoreBefore = target->Score;
        distanceBefore = target->Distance;
    }
    return group.ProgressLength();
}

// --- the rewards of targets

bool MissionManager::HasMissionTargetFinish(int targetId, bool expansive) const {
    return CollectedTargets(expansive).contains(targetId);
}

bool MissionManager::HasLimitedMissionTargetReached(int targetId) const {
    return Records().LimitedMissionTargets->contains(targetId);
}

void MissionManager::ReachLimitedMissionTarget(int targetId) {
    Records().LimitedMissionTargets->insert(targetId);
    // The whole set is copied, so both kinds of limited target are the same after each call.
    Records().LimitedExpansiveTargets = Records().LimitedMissionTargets.Get();
    Records().Save();
}

std::vector<RewardNode>
MissionManager::GetRewardByTarget(const NewMissionTargetData& target, bool expansive, bool limited) const {
    // Ids and prices must stand in the same order, as one index serves for both.
    const int ids[] = {
        target.Reward, target.LimitedReward, target.ExpensiveReward, target.LimitedExpansiveReward};
    const float prices[] = {
        target.Price, target.LimitedPrice, target.ExpansivePrice, target.LimitedExpansivePrice};
    // Plain is 0, limited 1, expansive 2, and limited with expansive 3.
    const int tier = 2 * expansive + limited;
    std::vector<RewardNode> rewards = RewardsManager::Instance().GetRewardsById(ids[tier]);
    const VIPData* vip = VIPSystem::Instance().GetCurrVIPInforData();
    for (RewardNode& reward : rewards) {
        reward.ShowedPrice = GetShowedPrice(prices[tier]);
        // The VIP addition raises credits only: 1,000 with an addition of 0.25 become 1,250, and a
        // fraction is cut off. Without VIP data the table's value stays.
        if (vip && reward.RewardType == RewardType::Credits)
            reward.RewardValue =
                (Decimal(reward.RewardValue) * (Decimal(1) + Decimal::FromSingle(vip->StoreAddition)))
                    .Truncate<std::int64_t>();
    }
    return rewards;
}

std::vector<RewardNode>
MissionManager::GetRewards(const std::vector<MissionTargetRewardData>& targets) const {
    std::vector<RewardNode> all;
    // Doesn't ask whether a target may be collected, so it can also be used to show rewards;
    // CollectTargets sorts out the others first. The limited rewards join only if that target was
    // reached within its limit.
    for (const auto& [target, expansive] : targets) {
        for (const bool limited : {false, true}) {
            if (limited && !HasLimitedMissionTargetReached(target->ID))
                continue;
            const std::vector<RewardNode> rewards = GetRewardByTarget(*target, expansive, limited);
            all.insert(all.end(), rewards.begin(), rewards.end());
        }
    }
    return all;
}

std::vector<RewardNode> MissionManager::CollectTargets(std::vector<MissionTargetRewardData> targets) {
    // The list was taken by value, so the caller's own keeps the targets that are dropped here.
    std::erase_if(targets, [this](const auto& target) { return !CanCollect(target); });
    const std::vector<RewardNode> rewards = GetRewards(targets);
    const SaveOnce once;
    for (const auto& [target, expansive] : targets) {
        // Marked before the rewards are handed out: who asks CanCollect during AddReward gets
        // false for them.
        CollectedTargets(expansive).insert(target->ID);
        AnalysisManager::Instance().GetNewMissionTargetReward(target->ID, expansive);
    }
    if (auto* season = ActivityManager::Opened<CardSeasonActivity>())
        season->SetGetCardWays(GetCardWays::OtherActivities, "Mission Pass");
    RewardsManager::Instance().AddReward(rewards, /*merge=*/false);
    // The marks above lower the number of waiting rewards, so every type is counted again.
    RenewAllRewardCount();
    return rewards;
}

bool MissionManager::CanCollect(const MissionTargetRewardData& reward) const {
    const auto& [target, expansive] = reward;
    // The type is found by comparing the target's group with the current group of each type. A
    // target of an event that isn't open finds none and can't be collected, whatever its score.
    const auto type = std::ranges::find_if(
        kFreshTypes, [&, id = target->Group](MissionFreshType type) { return GetGroupIdByType(type) == id; });
    if (type == std::end(kFreshTypes) || GetScore(*type) < static_cast<std::uint64_t>(target->Score) ||
        HasMissionTargetFinish(target->ID, expansive))
        return false;
    // The pass has a level of its own; for the other types the VIP level decides. It matters only
    // for the expansive reward.
    const int level = *type == Pass ? PassManager::Instance().PassLevel() : VIPSystem::Instance().Level();
    // A reward id of 0 means that the target has no reward of that kind.
    return expansive ? target->ExpensiveReward != 0 && level >= target->ExpansiveLevel : target->Reward != 0;
}

int MissionManager::GetAvailableRewardCount(MissionFreshType type) const {
    const auto count = _rewardCountDict.find(type);
    return count == _rewardCountDict.end() ? 0 : count->second;
}

// Without a group the count falls to 0, so the rewards of a closed event vanish from it.
void MissionManager::RenewAvailableRewardCount(MissionFreshType type) {
    int count = 0;
    if (const MissionGroup* group = GetGroupByType(type)) {
        // Each target can add up to two, its plain and its expansive reward.
        for (const NewMissionTargetData* target : group->MissionTargets())
            count += CanCollect({target, false}) + CanCollect({target, true});
    }
    // Stores the new count and compares the old one with it, so the event comes only when the
    // number changes. A type that was not counted before starts from 0.
    if (std::exchange(_rewardCountDict[type], count) != count)
        Event_AvailableRewardCountChanged.Raise(type);
}

void MissionManager::RenewAllRewardCount() {
    for (const MissionFreshType type : kFreshTypes)
        RenewAvailableRewardCount(type);
}

void MissionManager::ClearPassTarget() {
    // Goes through all groups of the type, because GetGroupByType would find just the one whose
    // event is open now.
    for (const auto& group : _missionGroups) {
        if (group->FreshType() == Pass)
            ForgetTargets(*group);
    }
    SetScore(Pass, 0);
    Records().Save();
}

void MissionManager::TestResetAllMissionTarget() {
    for (const MissionFreshType type : kFreshTypes)
        SetScore(type, 0);
    for (const bool expansive : {false, true})
        CollectedTargets(expansive).clear();
    Records().Save();
    RenewAllRewardCount();
}

// --- from the bundle and the player's record

void MissionManager::LoadConfig() {
    // The missions refer to rows of the present sheets. They must go before the sheets are
    // replaced, as that may free the rows.
    Clear();
    const auto load = [this]<class Sheet>(std::shared_ptr<const Sheet>& sheet, const char* name) {
        sheet = RemoteAssetManager::Instance().LoadAssetFromAssetBundle<Sheet>(NewMissionBundleName, name);
        // One missing sheet makes the whole load fail; Init catches it and leaves the game without
        // missions.
        if (!sheet)
            throw std::runtime_error(std::string("it has no sound ") + name);
    };
    load(_groupSheet, "NewMissionSetting_NewMissionGroup");
    load(_missionSheet, "NewMissionSetting_NewMission");
    load(_targetSheet, "NewMissionSetting_NewMissionTarget");
    PassManager::Instance().LoadConfig(NewMissionBundleName);
}

void MissionManager::Clear() {
    _inited = false;
    // Groups go before missions, since their chains hold pointers to them.
    _missionGroups.clear();
    _allMissions.clear();
    // Otherwise Fresh would still run at midnight, with nothing loaded, and write an empty list
    // into the record.
    TickPool::Instance().UnRegisterTicker(std::exchange(_tickerIndex, TickPool::kNoTicker));
}

// Builds groups first, then the missions and targets that are put into them. A row whose group
// doesn't exist is passed over.
void MissionManager::BuildGroups() {
    Clear();
    for (const NewMissionGroupData& row : _groupSheet->DataArray)
        _missionGroups.push_back(MissionFactory::CreateMissionGroup(row));
    const auto findGroup = [this](int id) {
        const auto group = std::ranges::find(_missionGroups, id, &MissionGroup::GetId);
        return group == _missionGroups.end() ? nullptr : group->get();
    };
    for (const NewMissionData& row : _missionSheet->DataArray) {
        MissionGroup* group = findGroup(row.Group);
        std::unique_ptr<Mission> mission = group ? MissionFactory::CreateMission(row) : nullptr;
        // Tested before AddMission, so that no chain keeps a pointer to a mission that is thrown
        // away. Of two rows with the same id the first one wins.
        if (!mission || _allMissions.contains(row.Id))
            continue;
        group->AddMission(*mission);
        // Only the owner changes here; the mission stays where it is in memory, so the pointer in
        // its chain remains good.
        _allMissions[row.Id] = std::move(mission);
    }
    for (const NewMissionTargetData& row : _targetSheet->DataArray) {
        if (MissionGroup* group = findGroup(row.Group))
            group->AddMissionTarget(row);
    }
}

// Builds everything from the sheets and lays the player's record over it. The order matters: the
// saved values go into the missions first, because Fresh resumes the chains by the states that it
// finds, and then writes the open missions back over the same record.
void MissionManager::FillMissionByUserData() {
    const SaveOnce once;
    BuildGroups();
    const auto& extraDatas = Records().MissionExtraDatas.Get();
    for (const std::uint64_t value : Records().MissionDatas.Get()) {
        const auto mission = _allMissions.find(Mission::GetMissionId(value));
        if (mission == _allMissions.end())
            continue; // of other content
        mission->second->SetValue(value);
        // The bits are set only if the record has some for this id; otherwise the mission keeps
        // what it was built with.
        if (const auto extra = extraDatas.find(mission->first); extra != extraDatas.end())
            mission->second->SetExtraInfo(extra->second);
    }
    // A start time of 0 means that the record names no chains. They must be restored before Fresh,
    // which would else find the week over and choose others.
    if (Records().LastWeeklyMissionStartTime == 0)
        RestoreChains();
    // BuildGroups set it to false through Clear, so if that throws nothing is counted.
    _inited = true;
    Fresh();
    std::vector<int> finished; // content may ask for less than it did
    for (Mission* mission : OpeningMissions()) {
        // With 40 done of 50 and a target that is now 30, the mission is full. Without this step
        // it would wait until something is counted again.
        if (mission->GetState() != MissionState::Doing || !mission->ShouldMissionFinish())
            continue;
        mission->SetState(MissionState::Finish);
        finished.push_back(mission->GetId());
    }
    SyncMission();
    RenewAllRewardCount();
    Event_MissionsFresh.Raise();
    if (!finished.empty())
        TovrelEventManager::instance().Raise(MissionFinishEvent{finished});
}

// The server's copy of the record has the open missions, but neither their chains nor how far these are. The
// day and the week that they belong to are those in which they were saved.
void MissionManager::RestoreChains() {
    UserBasicData& records = Records();
    // The missions were already filled by now, but their chains have no place yet. Those that the
    // table no longer has are left out.
    for (const std::uint64_t value : records.MissionDatas.Get()) {
        const auto mission = _allMissions.find(Mission::GetMissionId(value));
        if (mission == _allMissions.end())
            continue;
        const MissionChain& chain = *mission->second->Missionchain;
        // The place of a mission is its index in its chain, which is what Resume expects. It is
        // stored by SubGroup, without the level.
        const auto& missions = chain.GetMissionList();
        (*records.MissionChainProgressDict)[chain.SubGroup()] =
            static_cast<int>(std::ranges::find(missions, mission->second.get()) - missions.begin());
        // A day has one chain, so one key is enough; the other chains are gathered in a list.
        if (chain.Group().FreshType() == Daily)
            records.LastDailyMissionChain = chain.Key();
        else
            records.LastWeeklyMissionChains->push_back(chain.Key());
    }
    // If the record was saved on an earlier day, the daily group finds its time over and begins
    // today's chain, while the weekly chains may still go on.
    const auto saved = static_cast<int>(records.LastFreshMissionTimeStamp);
    records.LastDailyMissionStartTime = saved;
    records.LastWeeklyMissionStartTime = saved;
}

void MissionManager::SyncMission() {
    // The lists are rewritten from the open missions, so a mission that is no longer current
    // disappears from the record. Therefore this must not run before the record was read into the
    // missions, or the saved progress is lost.
    std::vector<std::uint64_t>& values = *Records().MissionDatas;
    std::map<int, std::vector<bool>>& extraDatas = *Records().MissionExtraDatas;
    values.clear();
    extraDatas.clear();
    for (const Mission* mission : OpeningMissions()) {
        values.push_back(mission->GetValue());
        if (mission->GetExtraInfo())
            extraDatas[mission->GetId()] = *mission->GetExtraInfo();
    }
}

// --- days and weeks

// What was open yesterday, or last week, is closed with its group's choice.
void MissionManager::Fresh() {
    const SaveOnce once;
    // The chains are chosen first: what follows unlocks and saves the missions that are current
    // after the choice.
    for (const MissionFreshType type : {Daily, Weekly}) {
        if (MissionGroup* group = GetGroupByType(type))
            group->UpdateActiveMissionChain();
    }
    // Must come before the time below is set, since it compares that time with now to see whether
    // a week has passed.
    TryResetScore();
    // A chain that has just begun has its first mission locked, and it is opened here if its
    // conditions hold.
    TryUnlockAllMisions();
    Records().LastFreshMissionTimeStamp = Now();
    SyncMission();
    TickPool& ticks = TickPool::Instance();
    // Fresh also runs outside of the ticker, so an earlier one is taken back first and there is
    // just one at a time.
    ticks.UnRegisterTicker(_tickerIndex);
    _tickerIndex = ticks.RegisterTicker(NextDay(), [this] {
        // It is spent once it fires, so its number is forgotten before Fresh registers the one for
        // the next midnight.
        _tickerIndex = TickPool::kNoTicker;
        Fresh();
        RenewAllRewardCount();
        Event_MissionsFresh.Raise();
    });
}

// A new day alone resets nothing: the daily score lasts a week, too.
void MissionManager::TryResetScore() {
    const std::uint64_t last = Records().LastFreshMissionTimeStamp, now = Now();
    // If the clock was set back, the last time lies ahead and nothing is reset.
    if (last >= now || TimeUtility::IsSameWeek(last, now))
        return;
    for (const MissionFreshType type : {Daily, Weekly}) {
        SetScore(type, 0);
        // The marks go together with the score, or the targets would still count as collected in
        // the new week.
        if (const MissionGroup* group = GetGroupByType(type))
            ForgetTargets(*group);
    }
}

// What is collected stays so: else it would pay once more.
void MissionManager::TryUnlockAllMisions() {
    // Opens what is locked once its conditions hold, and locks again what is being done or waits
    // for its reward if they don't.
    for (Mission* mission : OpeningMissions()) {
        // For conditions on other missions this answers true just for open ones whose reward
        // waits.
        const bool isUnlocked = mission->ShouldUnlockMission([this](int id) { return IsMissionFinish(id); });
        const MissionState state = mission->GetState();
        if (isUnlocked && state == MissionState::Lock)
            mission->SetState(MissionState::Doing);
        else if (!isUnlocked && (state == MissionState::Doing || state == MissionState::Finish))
            mission->SetState(MissionState::Lock);
    }
}

// The event that loads the missions does it anew for another player, unless it isn't open for him.
void MissionManager::OnUserDataLoad(const UserDataLoadEvent&) {
    if (_inited && !ActivityManager::Instance().IsActivityOpen(ActivityType::NewMission))
        FillMissionByUserData();
}

void MissionManager::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    // Only the first opening starts the event's score from 0. Later changes of its state leave the
    // points alone.
    if (event.ActivityType != ActivityType::Mission || !event.IsFirstOpen)
        return;
    SetScore(Active, 0);
    Records().Save();
    // The number of waiting rewards depends on the score, so it is counted again after the reset.
    RenewAvailableRewardCount(Active);
}
