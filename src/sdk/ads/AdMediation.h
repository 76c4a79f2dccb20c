#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>

// The service that finds ads and shows them, which on a phone is a library of its own. On a desktop the
// development server names the next ad, and the game itself shows it. A unit is a place for ads of one kind;
// one ad at a time waits for it. What becomes of a show is told in a later frame.
class AdMediation : public SimpleSingleton<AdMediation> {
public:
    void Initialize(const std::string& sdkKey);
    void Load(const std::string& unit);
    bool IsReady(const std::string& unit) const;
    void Show(const std::string& unit); // if one is ready

    engine::Event<> onInitialized;
    engine::Event<const std::string& /*unit*/> onLoaded, onDisplayed, onHidden;
    engine::Event<const std::string& /*unit*/> onReward; // it was watched to its end; before onHidden
    engine::Event<const std::string& /*unit*/, int /*error*/> onLoadFailed, onDisplayFailed;

    // For the screen.
    struct Ad {
        std::string Unit, Name;
    };
    engine::Event<const Ad&> onShow; // the screen answers at once, by one of the next two
    void TellDisplayed();
    void TellUnknown(); // the game has no such ad
    void TellClosed(bool isWatched);
    const Ad* CurrentAd() const { return _current.Name.empty() ? nullptr : &_current; }

private:
    struct Loaded {
        std::string name;     // empty: none
        std::string fault;    // as testers want it; see docs/server.md
        bool isRetry = false; // the last load has failed
        bool isLoading = false;
    };
    void OnAnswer(const std::string& unit, const nlohmann::ordered_json& answer);
    engine::Step Open(std::string unit, std::string name, std::string fault);

    std::string _sdkKey;
    std::map<std::string, Loaded> _units;
    Ad _current; // on screen
    engine::StepHost _steps;
};
