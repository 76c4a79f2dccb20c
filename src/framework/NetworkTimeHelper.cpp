#include "framework/NetworkTimeHelper.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "framework/LogUtility.h"
#include "utility/TimeUtility.h"

#include <optional>

using namespace engine;

COMPONENT_TYPE(NetworkTimeHelper)

namespace {

constexpr double kPause = 1;                      // seconds until the next try
constexpr double kTimeLimit = 2;                  // seconds of play
constexpr double kLongestFrame = 0.1;             // a hitch does not use up the limit
constexpr double kLastTime = 253'402'300'799'999; // the end of the year 9999

// The server's milliseconds since 1970; none if the reply is not what it should be.
std::optional<std::int64_t> ReadTimestamp(const std::string& reply) {
    const Json json = Json::parse(reply, nullptr, false);
    const auto found = json.find("Timestamp");
    if (found == json.end() || !found->is_number())
        return std::nullopt;
    const double time = *found;
    return time >= 0 && time <= kLastTime ? std::optional(static_cast<std::int64_t>(time)) : std::nullopt;
}

} // namespace

NetworkTimeHelper::NetworkTimeHelper() = default;
NetworkTimeHelper::~NetworkTimeHelper() = default;

void NetworkTimeHelper::OnCreate() {
    World::Current().input.onPause.Add(this, &NetworkTimeHelper::OnPause);
    World::Current().status.Add(this, "serverTime", [this] { return IsServerTimeGetted(); });
}

void NetworkTimeHelper::OnFrame() {
    if (World::Current().clock.UnscaledTime() >= _nextTry)
        CheckServerSystemTime();
}

void NetworkTimeHelper::OnPause(bool isAway) {
    if (isAway)
        return;
    if (_request)
        Ask(); // the player may have changed the device's clock since the reply to the first
    else
        UpdateServerTime();
}

void NetworkTimeHelper::OnClockSet(std::int64_t milliseconds) {
    _ntpTimeOffset += milliseconds;
    if (World::Current().application.isOnline)
        UpdateServerTime(); // perhaps the clock was wrong before, and is right now
}

void NetworkTimeHelper::UpdateServerTime(Callback<bool> updateSuccess) {
    Start(GetServerSystemTime(std::move(updateSuccess)));
}

void NetworkTimeHelper::CheckServerSystemTime(Callback<bool> updateSuccess) {
    if (!IsServerTimeGetted() && !IsGettingServerTime() && World::Current().application.isOnline)
        UpdateServerTime(std::move(updateSuccess));
}

void NetworkTimeHelper::Ask() {
    _request = std::make_unique<WebRequest>(World::Current().application.serverUrl + "time");
    _request->Send();
}

Step NetworkTimeHelper::GetServerSystemTime(Callback<bool> gettingsuccess) {
    if (_request)
        co_return;
    Ask();
    ServerTimeStartGottenEvent.Raise();
    const Clock& clock = World::Current().clock;
    for (double timer = 0; !_request->IsDone() && timer <= kTimeLimit;) {
        timer += std::min(kLongestFrame, clock.UnscaledDelta());
        co_await NextFrame();
    }

    std::string error = _request->IsDone() ? _request->Error() : "no reply in time";
    const auto time = error.empty() ? ReadTimestamp(_request->Body()) : std::nullopt;
    _isServerTimeGetted = time.has_value();
    if (time)
        _ntpTimeOffset = clock.Utc() - *time;
    else if (error.empty())
        error = "a reply without a time";
    _request.reset();
    _nextTry = clock.UnscaledTime() + kPause;
    if (!error.empty() && error != _lastError)
        LogWarning("GetServerSystemTime: error:", error);
    _lastError = error;

    const bool isKnown = IsServerTimeGetted();
    if (gettingsuccess)
        gettingsuccess(isKnown);
    TryGetServerTimeEnd.Raise(isKnown);
    if (isKnown) {
        LogUtility::Log("Current network time:", TimeUtility::ConvertDateTime2String(GetNowTime()));
        ServerTimeHasGottenEvent.Raise();
    }
}

DateTime NetworkTimeHelper::GetNowTime(const Callback<bool, DateTime>& canGetServerTimeFunction) const {
    const std::int64_t utc = World::Current().clock.Utc();
    const DateTime now = ConvertIntDateTime(utc + Clock::ZoneOffset(utc) - _ntpTimeOffset);
    if (canGetServerTimeFunction)
        canGetServerTimeFunction(IsServerTimeGetted(), now);
    return now;
}

std::uint64_t NetworkTimeHelper::GetNowTimeStamp() const {
    return TimeUtility::ConvertDateToTimeStamp(GetNowTime());
}

DateTime NetworkTimeHelper::ConvertIntDateTime(std::int64_t milliseconds) {
    return DateTime(std::chrono::milliseconds(milliseconds));
}
