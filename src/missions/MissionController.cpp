/*
 * Connects the mission and pass rules to their windows. Init subscribes to game events and to the
 * PassManager's, whose handlers open windows, show tips or add a billboard. The main window is
 * remembered in _missionView, and GetMissionView decides whether it counts as open; collecting,
 * purchase tips and the pass finish panel all depend on that answer. Smaller panels go through
 * PopTip and receive their data right after they are created.
 */
#include "missions/MissionController.h"

#include "assets/MachineAssetManager.h"
#include "config/LocalizationConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "events/LobbyEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "missions/pass/PassBuyWindow.h"
#include "missions/pass/PassFinalRewardWindow.h"
#include "missions/pass/PassGainFreeRewardWindow.h"
#include "missions/pass/PassIntroWindow.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "missions/window/DailyMissionRewardWindow.h"
#include "missions/window/GainRewardWindow.h"
#include "missions/window/MissionPassContent.h"
#include "missions/window/MissionView.h"
#include "missions/window/WeeklyRewardDetailWindow.h"
#include "ui/billboards/BillBoardBase.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopWindowManager.h"

namespace {

void EnterGameScene(int machineId) {
    const std::string machine = MachineUnlockSettingConfig::Instance().GetMachineNameById(machineId);
    // While a download is needed the machine is not set and no scene is entered; the event only
    // hands over its name.
    if (MachineAssetManager::Instance().ShouldDownload(machine)) { // the lobby shows it coming, and enters
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
        return;
    }
    MachineController::Instance().SetMachineById(machineId);
    ScenesController::Instance().EnterGameScene();
}

template <class Window>
void OpenWindow(const char* path) { // when its turn comes
    // TryPopWindow may give no window, and then this request ends without one.
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow(path))
        window->Get<Window>()->Open();
}

} // namespace

void MissionController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MissionController::OnTargetReached);
    events.AddListener(this, &MissionController::OnPassFinish);
    events.AddListener(this, &MissionController::CheckBillBoard);
    PassManager& pass = PassManager::Instance();
    // The lambdas capture nothing; each only binds a window type to its path. The type has to
    // match the component on the prefab at that path, since Open is called on it.
    pass.Event_ShowIntroWindow.Add(this, [] { OpenWindow<PassIntroWindow>("Map/Mission/PassIntroWindow"); });
    pass.Event_ShowBuyPassWindow.Add(this, [] { OpenWindow<PassBuyWindow>("Map/Mission/PassBuyWindow"); });
    pass.Event_PassLevelChanged.Add(this, &MissionController::OnPassLevelChange);
    pass.Event_PassLevelsBought.Add(
        this, [this](std::uint64_t, std::uint64_t) { TellOfPurchase("passLevelsBought_tip"); });
}

void MissionController::PopMissionWindow(MissionFreshType type) {
    // An open window stays on the page it shows, and the type asked for here is dropped.
    if (GetMissionView())
        return;
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow("Map/Mission/MissionWindow")) {
        _missionView = window->Get<MissionView>();
        _missionView->SwitchToContent(selectedType);
        _missionView->SwitchToContent(type);
        _missionView->Open();
    }
}

void MissionController::CloseMissionWindow() {
    if (MissionView* view = GetMissionView())
        view->Close();
}

MissionView* MissionController::GetMissionView() const {
    // The reference can outlast the time the window is shown, so being set is not enough: the node
    // must be active as well. Callers should ask again each time rather than keep the pointer.
    return _missionView && _missionView->GetNode().IsActive() ? &*_missionView : nullptr;
}

bool MissionController::MayCollect() const {
    // Strictly more than three seconds. _lastCollectTime starts at -10, so even at time 0 the
    // difference is 10 and the first collection is allowed. CollectMission doesn't check this
    // itself; its caller has to.
    return engine::World::Current().clock.Time() - _lastCollectTime > 3;
}

bool MissionController::CollectMission(const Mission& mission) {
    MissionView* window = GetMissionView();
    // The track is told to wait before the payment is tried, and the wait is taken back if nothing
    // was paid. Otherwise a failed attempt would leave it waiting for an animation that nobody
    // starts. Without an open window there is no track to hold.
    if (window)
        window->PassContent().WaitForPassAddLevelAnimation();
    const bool isPaid = MissionManager::Instance().TryCollectMissionReward(mission.GetId());
    if (isPaid)
        _lastCollectTime = engine::World::Current().clock.Time();
    else if (window)
        window->PassContent().ClearWaitForPassAddLevelAnimation();
    return isPaid;
}

void MissionController::ShowGainRewardWindow(const std::vector<MissionTargetRewardData>& targets) {
    PopWindowManager::Instance()
        ->PopTip<GainRewardWindow>("Map/Mission/GainRewardWindow")
        ->SetReward(targets);
}

void MissionController::ShowDailyMissionRewardWindow(Mission& mission, engine::Vec2 star) {
    PopWindowManager::Instance()
        ->PopTip<DailyMissionRewardWindow>("Map/Mission/DailyMissionRewardWindow")
        ->SetMission(mission, star);
}

void MissionController::ShowWeeklyRewardDetailWindow() {
    PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Mission/WeeklyReward/WeeklyRewardDetailWindow");
}

void MissionController::ShowPassGainFreeRewardWindow(const NewMissionTargetData& target) {
    PopWindowManager::Instance()
        ->PopTip<PassGainFreeRewardWindow>("Map/Mission/GainFreeRewardWindow")
        ->SetReward({{&target, /*expansive=*/false}});
}

void MissionController::ShowPassFinalRewardWindow() {
    const PassManager& pass = PassManager::Instance();
    // The second argument is false only if the extra reward is reached and the player has the
    // pass; if either is missing it is true.
    PopWindowManager::Instance()
        ->PopTip<PassFinalRewardWindow>("Map/Mission/PassFinalRewardWindow")
        ->ResetData(pass.GetChestCredits(), !pass.IsReachExtraReward() || !pass.HasPass());
}

void MissionController::GoToMachine(int machineId) {
    ScenesController& scenes = ScenesController::Instance();
    // The window closes in every case, even if no trip follows.
    CloseMissionWindow();
    // From the lobby the machine is entered directly. From another machine the way leads through
    // the lobby, and only while the current one is idle; during a round nothing more happens. The
    // callback holds its own copy of the id, as it can run after this method has returned.
    if (scenes.IsInMainMapScene())
        EnterGameScene(machineId);
    else if (
        MachineController::Instance().Id() != machineId && MachineController::Instance().IsMachineStateIdle())
        scenes.EnterMainMapScene([machineId] { EnterGameScene(machineId); });
}

void MissionController::OnTargetReached(const MissionTargetReachedEvent& event) {
    ShowGainRewardWindow({{event.Target, /*expansive=*/false}});
}

engine::Step MissionController::ShowPassFinishWindow() {
    // The view is looked up anew at each check, so closing the mission window ends the wait just
    // as the end of its animation does.
    co_await engine::Until([this] {
        const MissionView* window = GetMissionView();
        return !window || !window->PassContent().IsWaitingForAnimation();
    });
    PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Mission/PassFinishWindow");
}

void MissionController::OnPassLevelChange() {
    // A level change without the pass shows no tip.
    if (PassManager::Instance().HasPass())
        TellOfPurchase("passBought_tip");
}

void MissionController::CheckBillBoard(const LoadSceneFinishedEvent& event) {
    if (event.SceneName == "MainMapNew" && PassManager::Instance().IsPassOpen())
        BillBoardManager::Instance().Add(
            *UIUtility::CreateObj("Map/Mission/PassBillboard")->Get<BillBoardBase>());
}

void MissionController::TellOfPurchase(const std::string& text) {
    // The tip is left out only if the window is open and shows the season; an open window on
    // another page still gets it.
    if (!GetMissionView() || !GetMissionView()->ShowsSeason())
        CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue(text));
}
