#pragma once
#include "framework/Singleton.h"

#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <string>

// Tells the analytics services what players do. A call is cheap and never fails: whoever has something to
// report does so without asking whether anybody listens. Services know reports and their columns by name, so
// all of them stay as they are, misspelt ones too.
class AnalysisManager : public Singleton<AnalysisManager> {
    COMPONENT(AnalysisManager, Singleton<AnalysisManager>)
public:
    void Init();
    void OnFrame() override;

    void EnterLobby();

    // Events have columns by name, traces a few texts by letter.
    void TrackEvent(const std::string& name, nlohmann::ordered_json columns);
    void TrackEvent(const std::string& name); // without any columns
    void AddDefaultValueToEvent(nlohmann::ordered_json& columns);
    static void AddHourBonusData(nlohmann::ordered_json& columns);

    int CalculateFPS();        // the average since the last report
    static int GetUseMemory(); // MiB
    static std::string GetTrackUserId();

private:
    float _time = 0; // seconds, and frames since the last report
    int _frames = 0;
    bool _isAnalysising = false; // there was a report in this frame: the next one starts the count anew
};
