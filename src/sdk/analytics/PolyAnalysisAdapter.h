#pragma once
#include "framework/Singleton.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

// The service for traces: short codes, with texts by one letter each. Until it is ready, what it gets is
// dropped.
class PolyAnalysisAdapter : public Singleton<PolyAnalysisAdapter> {
    COMPONENT(PolyAnalysisAdapter, Singleton<PolyAnalysisAdapter>)
public:
    void Init();

    std::string GetUserID() const; // of the service; empty until it is ready

    bool TryTraceKey(const std::string& key);
    bool TryTraceString(const std::string& key, const std::string& value);
    bool TryTraceDictionary(const std::string& key, nlohmann::ordered_json fields); // not if they hold "key"

    void TryGuestLogin(const std::string& playerId);
    void TryFaceBookLogin(const std::string& playerId, const std::string& openToken);
    void TryAppleLogin(const std::string& playerId, const std::string& token);

    // What the attribution service has told.
    void SetAFID(const std::string& id);
    void OnGetConversionData(nlohmann::ordered_json data);

private:
    void OnPause(bool isAway) { TryTraceKey(isAway ? "Inactive" : "Active"); }
    void ReportLogin(const std::string& name, const std::string& playerId);

    bool _isInited = false;
};
