/*
 * Decides when the club's windows open by themselves and passes on the daily actions. A change of
 * stage is first kept in _heldBack; ShowHeldBack then tells it once no round is running, and is
 * tried again after each spin and at the end of each scene change. The club's window reports
 * itself through SetOpenedClub, which is how the other club windows know where to be created. Init
 * has to run first, or none of the events arrive.
 */
#include "social/club/ClubViewController.h"

#include "engine/core/Node.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/StartOfDayCountDown.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "social/club/ClubPopViews.h"
#include "social/club/ClubSystemView.h"
#include "social/rules/ClubManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"

#include <utility>

void ClubViewController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &ClubViewController::OnEndFinishedScene);
    events.AddListener(this, &ClubViewController::OnStageChange);
    MachineController& machine = MachineController::Instance();
    machine.EnterMachineEventHandle.Add(this, [this, &machine](const std::string&, CoreMachine&) {
        machine.PostSpinHandler.Add(this, [this](const CoreSpinResult&, const GameData&) { ShowHeldBack(); });
    });
    ClubManager::Instance().OnExperienceCard.Add(this, &ClubGetCardView::TryOpen);
    StartOfDayCountDown::Instance().onStartOfDay.Add(this, [this] { OnClubDailyBonusStateChange.Raise(); });
}

void ClubViewController::OpenClubSystem(bool forceToOpen) {
    // A club that still waits for its turn doesn't count as open, since it reports itself only in
    // Show.
    if (_openedClub || !ClubManager::IsRightTime())
        return;
    // The manager may give no window, and then nothing opens.
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow("Map/ClubSystem/ClubSystemView"))
        window->Get<ClubSystemView>()->OpenWindow(forceToOpen);
}

bool ClubViewController::CloseClubView() {
    if (!_openedClub)
        return false;
    _openedClub->Close();
    return true;
}

ClubSystemView* ClubViewController::OpenedClub() const {
    return _openedClub;
}

void ClubViewController::SetOpenedClub(ClubSystemView* view) {
    _openedClub = view;
}

bool ClubViewController::TryCheckIn() {
    return Tell(ClubManager::Instance().TryCheckIn());
}

bool ClubViewController::TryCollectDailyBonus() {
    return Tell(ClubManager::Instance().TryCollectDailyBonus());
}

bool ClubViewController::TryCollectDailyBonusById(int index) {
    return Tell(ClubManager::Instance().TryCollectDailyBonus(index));
}

// Raises the event only after a real change, so listeners don't redraw for nothing, and hands the
// result back to the caller.
bool ClubViewController::Tell(bool hasChanged) {
    if (hasChanged)
        OnClubDailyBonusStateChange.Raise();
    return hasChanged;
}

// --- what opens by itself

// Credits wait until the player has taken them, so their window comes with every scene.
void ClubViewController::OnEndFinishedScene(const EndFinishedSceneEvent&) {
    ClubCollectRewardPopView::TryOpen();
    ShowHeldBack();
}

// While the game starts, a stage that has only gone back by one is no news.
void ClubViewController::OnStageChange(const ClubStageChangeEvent& event) {
    const bool isStarting = ScenesController::GetCurrSceneName() == ScenesController::StartLoadingSceneName;
    if (isStarting && event.Stage != ClubStage::OutClub)
        return;
    // A newer stage replaces one not yet told: if stages one and two are reached in the same
    // round, the player hears only of stage two. An end of membership found during the start is
    // kept here until the scene is there.
    _heldBack = event.Stage;
    if (!isStarting && !ScenesController::Instance().IsAsyncLoading())
        ShowHeldBack();
}

void ClubViewController::ShowHeldBack() {
    const MachineController& machine = MachineController::Instance();
    // In a machine only the idle state will do; outside of one the state doesn't matter. What is
    // held back stays for the next try.
    if (!_heldBack || (machine.IsPlaying() && machine.State != MachineState::Idle))
        return;
    const ClubManager& club = ClubManager::Instance();
    // Emptied before a window opens, so the same stage isn't told twice.
    const ClubStage stage = *std::exchange(_heldBack, std::nullopt);
    if (stage == ClubStage::OutClub)
        ClubTimeoutPopView::TryOpen();
    else if (stage == ClubStage::ClubStageOne && club.GetDepositCredits() > 0)
        ClubCollectRewardPopView::TryOpen(); // the stage has its turn after it
    else
        ClubBarFullPopView::TryOpen(stage, club.GetStageCountDown(stage));
}
