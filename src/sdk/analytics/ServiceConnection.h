#pragma once
#include "engine/core/Step.h"
#include "engine/net/WebClient.h"
#include "engine/net/WebRequest.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>

// The way to the development server, which stands in for all services of analytics. The game never waits for
// them, however fast it plays.
//
// Reports travel in bundles, one at a time. What the server doesn't take is dropped.
class ServiceConnection : public SimpleSingleton<ServiceConnection> {
public:
    void Init();

    // Null without an answer that makes sense.
    void
    Ask(const std::string& route,
        nlohmann::ordered_json body,
        Callback<const nlohmann::ordered_json&> onAnswer);

    // After the last frame, again and again: true once there is nothing left to send.
    bool SendRest();

private:
    engine::Step Run();
    engine::Step
    AskServer(std::string route, std::string body, Callback<const nlohmann::ordered_json&> onAnswer);
    void SendReports();

    engine::WebClient _client;
    std::optional<engine::WebRequest> _bundle;
    engine::StepHost _steps;
};
