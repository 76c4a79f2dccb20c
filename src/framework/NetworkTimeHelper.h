#pragma once
#include "engine/core/Event.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"
#include "utility/DateTime.h"

#include <optional>
#include <string>

namespace engine {
class WebRequest;
}

// The clock for everything that has a date: the device's clock, corrected by what the game server said last.
// Until it has said something the device's own time counts, and whatever players could gain by a wrong clock
// waits for IsServerTimeGetted(). It asks once a second until it knows, and whenever the player comes back.
class NetworkTimeHelper : public Singleton<NetworkTimeHelper> {
    COMPONENT(NetworkTimeHelper, Singleton<NetworkTimeHelper>)
public:
    NetworkTimeHelper();
    ~NetworkTimeHelper() override;
    void OnCreate() override;
    void OnFrame() override;

    void UpdateServerTime(Callback<bool> updateSuccess = {});      // asks now
    void CheckServerSystemTime(Callback<bool> updateSuccess = {}); // asks if it must and can
    // While one request is under way another ends at once and never calls back.
    engine::Step GetServerSystemTime(Callback<bool> gettingsuccess);

    engine::Event<> ServerTimeStartGottenEvent; // a request begins
    engine::Event<bool> TryGetServerTimeEnd;    // and has ended, with success or not
    engine::Event<> ServerTimeHasGottenEvent;   // with success

    bool IsGettingServerTime() const { return _request != nullptr; }
    bool IsServerTimeGetted() const { return _ntpTimeOffset.has_value(); }
    // The server's time as a clock in the player's time zone shows it. The callback also hears whether it is
    // more than the device's own.
    DateTime GetNowTime(const Callback<bool, DateTime>& canGetServerTimeFunction = {}) const;
    std::uint64_t GetNowTimeStamp() const; // seconds since 1970, UTC
    std::int64_t GetNowTimeStampLong() const { return static_cast<std::int64_t>(GetNowTimeStamp()); }
    static DateTime ConvertIntDateTime(std::int64_t milliseconds); // since 1970

private:
    void OnPause(bool isAway);
    void Ask();

    std::unique_ptr<engine::WebRequest> _request; // while one is under way
    std::optional<std::int64_t> _ntpTimeOffset;   // milliseconds that the device is ahead of the server
    double _nextTry = 0;                          // unscaled
    std::string _lastError;                       // told once, however often it is tried again
};
