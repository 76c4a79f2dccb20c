/*
 * Turns a click into an event that asks for the VIP room, without a callback or a machine to stop
 * at.
 */
#include "lobby/billboards/VipMachineBillboard.h"

#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"

COMPONENT_TYPE(VipMachineBillboard, OPERATION(OnClick))

void VipMachineBillboard::OnClick() {
    TovrelEventManager::instance().Raise(
        AskEnterMapRoomEvent{.Room = MapMachineRoom::VIP, .Callback = {}, .LocateAtMachine = {}});
}
