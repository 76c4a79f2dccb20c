#include "shell/WallClock.h"

#include "engine/core/BootClock.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"

#include <curl/curl.h>

#include <chrono>
#include <cmath>
#include <stdexcept>

using engine::Json;

namespace {

// Of the computer, in milliseconds since 1970.
std::int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::size_t Append(const char* data, std::size_t /*one*/, std::size_t size, std::string* text) {
    text->append(data, size);
    return size;
}

// Waits for the reply, unlike the game's own requests: the game may not go on before the clocks agree.
Json AskServer(const std::string& url, const std::string& change) {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(curl_easy_init(), curl_easy_cleanup);
    std::string reply;
    curl_easy_setopt(request.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(request.get(), CURLOPT_NOPROXY, "localhost,127.0.0.1");
    curl_easy_setopt(request.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request.get(), CURLOPT_TIMEOUT, 5L);
    curl_easy_setopt(request.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, Append);
    curl_easy_setopt(request.get(), CURLOPT_WRITEDATA, &reply);
    if (!change.empty())
        curl_easy_setopt(request.get(), CURLOPT_POSTFIELDS, change.c_str());
    const CURLcode result = curl_easy_perform(request.get());
    Json json = Json::parse(reply, nullptr, false);
    if (result != CURLE_OK || !json.is_object())
        throw std::runtime_error("the clock of the server cannot be set at " + url);
    return json;
}

} // namespace

WallClock::WallClock(std::string serverUrl)
    : _boot(Now() - engine::SinceBoot()), _serverUrl(std::move(serverUrl)) {}

std::int64_t WallClock::Follow() {
    const std::int64_t now = Now(), boot = now - engine::SinceBoot();
    engine::World::Current().clock.SetUtc(now + _moved);
    return boot - std::exchange(_boot, boot);
}

void WallClock::Move(double seconds) {
    const std::int64_t milliseconds = std::llround(seconds * 1000);
    engine::Clock& clock = engine::World::Current().clock;
    _moved += milliseconds;
    clock.SetUtc(clock.Utc() + milliseconds);
    TellServer();
}

void WallClock::TellServer() {
    if (_serverUrl.empty())
        return;
    const std::string url = _serverUrl + "control";
    if (!_serverBefore)
        _serverBefore = AskServer(url, "").value("clock", 0.0);
    const double ahead = static_cast<double>(engine::World::Current().clock.Utc() - Now()) / 1000;
    AskServer(url, Json{{"clock", *_serverBefore + ahead}}.dump());
}
