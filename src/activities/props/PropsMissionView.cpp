/*
 * Shows the day's mission with its reward and gives the one button two meanings by the stored
 * state: it collects when the mission is complete, and otherwise leads on into the event. Show
 * draws once and then listens to the record, so each change redraws both tags and the reward.
 * Collecting ends the listening first.
 */
#include "activities/props/PropsMissionView.h"

#include "activities/props/PropsActivityController.h"
#include "activities/props/PropsMissionTag.h"
#include "activities/props/PropsPropTag.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "progress/rules/RewardsManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    PropsMissionView,
    FIELD(_missionTag),
    FIELD(_propTag),
    FIELD(_rewardIconImg),
    FIELD(_rewardIconSprites),
    FIELD(_missionRewardCreditsText),
    FIELD(_missionRewardText),
    FIELD(_buttonText),
    FIELD(_playText),
    FIELD(_missionCompleted),
    FIELD(_finalMissionCompleted),
    FIELD(_notFinalMissionCompleted),
    OPERATION(OnButtonClick))

void PropsMissionView::Show() {
    PropsPopWindow::Show();
    UpdateViews();
    _context->onActivityUserDataChange.Add(this, &PropsMissionView::UpdateViews); // the next day may begin
}

void PropsMissionView::UpdateViews() {
    if (!GetNode().IsActive()) // it is on its way out
        return;
    _missionTag->UpdateView(*_controller);
    _propTag->UpdateView(*_controller);
    const PropsConfig::Mission& mission = _context->GetTodayMission();
    // The pictures repeat when there are more missions than pictures: with 3 of them, id 4 takes
    // index 1. The list must hold at least one, or the remainder has no divisor.
    _rewardIconImg->sprite =
        _rewardIconSprites[static_cast<std::size_t>(mission.id) % _rewardIconSprites.size()];
    const std::uint64_t credits = _context->GetTodayMissionCredits();
    _missionRewardCreditsText->text =
        StringUtility::ConvertNumberToStringWithoutDot(credits, /*useK=*/true, /*useM=*/true, /*useB=*/true);
    _missionRewardCreditsText->GetNode().SetActive(credits > 0);
    std::string others;
    for (const int id : mission.rewards) {
        for (const RewardNode& reward : RewardsManager::Instance().GetRewardsById(id))
            others += (others.empty() ? "" : ", ") + reward.RewardDesc;
    }
    _missionRewardText->text = others;
    _missionRewardText->GetNode().SetActive(!others.empty());

    const auto state = static_cast<SprintState>(_context->UserData().MissionState);
    _buttonText->text = state == SprintState::Complete ? "COLLECT" : _playText;
    _missionCompleted->SetActive(state == SprintState::Collected);
    const std::uint64_t end = _context->GetCurrentMissionEndTimeStamp();
    // A mission that ends with the event or later has no next one to count down to. The comparison
    // goes by value even if the two types differ in sign.
    const bool isFinal = std::cmp_greater_equal(end, _context->ActivityData.EndDate);
    _finalMissionCompleted->SetActive(isFinal);
    _notFinalMissionCompleted->GetNode().SetActive(!isFinal);
    _notFinalMissionCompleted->Init(end);
}

void PropsMissionView::OnButtonClick() {
    if (_context->UserData().MissionState != static_cast<int>(SprintState::Complete)) {
        // Close leaves out onMainClick, so TryEnter alone decides what opens next.
        Close();
        _controller->TryEnter(/*directlyToBoard=*/true);
        return;
    }
    // The list of rewards forces the queue's open window shut, which must not be the next one.
    _context->onActivityUserDataChange.RemoveAll(this);
    _context->GetMissionReward();
    // The collecting may have shut the window already, and then there is nothing left to close.
    if (GetNode().IsActive())
        Close();
}
