/*
 * Turns spins, levels, cards and plain points into points on the bar, and moves the player between
 * the stages of the club. The data manager holds the points and derives the stage from them;
 * _currentStage is the one last entered, and a difference between the two starts a move. OnSpin,
 * AddPoints and AddExperienceCard first end what has run out, then change the record, then
 * compare. InitClubState has to come first, as it sets the stage that they compare with.
 */
#include "social/rules/ClubPointReward.h"

#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/ClubConfig.h"
#include "userdata/ClubUserData.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::uint64_t kDay = 24 * 3600; // seconds

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

} // namespace

void ClubPointReward::InitClubState() {
    _inited = true;
    _currentStage = _dataManager.CheckCurrentStage();
    EndStages();
    if (_dataManager.TryAddSpinPoint() > 0) // awards may come sooner than when they were counted
        TryChangeState();
}

void ClubPointReward::EndStages() {
    const ClubUserData& data = _dataManager.Data();
    // The second stage goes first: ending it sets _currentStage to the first, so that one call can
    // end both after a long absence.
    if (_currentStage == ClubStage::ClubStageTwo && Now() >= data.StageTwoStamp)
        OnInClubStageOne();
    if (_currentStage == ClubStage::ClubStageOne && Now() >= data.StageOneStamp)
        OnOutClub();
}

// --- what brings points

// Before points come, what is over has ended: they begin a new stage and don't lengthen it.
int ClubPointReward::OnSpin(int betId) {
    EndStages();
    _dataManager.AddSpinBetId(betId);
    const int points = _dataManager.TryAddSpinPoint();
    if (points > 0)
        TryChangeState();
    return points;
}

// Levels that are passed over bring nothing.
void ClubPointReward::OnLevelUp(int level) {
    const ClubConfig& config = ClubConfig::Instance();
    if (level % config.LevelSpan() == 0)
        AddPoints(config.EverySpanLevelMin(), "LevelUp");
}

void ClubPointReward::AddPoints(int points, const std::string& way) {
    EndStages();
    _dataManager.AddBarPoint(points, way);
    TryChangeState();
}

bool ClubPointReward::AddExperienceCard(int days, const std::string& way) {
    EndStages();
    const ClubConfig& config = ClubConfig::Instance();
    if (_currentStage != ClubStage::OutClub) {
        const int points = days * config.ClubPointPreDay();
        AddPoints(points, "ExperienceCard");
        // Adds up until TakeCard empties it: cards of 2 and 3 days in between are told as one of
        // 5.
        _cardCache.first += days;
        _cardCache.second += points;
        return true;
    }
    ClubUserData& data = _dataManager.Data();
    // Has to be set before the stage changes, since OnInClubStageOne reads it for its countdown. A
    // card of 3 days gives 3 * 86400 = 259200 seconds from now.
    data.StageOneStamp = Now() + static_cast<std::uint64_t>(days) * kDay;
    _dataManager.SetBarPoints(data.BarPoints + config.ClubBarLength());
    AnalysisManager::Instance().GainClubExpeirenceCard(way, days);
    TryChangeState(/*setStamp=*/false);
    return false;
}

// --- stages

void ClubPointReward::TryChangeState(bool setStamp) {
    const ClubStage stage = _dataManager.CheckCurrentStage();
    if (stage == _currentStage)
        return;
    if (setStamp)
        _dataManager.SetStateStamp(_currentStage, stage);
    switch (stage) {
    case ClubStage::OutClub:
        return OnOutClub();
    case ClubStage::ClubStageOne:
        return OnInClubStageOne();
    case ClubStage::ClubStageTwo:
        return MoveStage(stage);
    }
}

// From the second stage players come with one bar, and have credits for what is beyond two.
void ClubPointReward::OnInClubStageOne() {
    const ClubConfig& config = ClubConfig::Instance();
    ClubUserData& data = _dataManager.Data();
    if (data.BarPoints >= 2 * config.ClubBarLength()) {
        // Worked out before the points are cut to one bar below, or nothing would be left to pay
        // for.
        data.DepositCredits += config.GetCreditsByPoints(data.BarPoints);
        data.StageTwoStamp = 0;
        _dataManager.SetBarPoints(config.ClubBarLength());
    } else {
        AnalysisManager::Instance().ClubStart(TimeUtility::CountdownOfDateFromNowOn(data.StageOneStamp));
    }
    MoveStage(ClubStage::ClubStageOne);
}

void ClubPointReward::OnOutClub() {
    ClubUserData& data = _dataManager.Data();
    data.StageOneStamp = data.StageTwoStamp = 0;
    // What is beyond the bar stays for the next time: with a bar of 100, 130 points become 30.
    if (const int bar = ClubConfig::Instance().ClubBarLength(); data.BarPoints >= bar)
        _dataManager.SetBarPoints(data.BarPoints - bar);
    MoveStage(ClubStage::OutClub);
    AnalysisManager::Instance().ClubEnd();
}

void ClubPointReward::MoveStage(ClubStage entered) {
    // Read again from the record, so the points must be final by now; the event tells the stage
    // that the caller has entered.
    _currentStage = _dataManager.CheckCurrentStage();
    TovrelEventManager::instance().Raise(ClubStageChangeEvent{entered});
}
