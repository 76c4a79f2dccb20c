#pragma once
#include "engine/core/Event.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"
#include "utility/DateTime.h"

#include <string>

namespace engine {
class WebRequest;
}

// The clock for everything that has a date: the device's clock, corrected by what the game server said last.
// Until it has said something the device's own time counts, and whatever players could gain by a wrong clock
// waits for IsServerTimeGetted(). It asks once a second until it knows, and whenever the player comes back.
// Only an answer makes the time leap: else a wrong clock would end seasons that still run.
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

    // Somebody has set the device's clock forward by so many milliseconds, or back by a negative number.
    void OnClockSet(std::int64_t milliseconds);

    engine::Event<> ServerTimeStartGottenEvent; // a request begins
    engine::Event<bool> TryGetServerTimeEnd;    // and has ended, with success or not
    engine::Event<> ServerTimeHasGottenEvent;   // with success

    bool IsGettingServerTime() const { return _request != nullptr; }
    bool IsServerTimeGetted() const { return _isServerTimeGetted; }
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
    std::int64_t _ntpTimeOffset = 0;              // milliseconds that the device's clock is ahead of this one
    bool _isServerTimeGetted = false;
    double _nextTry = 0;    // unscaled
    std::string _lastError; // told once, however often it is tried again
};
