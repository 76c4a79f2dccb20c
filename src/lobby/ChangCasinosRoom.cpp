/*
 * Switches the lobby between its two rooms and shows on the button where it leads. A click or an
 * AskEnterMapRoomEvent ends in ChangeRoom, which writes the choice to the local records and then
 * raises OnChangeRoomEvent. The button listens to that event too and refreshes itself from the
 * records, so they must be written before the raise.
 */
#include "lobby/ChangCasinosRoom.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "userdata/UserDeviceLocalData.h"

COMPONENT_TYPE(ChangCasinosRoom, FIELD(ShowText), FIELD(_icon), OPERATION(OnChangeRoomClick))

namespace {

bool IsThereAVipRoom() {
    return !MachineUnlockManager::Instance().GetMachineNameListByType(MapMachineType::Vip).empty();
}

} // namespace

bool ChangCasinosRoom::IsInVipRoom() {
    // The stored flag is not enough: without VIP machines the player counts as being in the lobby
    // room even if it is set.
    return UserDeviceLocalData::Instance().ISInVIPMapRoom && IsThereAVipRoom();
}

void ChangCasinosRoom::OnStart() {
    Refresh();
    TovrelEventManager::instance().AddListener(this, &ChangCasinosRoom::OnChangeRoom);
    TovrelEventManager::instance().AddListener(this, &ChangCasinosRoom::OnAskEnterMapRoom);
}

void ChangCasinosRoom::Refresh() {
    // Looked at only at the start and after a room change, not in each frame.
    GetNode().SetActive(IsThereAVipRoom());
    ShowText->text = IsInVipRoom() ? "LOBBY ROOM" : "VIP ROOM";
    _icon->sprite = IsInVipRoom() ? "Images/Icons/machines" : "Images/Icons/vip";
}

void ChangCasinosRoom::OnAskEnterMapRoom(const AskEnterMapRoomEvent& event) {
    // Changes only if the wish and the present room differ: asked for VIP while in VIP, true meets
    // true and nothing happens.
    if ((event.Room == MapMachineRoom::VIP) != IsInVipRoom())
        ChangeRoom();
}

void ChangCasinosRoom::OnChangeRoomClick() {
    // Reported before the change, since IsInVipRoom gives the opposite answer afterwards.
    AnalysisManager::Instance().OnMainMapItemClick(
        IsInVipRoom() ? MainMapItemType::Type_NormalMachine : MainMapItemType::Type_VIPMachine);
    ChangeRoom();
}

void ChangCasinosRoom::ChangeRoom() {
    AudioManager::PlaySound(AudioType::Click);
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    records.ISInVIPMapRoom = !IsInVipRoom();
    records.MapRoomLastStayPos = 0; // a room begins at its first machine
    TovrelEventManager::instance().Raise(OnChangeRoomEvent{
        .InVipRoom = records.ISInVIPMapRoom, .ChangeEndCallback = {}, .IsClickChange = false});
}
