#pragma once
#include "framework/Callback.h"

#include <string>

struct ActivityData;
enum class ActivityType;
enum class PayMachineDisplayState;

struct ActivityStateChangeEvent { // a timed event has opened or closed
    ::ActivityType ActivityType;
    const ::ActivityData* ActivityData; // until the raise ends
    bool IsOpening;
    bool IsFirstOpen; // for this player
};

struct PayMachineStateRefreshEvent { // of the machine that a payment unlocks
    PayMachineDisplayState state;
};

struct StartCollectSpinCardEvent { // asks to show the cards that a spin has won; raised by nobody
    Callback<> EffectEnd;
};

struct MomentsItemChangeEvent {
    std::string CampaignId;
};
struct MomentsExchangeEvent { // the player has exchanged moments for a reward
    std::string CampaignId;
};
