#pragma once
#include "framework/Callback.h"

#include <string>
#include <vector>

enum class MapMachineRoom { VIP, CUSTOM };

// Ask the lobby to show a machine.
struct ScrollToEvent {
    std::string MachineName;
};
struct ScrollAndClickEvent { // and to open it
    std::string MachineName;
};
struct AskSlideToMachinePosEvent { // raised by nobody
    std::string MachineName;
    ::Callback<> Callback;           // when it is there
    bool AbandonIfNeedChangeMapRoom; // rather than change the room
    bool CancleSlideWhenEnterRoom;
};
struct AskEnterMapRoomEvent {
    MapMachineRoom Room;
    ::Callback<> Callback; // when the room shows the machine
    std::string LocateAtMachine;
};

struct EnterMapRoomEvent {
    MapMachineRoom Room;
};
struct OnChangeRoomEvent { // asks for the VIP room or the normal one
    bool InVipRoom;
    Callback<> ChangeEndCallback;
    bool IsClickChange; // the player's own wish
};

struct MachineUnlockEvent {}; // something has changed that may unlock machines
struct AskUnlockMachineEvent {
    std::vector<std::string> UnlockNameList; // open now, or announced; those on screen show it
};
struct LockEnterMachineEvent { // raised by nobody
    bool isLock;
};

struct RefreshMapMachinesEvent {}; // asks for a new list of machines
struct MainMapMachineActiveEvent {
    bool Show; // false while another view covers the whole lobby
};
