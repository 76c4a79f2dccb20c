#pragma once
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

// The service for crash reports and for properties by which players are told apart. Before it has started it
// takes nothing.
class FireBaseAdapter : public SimpleSingleton<FireBaseAdapter> {
public:
    void InitFirebase();
    void SetUDID(); // the game server has given the player an id

    // What belongs to a crash that may follow.
    void Log(const std::string& line);

    // Texts by name; null clears one. False if nothing was taken.
    bool SetUserProperties(const nlohmann::ordered_json& properties);
    void TryToSetAllUserProperties(); // not more than twice in a run

private:
    void RefreshUDID();

    bool _isAvailable = false;
    int _userPropertiesSent = 0;
};
