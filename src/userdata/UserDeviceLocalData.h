#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>
#include <string>

// What belongs to this device, whoever plays on it.
class UserDeviceLocalData : public SimpleSingleton<UserDeviceLocalData> {
public:
    bool IsMusicOn = true, IsSoundOn = true;
    std::uint64_t BetNumber = 0; // the last bet
    std::string versionName;     // of the game, as last started

    void Save() {}
};
