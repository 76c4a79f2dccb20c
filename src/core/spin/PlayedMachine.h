#pragma once
#include "core/spin/CoreDefine.h"
#include "framework/SimpleSingleton.h"

class CoreMachine;

ENUM(SpinMode, Normal, Auto)
ENUM(SpecialMode, Normal, DoubleWin, FreeMaxBet, PostPauseEffect)

// The machine that is open and its round, for reports and ads, which know no screens. The MachineController
// and its GameData write it; what is said of rounds counts only as long as a machine is open.
struct PlayedMachine : SimpleSingleton<PlayedMachine> {
    std::string Name;            // also of the next one, before it opens
    CoreMachine* Core = nullptr; // null outside of a visit
    ::SpinMode Mode = ::SpinMode::Normal;
    ::SpecialMode Special = ::SpecialMode::Normal;
    std::uint64_t BetAmount = 0, WinAmount = 0; // of the round so far
    ::WinType WinType = ::WinType::None;
};
