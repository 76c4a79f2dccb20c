/*
 * Sends requests to any address and loads pictures into the atlas. GetRequest and PostRequest
 * prepare the address or body and leave the rest to Request, which reports success and failure
 * through the same callback. RequestWebSprite goes through NetWorkHelper instead and uses the
 * address as the picture's name in the atlas.
 */
#include "net/NetWorkManager.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "net/NetWorkHelper.h"

using namespace engine;

namespace {

// Takes its parameters by value, since the coroutine goes on after the caller's own strings may be
// gone.
Step Request(
    std::string url,
    std::optional<std::string> body,
    NetWorkManager::Result resultAction,
    NetWorkManager::Texts headers,
    int timeout) {
    WebRequest request(url, std::move(body));
    for (const auto& [name, value] : headers)
        request.AddHeader(name, value);
    // The request keeps this limit itself; no frames are counted as in NetWorkHelper.
    request.SetTimeLimit(timeout);
    const bool isSound = co_await request.Send();
    if (resultAction)
        resultAction(isSound, request);
}

} // namespace

Step NetWorkManager::GetRequest(
    std::string host, Result resultAction, Texts headers, Texts param, int timeout) {
    return Request(
        SpilceGetUrl(host, param), std::nullopt, std::move(resultAction), std::move(headers), timeout);
}

Step NetWorkManager::PostRequest(
    std::string url, Result resultAction, Texts headers, Texts bodies, int timeout) {
    Json body = Json::object();
    // Values are sent as JSON strings, numbers too. Of a repeated name the last value stays, and
    // no bodies at all give "{}".
    for (const auto& [name, value] : bodies)
        body[name] = value;
    return Request(std::move(url), body.dump(), std::move(resultAction), std::move(headers), timeout);
}

Step NetWorkManager::RequestWebSprite(
    std::string url, Callback<const std::string&> resultAction, int timeout) {
    if (World::Current().atlas.Exists(url)) {
        resultAction(url);
        co_return;
    }
    const auto onPicture = [url, resultAction](const Picture& picture, const std::string& /*file*/) {
        // Must come before the callback, which may use the name at once.
        World::Current().atlas.Add(url, picture);
        resultAction(url);
    };
    const Callback<> onFailure = [resultAction] { resultAction(""); };
    co_await NetWorkHelper::GetDownloadingPicture(url, onPicture, onFailure, timeout);
}

std::string NetWorkManager::SpilceGetUrl(const std::string& host, const Texts& param) {
    std::string url = host;
    // While the address is still as long as the host, this is the first parameter: "h" with a=1
    // and b=2 gives "h?a=1&b=2". The host must not bring a query of its own.
    for (const auto& [name, value] : param)
        url += (url.size() == host.size() ? "?" : "&") + name + "=" + value;
    return url;
}

std::map<std::string, std::string> NetWorkManager::ParseResponse(const std::string& json) {
    std::map<std::string, std::string> members;
    const Json object = Json::parse(json, nullptr, /*allow_exceptions=*/false);
    if (object.is_object()) {
        // dump keeps the quotes of strings: {"a":"x","b":1} gives "x" with its quotes for a, and 1
        // for b. Text that isn't a JSON object gives an empty map.
        for (const auto& [name, value] : object.items())
            members[name] = value.dump();
    }
    return members;
}
