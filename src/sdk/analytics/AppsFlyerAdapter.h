#pragma once
#include "framework/Singleton.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

// The service that knows from which campaign a player came, and what players of each campaign do.
class AppsFlyerAdapter : public Singleton<AppsFlyerAdapter> {
    COMPONENT(AppsFlyerAdapter, Singleton<AppsFlyerAdapter>)
public:
    void SendEvent(const std::string& eventName); // without values
    void SendEvent(const std::string& eventName, nlohmann::ordered_json values);
    void Login();
    void Registered();
    void TutorialComplete();
    void LevelupAchieved(int level);

    // Where the player came from; empty until the service has told it.
    const std::string& ConversionData() const { return _conversionData; } // as it came, a JSON object
    std::string GetMediaSource() const;
    std::string GetCampaign() const;

private:
    std::string _conversionData;
};
