#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

// Asks the consent service at each start what the player has allowed, and tells Facebook. The game starts
// when it has an answer, or when the service has been silent for too long.
class PSSDKManager : public SimpleSingleton<PSSDKManager> {
public:
    void Init();
    bool HaveGotResult() const { return _haveGotResult; }

private:
    void OnRequestAuthSuccess(const nlohmann::ordered_json& answer);

    bool _haveGotResult = false;
    engine::StepHost _steps;
};
