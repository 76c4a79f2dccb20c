#pragma once
#include "framework/SimpleSingleton.h"

// Whether the game was started for testers: only then does it open what players never see.
struct TesterMode : SimpleSingleton<TesterMode> {
    bool isOn = false;
};
