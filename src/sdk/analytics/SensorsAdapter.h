#pragma once
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

// The service for events with columns, and for the players' profiles. Until it has started, what it gets is
// dropped. Columns are members of an object: texts, numbers and truth values; dates are ISO 8601.
class SensorsAdapter : public SimpleSingleton<SensorsAdapter> {
public:
    void
    Init(const std::string& channel, const std::string& codename, bool isDebug, const std::string& version);
    void SetUserId(const std::string& udid);

    bool IsInit() const { return _isInit; }

    void TrackEvent(const std::string& eventName, nlohmann::ordered_json columns);
    void TrackEvent(const std::string& eventName); // without any columns
    void SetProfile(const std::string& name, const std::string& value);
    void SetDicProfile(nlohmann::ordered_json properties);
    void TrackInstallation();

private:
    bool _isInit = false;
};
