/*
 * Runs a lobby with one machine list at a time, which is built anew for each change of room. A
 * wish to go to a machine in the other room becomes a room change with the scroll as its callback.
 * ChangeRoom swaps the list behind the closed curtain and then runs the callbacks that have
 * gathered. A click that CantEnterMachine lets through stores the position and room and enters the
 * game scene.
 */
#include "lobby/MapSceneNew.h"

#include "ads/rules/ADSShowManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/TouchTarget.h"
#include "events/AccountEvents.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/ChangCasinosRoom.h"
#include "lobby/machines/MapMachineScrollView.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/MachineController.h"
#include "missions/rules/PassManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/SendProfileHelper.h"
#include "store/StoreController.h"
#include "ui/audio/AudioManager.h"
#include "ui/billboards/BillBoard.h"
#include "ui/effects/ChangeCasinosCurtain.h"
#include "ui/scenes/ScenesController.h"
#include "ui/widgets/SubsectionScrollView.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserDeviceLocalData.h"

#include <utility>

using namespace engine;

COMPONENT_TYPE(
    MapSceneNew, FIELD(_listParent), FIELD(_billBoard), FIELD(_input), FIELD(_listTemplate), FIELD(_curtain))

void MapSceneNew::OnStart() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    // Saves only when the flag was set, so later visits write nothing here.
    if (records.IsNewGame) {
        records.IsNewGame = false;
        records.Save();
    }
    AnalysisManager::Instance().EnterLobby();
    AnalysisManager::Instance().ReportPassLevel(PassManager::Instance().PassLevel());
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM);
    RefreshScrollView();
    // During an asynchronous load the list stays invisible until OnEndFinishedScene sets alpha
    // back to 1.
    _listParent->alpha = ScenesController::Instance().IsAsyncLoading() ? 0 : 1; // until they come in

    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MapSceneNew::OnEndFinishedScene);
    events.AddListener(this, &MapSceneNew::OnScrollTo);
    events.AddListener(this, &MapSceneNew::OnScrollAndClick);
    events.AddListener(this, &MapSceneNew::OnChangeRoom);
    events.AddListener(this, &MapSceneNew::OnMachineActive);
    events.AddListener(this, &MapSceneNew::OnRefreshMachines);
    events.AddListener(this, &MapSceneNew::OnUserDataLoad);
    events.Raise(SaveUserDataToServerEvent());
}

void MapSceneNew::OnFrame() {
    // Asks for the width in each frame, so the list follows if the billboard changes its size.
    _mapMachineScrollView->SetContainerOffset(_billBoard->Width());
}

void MapSceneNew::RefreshScrollView() {
    // There is no list yet on the first call.
    if (_mapMachineScrollView)
        _mapMachineScrollView->GetNode().Destroy();
    _input->takesTouches = true; // the old list may have been on its way
    MachineUnlockManager::Instance().InitMapMachineDic();
    _mapMachineScrollView = UIUtility::CreateObj(_listTemplate, _listParent)->Get<MapMachineScrollView>();
    _mapMachineScrollView->GetNode().SetSiblingIndex(0); // below the billboards
    // Set here too, so that the new list needn't wait for the next frame.
    _mapMachineScrollView->SetContainerOffset(_billBoard->Width());
    _mapMachineScrollView->Init(
        [this](const std::string& machine) { MapButtonDown(machine); },
        UserDeviceLocalData::Instance().MapRoomLastStayPos,
        [this](SubsectionScrollViewState state) {
            // While a forced scroll runs, touches are off, so the player can't pull against it.
            _input->takesTouches = state != SubsectionScrollViewState::ForceScrolling;
        },
        ChangCasinosRoom::IsInVipRoom());
}

void MapSceneNew::ScrollToMaahcine(const std::string& machine) {
    // Looks up the list when it runs, not when it is made. After a change of room it therefore
    // scrolls the new list, not the one that was destroyed. The click follows once the scroll has
    // ended.
    const auto scroll = [this, machine] {
        _mapMachineScrollView->ForceToScrollMachine(
            machine, [this, machine] { _mapMachineScrollView->TryClickMapMachine(machine); });
    };
    const bool isForVips = MachineUnlockSettingConfig::Instance().IsVipMachine(machine);
    if (isForVips == ChangCasinosRoom::IsInVipRoom()) {
        // A change under way may be about to replace the list, so the scroll waits in the queue
        // with the others.
        if (_changeOfRoom.IsRunning())
            _changeRoomEndCallbacks.push_back(scroll);
        else
            scroll();
        return;
    }
    // Set before the event, because the new list is built for the room that IsInVipRoom reports.
    // For a VIP machine wanted from the custom room: the flag turns true, the curtain closes, the
    // VIP list is built, the curtain opens, then come scroll and click.
    UserDeviceLocalData::Instance().ISInVIPMapRoom = isForVips;
    TovrelEventManager::instance().Raise(
        OnChangeRoomEvent{.InVipRoom = isForVips, .ChangeEndCallback = scroll, .IsClickChange = false});
}

void MapSceneNew::OnChangeRoom(const OnChangeRoomEvent& event) {
    if (event.ChangeEndCallback)
        _changeRoomEndCallbacks.push_back(event.ChangeEndCallback);
    // A new change replaces one that is still running. Callbacks of the stopped one stay in the
    // queue and run at the end of the new one.
    _changeOfRoom.Stop();
    _changeOfRoom = Start(ChangeRoom());
}

// If the player goes to a machine meanwhile, the next scene brings the overlay back.
Step MapSceneNew::ChangeRoom() {
    PopWindowManager::Instance()->SetOverLayViewActive(false);
    co_await _curtain->CloseCurtain();
    RefreshScrollView();
    co_await _curtain->OpenCurtain();
    PopWindowManager::Instance()->SetOverLayViewActive(true);
    // Empties the queue before the first call, so a callback that queues another doesn't alter the
    // list being walked, and none runs twice.
    for (const Callback<>& callback : std::exchange(_changeRoomEndCallbacks, {}))
        callback();
}

bool MapSceneNew::CantEnterMachine() const {
    // One of these is enough to refuse: a machine already chosen, an open window, an ad, a scene
    // that is loading or a tip of the store.
    return _buttonHasBeenDown || WindowManager::Instance().IsThereOpeningWindow() ||
        ADSShowManager::Instance().IsPlaying() || ScenesController::Instance().IsAsyncLoading() ||
        StoreController::Instance().IsAtLeastOneTipShow();
}

void MapSceneNew::MapButtonDown(const std::string& machine) {
    if (CantEnterMachine())
        return;
    // Set only after the check, so a refused click can be repeated. From here on no other machine
    // can be chosen.
    _buttonHasBeenDown = true;
    MachineController::Instance().SetMachineName(machine);
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    // Stored before the scene changes; RefreshScrollView gives it to the next list as its start.
    // The room is taken from the machine, not from what is on screen.
    records.MapRoomLastStayPos = _mapMachineScrollView->GetCurPosition();
    records.ISInVIPMapRoom = MachineUnlockSettingConfig::Instance().IsVipMachine(machine);
    records.Save();
    ScenesController::Instance().EnterGameScene();
    SendProfileHelper::ForceSendProfile();
}

void MapSceneNew::OnEndFinishedScene(const EndFinishedSceneEvent&) {
    _listParent->alpha = 1;
    _mapMachineScrollView->Enter();
}

void MapSceneNew::OnScrollTo(const ScrollToEvent& event) {
    // An empty name means the start of the current list. OnScrollAndClick ignores one instead.
    if (event.MachineName.empty())
        _mapMachineScrollView->ForceToScrollFirst();
    else
        ScrollToMaahcine(event.MachineName);
}

void MapSceneNew::OnScrollAndClick(const ScrollAndClickEvent& event) {
    if (!event.MachineName.empty())
        ScrollToMaahcine(event.MachineName);
}

void MapSceneNew::OnMachineActive(const MainMapMachineActiveEvent& event) {
    // Switches the parent, not the list, so a list that is rebuilt meanwhile stays hidden as well.
    _listParent->SetActive(event.Show);
}
