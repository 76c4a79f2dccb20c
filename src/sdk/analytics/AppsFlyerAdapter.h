#pragma once
#include "engine/core/Event.h"
#include "framework/Singleton.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>

struct IAPCatalogData;
struct IAPData;

// The service that knows from which campaign a player came, and what players of each campaign do. Links of a
// campaign open the game, too; what they bring is for the service to say.
class AppsFlyerAdapter : public Singleton<AppsFlyerAdapter> {
    COMPONENT(AppsFlyerAdapter, Singleton<AppsFlyerAdapter>)
public:
    void Init(); // when the service for traces is ready

    void SendEvent(const std::string& eventName); // without values
    void SendEvent(const std::string& eventName, nlohmann::ordered_json values);
    void Login();
    void Registered();
    void TutorialComplete();
    void LevelupAchieved(int level);
    void SendPurchase(const std::string& eventName, const IAPCatalogData& item);
    void Purchase(const IAPData& purchase); // of what the catalogue still has

    // Where the player came from; empty until the service has told it.
    const std::string& ConversionData() const { return _conversionData; } // as it came, a JSON object
    std::string GetMediaSource() const;
    std::string GetCampaign() const;

    engine::Event<> onLink; // it has told what a link brings
    // What the link brings, until it is reset; empty if there is nothing.
    std::string GetDeepLinkValueWithKey(const std::string& key) const;
    void ResetDeepLinkValueWithKey(const std::string& key) { _deepLinkParameters.erase(key); }

private:
    void AskAboutLink(const std::string& link); // empty without one
    void OnAnswer(const nlohmann::ordered_json& answer);

    std::string _conversionData;
    std::map<std::string, std::string> _deepLinkParameters;
};
