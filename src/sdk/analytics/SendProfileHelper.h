#pragma once
#include "framework/SimpleSingleton.h"

#include <optional>

// Decides when the player's profile is worth sending again.
class SendProfileHelper : public SimpleSingleton<SendProfileHelper> {
public:
    void SendProfile(); // unless this has sent it in the last five minutes
    static void ForceSendProfile();

private:
    std::optional<double> _sendProfileTime; // real time
};
