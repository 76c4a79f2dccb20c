#include "missions/in_machine/MissionWidgetView.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/ProgressEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "missions/in_machine/MissionWidget.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    MissionWidgetView,
    FIELD(widget),
    FIELD(root),
    FIELD(fakeRoot),
    FIELD(dailyMissionWidget),
    FIELD(weeklyMissionWidget),
    FIELD(pageSwitchAnimator),
    FIELD(bubble),
    FIELD(bubbleTipText))

namespace {

constexpr double kSpinningDuration = 5, kNoSpinningDuration = 8; // seconds between two turns

PlayedMoment Now() {
    const MachineController& machine = MachineController::Instance();
    // Checked before the machine's name and bet are read; an empty moment is returned instead.
    if (!machine.IsPlaying())
        return {}; // the player is on the way out
    return {.machine = machine.GetCurrentMachineName(), .bet = machine.GameData().BetAmount()};
}

// Null if none asks for spins in this very machine.
Mission* FindWeeklyMission() {
    Mission* found = nullptr;
    // The loop runs to the end, so if several missions match, the last in the list is taken.
    for (Mission* mission : MissionManager::Instance().GetMissionListByType(MissionFreshType::Weekly)) {
        const auto* machines = mission->FindCountHandler<AppointMachineCountHandler>();
        if (machines && machines->ShouldCountMission(Now()))
            found = mission;
    }
    return found;
}

} // namespace

void MissionWidgetView::OnStart() {
    MachineController& machine = MachineController::Instance();
    // The parent is found by name: the node must be called like the configured MissionPlace.
    widget->SetParent(GetNode().Find(engine::NameOf(machine.BasicConfig().MissionPlace)));
    machine.ChangeBetAmountHandle.Add(this, &MissionWidgetView::CheckBet);
    MissionManager::Instance().Event_MissionsFresh.Add(this, &MissionWidgetView::Refresh);
    TovrelEventManager::instance().AddListener(this, &MissionWidgetView::OnCollect);
    Refresh();
}

void MissionWidgetView::OnFrame() {
    const double passed = engine::World::Current().clock.Delta();
    const bool isIdle = MachineController::Instance().State == MachineState::Idle;
    // Time adds up only while there are two pages. The limit is chosen anew each frame: after 6
    // idle seconds nothing turns yet, but if a spin starts then, 6 is over the limit of 5 and the
    // page turns at once.
    if (_needSwitch && (_time += passed) > (isIdle ? kNoSpinningDuration : kSpinningDuration)) {
        // The clip is chosen by the page that is being left, so the flag may flip only afterwards.
        pageSwitchAnimator->Play(
            _showDaily ? "MWV_Content_Weekly_Rotation_c" : "MWV_Content_Weekly_Rotation");
        _showDaily = !_showDaily;
        _time = 0;
    }
    // The first test keeps a finished timer from counting on, so the bubble is hidden once and not
    // in every later frame.
    if (_bubbleTime > 0 && (_bubbleTime -= passed) <= 0)
        bubble->SetActive(false);
}

void MissionWidgetView::Refresh() {
    const MissionManager& missions = MissionManager::Instance();
    const bool isOpen =
        missions.Inited() && UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest);
    fakeRoot->SetActive(!isOpen);
    root->SetActive(isOpen);
    if (!isOpen)
        return;
    const std::vector<Mission*> daily = missions.GetMissionListByType(MissionFreshType::Daily);
    Mission* weekly = FindWeeklyMission();
    // Only the first daily mission gets a page; an empty list clears it.
    dailyMissionWidget->SetMission(daily.empty() ? nullptr : daily.front());
    weeklyMissionWidget->SetMission(weekly);
    _needSwitch = weekly != nullptr;
    // Flag, timer and animator are reset together. If one kept its old value, the next turn would
    // play the wrong clip or come too early.
    _showDaily = true;
    _time = 0;
    pageSwitchAnimator->Play("Daily");
}

void MissionWidgetView::CheckBet() {
    const MissionManager& missions = MissionManager::Instance();
    std::vector<Mission*> open = missions.GetMissionListByType(MissionFreshType::Daily);
    // Weekly missions count only if one of them has a page here.
    if (_needSwitch)
        std::ranges::copy(missions.GetMissionListByType(MissionFreshType::Weekly), std::back_inserter(open));
    for (const Mission* mission : open) {
        const auto* bet = mission->FindCountHandler<MoreBetCountHandler>();
        // Only a mission in progress with a bet condition can ask for more. If several do, each
        // call overwrites the text, and the last one's bet is what the player reads.
        if (mission->GetState() == MissionState::Doing && bet && !bet->ShouldCountMission(Now()))
            ShowBubble(bet->Bet);
    }
}

void MissionWidgetView::ShowBubble(std::uint64_t credits) {
    bubble->SetActive(true);
    bubbleTipText->text =
        "Raise your bet\nto " + StringUtility::FormatNumberToKMB(credits) + " to unlock\nthe mission.";
    // Starts the five seconds over, so a bubble that is already showing stays for the full time
    // with its new text.
    _bubbleTime = 5;
}
