/*
 * Shows one mission as a text, a fill level and a reward animation. SetMission moves the
 * subscriptions to the new mission and refreshes; after that the mission's own events keep the
 * widget up to date, and OnFrame only moves the countdown. Refresh handles everything that depends
 * on the state, RefreshProgress what changes within it. The daily variant adds its pictures on
 * top, the weekly one only changes the type.
 */
#include "missions/in_machine/MissionWidget.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "machine/MachineController.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionPictures.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(
    MissionWidget,
    FIELD(timeText),
    FIELD(claimText),
    FIELD(spinText),
    FIELD(spinCountText),
    FIELD(wave),
    FIELD(rewardAnimator),
    OPERATION(ContentOnClick))
COMPONENT_TYPE(DailyMissionWidget, FIELD(iconImage), FIELD(finishImage))
COMPONENT_TYPE(WeeklyMissionWidget)

namespace {

const LimitedSpinMission* AsLimited(const Mission* mission) {
    return dynamic_cast<const LimitedSpinMission*>(mission);
}

} // namespace

void MissionWidget::SetMission(Mission* mission) {
    // The old mission has to let go of this widget first, or its changes would go on refreshing a
    // widget that shows another one. Setting the same mission again doesn't subscribe twice,
    // either.
    if (_currentMission) {
        _currentMission->Event_StateChanged.RemoveAll(this);
        _currentMission->Event_ProgressChanged.RemoveAll(this);
    }
    _currentMission = mission;
    if (mission) {
        // Refresh is virtual, so the event reaches the daily widget's override through this base
        // pointer too.
        mission->Event_StateChanged.Add(this, &MissionWidget::Refresh);
        mission->Event_ProgressChanged.Add(this, &MissionWidget::RefreshProgress);
    }
    Refresh();
}

void MissionWidget::ContentOnClick() {
    if (MachineController::Instance().IsMachineStateIdle())
        MissionController::Instance().PopMissionWindow(FreshType());
}

void MissionWidget::Refresh() {
    // No mission is treated like one in progress: spinText shows, and the fill stays at its lowest
    // level.
    const MissionState state = _currentMission ? _currentMission->GetState() : MissionState::Doing;
    const bool isClaim = state == MissionState::Finish, isComplete = state == MissionState::Collected;
    const bool isLimited = AsLimited(_currentMission) != nullptr;
    timeText->GetNode().SetActive(isComplete);
    claimText->GetNode().SetActive(isClaim);
    spinCountText->GetNode().SetActive(!isClaim && !isComplete && isLimited);
    spinText->GetNode().SetActive(!isClaim && !isComplete && !isLimited);
    rewardAnimator->Play(isClaim ? "Claim" : "Idle");
    RefreshProgress();
    // Comes after the texts are switched, because UpdateTime skips a hidden timeText. This way the
    // countdown is right as soon as it appears.
    UpdateTime();
}

void MissionWidget::RefreshProgress() {
    constexpr float kRim = 0.1f; // of the glass, at both ends
    // Maps progress 0 to 1 onto 0.1 to 0.9: a quarter gives 0.1 + 0.8 * 0.25 = 0.3.
    wave->fill = kRim + (1 - 2 * kRim) * (_currentMission ? _currentMission->GetProgressValue() : 0);
    if (const LimitedSpinMission* limited = AsLimited(_currentMission))
        spinCountText->text = std::to_string(limited->LeftSpinCount());
}

void MissionWidget::UpdateTime() {
    if (timeText->GetNode().IsActive())
        timeText->text = TimeUtility::FormatCountDownDHMS(
            MissionManager::Instance().GetTargetStampByType(FreshType()) -
            static_cast<std::int64_t>(NetworkTimeHelper::Instance().GetNowTimeStamp()));
}

void DailyMissionWidget::Refresh() {
    MissionWidget::Refresh();
    const bool isComplete = _currentMission && _currentMission->GetState() == MissionState::Collected;
    finishImage->GetNode().SetActive(isComplete);
    iconImage->GetNode().SetActive(!isComplete);
    // Without a mission the icon keeps its last picture.
    if (_currentMission)
        ShowMissionPicture(*iconImage, _currentMission->GetMissionData());
}
