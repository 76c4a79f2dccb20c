/*
 * Changes the club's part of the player's record and gathers the saves that follow. Whatever
 * changes it here ends up in SaveSoon(), whose first call starts a one-frame timer that later ones
 * share. StopSave() calls the timer off for a caller that saves by itself, and TrySaveiImidately()
 * saves at once if the timer is running. _saveDataPid carries this state, with -1 for no save to
 * come.
 */
#include "social/rules/ClubDataManager.h"

#include "framework/FrameTimer.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/UserLevelSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/ClubManager.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::uint64_t kDay = 24 * 3600; // seconds

} // namespace

ClubUserData& ClubDataManager::Data() const {
    return *UserBasicData::Instance().ClubData;
}

ClubStage ClubDataManager::CheckCurrentStage() const {
    // With a bar of 1400, 1399 points make no bar, 1400 make one, and 4200 make three, which is
    // held to the second stage. This needs the stages to stay in ascending order in the enum.
    const int bars = Data().BarPoints / ClubConfig::Instance().ClubBarLength();
    return static_cast<ClubStage>(std::min(bars, static_cast<int>(ClubStage::ClubStageTwo)));
}

// --- points

void ClubDataManager::SetBarPoints(int points) {
    if (std::exchange(Data().BarPoints, points) == points)
        return;
    SaveSoon();
    ClubManager::Instance().OnClubPointsChange.Raise();
}

void ClubDataManager::AddBarPoint(int change, const std::string& way) {
    SetBarPoints(std::max(Data().BarPoints + change, 0));
    AnalysisManager::Instance().GainClubPoints(change, way);
}

// The second stage lasts until the first one would have ended, and that one then goes on as long as a stage
// does. Who comes to both at once has the second one from now on.
void ClubDataManager::SetStateStamp(ClubStage before, ClubStage stage) {
    ClubUserData& data = Data();
    const std::uint64_t duration = static_cast<std::uint64_t>(ClubConfig::Instance().BuffDuration()) * kDay;
    const std::uint64_t next = NetworkTimeHelper::Instance().GetNowTimeStamp() + duration;
    switch (stage) {
    case ClubStage::OutClub:
        data.StageOneStamp = data.StageTwoStamp = 0;
        break;
    case ClubStage::ClubStageOne:
        data.StageOneStamp = next;
        data.StageTwoStamp = 0;
        break;
    case ClubStage::ClubStageTwo:
        // Must come before the next line, which overwrites the stamp read here. With a duration of
        // one day and stage one ending at day 11, stage two reached at 10.4 ends at 11 and stage
        // one at 12; coming from outside the club, they end at 11.4 and 12.4.
        data.StageTwoStamp = before == ClubStage::OutClub ? next : data.StageOneStamp;
        data.StageOneStamp = data.StageTwoStamp + duration;
        break;
    }
    SaveSoon();
}

// --- spins

void ClubDataManager::AddSpinBetId(int betId) {
    if (!ClubConfig::Instance().CanAddSpinCount(betId))
        return;
    ClubUserData& data = Data();
    data.SpinBetIds.push_back(betId);
    // -1 stands for a batch without spins. The level at its first spin decides the range of bets
    // for the whole batch, whatever levels are reached meanwhile.
    if (data.StartSpinLevel == -1)
        data.StartSpinLevel = UserLevelSystem::Instance().Level();
    SaveSoon();
}

int ClubDataManager::TryAddSpinPoint() {
    ClubUserData& data = Data();
    const int points = ClubConfig::Instance().TryGetPointBySpinSave(data.SpinBetIds, data.StartSpinLevel);
    if (points <= 0)
        return 0;
    data.SpinBetIds.clear();
    data.StartSpinLevel = -1;
    AddBarPoint(points, "Spin");
    return points;
}

// --- checking in

bool ClubDataManager::CanCheckIn() const {
    const std::uint64_t last = Data().DailyBonusStamp;
    return last == 0 || TimeUtility::DaysLeft(last, NetworkTimeHelper::Instance().GetNowTimeStamp()) > 0;
}

void ClubDataManager::CheckIn() {
    ++Data().CheckInDays;
    Data().DailyBonusStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    SaveSoon();
}

void ClubDataManager::CollectLevel(int index) {
    Data().CollectedIndexs.push_back(index);
    SaveSoon();
}

void ClubDataManager::ResetCheckIn() {
    // DailyBonusStamp stays, so starting over doesn't allow a second check-in on the same day.
    Data().CollectedIndexs.clear();
    Data().CheckInDays = 0;
    SaveSoon();
}

// --- saving

void ClubDataManager::SaveSoon() {
    if (_saveDataPid != -1)
        return;
    _saveDataPid = FrameTimer::Instance().WaitForFrameInPID(1, [self = engine::Ref(this)] {
        if (!self)
            return;
        // Cleared before saving, so that a change made from then on can start a timer of its own.
        self->_saveDataPid = -1;
        UserBasicData::Instance().Save();
    });
}

void ClubDataManager::TrySaveiImidately() {
    if (StopSave())
        UserBasicData::Instance().Save();
}

bool ClubDataManager::StopSave() {
    if (_saveDataPid == -1)
        return false;
    FrameTimer::Instance().Stop(std::exchange(_saveDataPid, -1));
    return true;
}
