/*
 * Sets up a lobby whose two machine lists are both built at the start, so a change of room only
 * switches which one is visible. A machine that has just opened makes the custom room scroll to
 * it. Clicks come from either list through the same callback to MapButtonDown, which sets the
 * machine's name and enters the game scene.
 */
#include "lobby/MapScene.h"

#include "engine/core/Node.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/ChangCasinosRoom.h"
#include "lobby/machines/MapMachineAnimatorController.h"
#include "lobby/machines/MapMachineController.h"
#include "lobby/machines/MapMachineScrollView.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/MachineController.h"
#include "missions/rules/PassManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/SendProfileHelper.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/widgets/SubsectionScrollView.h"
#include "userdata/UserDeviceLocalData.h"

using namespace engine;

COMPONENT_TYPE(MapScene, FIELD(_customRoom), FIELD(_vipRoom))

void MapScene::OnStart() {
    AnalysisManager::Instance().EnterLobby();
    AnalysisManager::Instance().ReportPassLevel(PassManager::Instance().PassLevel());
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM);
    MachineUnlockManager::Instance().InitMapMachineDic();
    Fill(*_customRoom, /*isForVips=*/false);
    Fill(*_vipRoom, /*isForVips=*/true);
    // Comes before EnterRoom below, so that the room flag is already cleared when the first room
    // is chosen.
    if (const std::string& machine = MachineUnlockManager::Instance().NewUnlockMachine; !machine.empty()) {
        UserDeviceLocalData::Instance().ISInVIPMapRoom = false; // it is never one for VIPs
        _customRoom->GetBelow<MapMachineScrollView>()->ForceToScrollMachine(machine, {});
    }
    EnterRoom(ChangCasinosRoom::IsInVipRoom());
    TovrelEventManager::instance().AddListener(this, &MapScene::OnChangeRoom);
}

void MapScene::Fill(Node& room, bool isForVips) {
    auto& list = *UIUtility::CreateObj("Map/MachineList", &room)->Get<MapMachineScrollView>();
    list.Init(
        [this](const std::string& machine) { MapButtonDown(machine); },
        /*startPosition=*/0,
        [](SubsectionScrollViewState) {},
        isForVips);
    std::vector<MapMachineController*> machines;
    // Init has to come before this search, which finds only entries that already exist. An entry's
    // node carries the name of its machine, and StartPlay gets it from there.
    room.GetAllBelow(machines);
    for (const MapMachineController* machine : machines) {
        Node& entry = machine->GetNode();
        UIUtility::CreateObj("Map/MachineIdle", &entry)
            ->Get<MapMachineAnimatorController>()
            ->StartPlay(entry.Name());
    }
}

void MapScene::EnterRoom(bool isForVips) {
    _vipRoom->SetActive(isForVips);
    _customRoom->SetActive(!isForVips);
    // Raised after the switch, so listeners find the right room active.
    TovrelEventManager::instance().Raise(
        EnterMapRoomEvent{isForVips ? MapMachineRoom::VIP : MapMachineRoom::CUSTOM});
}

void MapScene::OnChangeRoom(const OnChangeRoomEvent& event) {
    EnterRoom(event.InVipRoom);
    // Nothing is animated here, so the callback runs at once. It may be empty.
    if (event.ChangeEndCallback)
        event.ChangeEndCallback();
}

void MapScene::MapButtonDown(const std::string& machine) {
    // Only the first click counts, in whichever room. The flag isn't cleared again, so a second
    // click can't change the machine while the scene is on its way.
    if (std::exchange(_buttonHasBeenDown, true))
        return;
    MachineController::Instance().SetMachineName(machine);
    ScenesController::Instance().EnterGameScene();
    SendProfileHelper::ForceSendProfile();
}
