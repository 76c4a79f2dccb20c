/*
 * Carries JSON to the game server and back. UniversalNetCall turns the object into text,
 * EasyNetCall sends it and waits frame by frame, and GetResultInRequest unpacks the answer, whose
 * "error" then decides between the callbacks. GetDownloadingPicture shares the wait, but reads the
 * body as a picture.
 */
#include "net/NetWorkHelper.h"

#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "engine/view/Picture.h"
#include "events/AccountEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "net/ServerConfig.h"
#include "utility/Compress.h"

#include <stdexcept>

using namespace engine;

// Joined as they are: routes such as "mail/get" have no leading slash, so serverUrl has to end
// with one.
std::string ServerConfig::GameServerUrl(const std::string& path) {
    return World::Current().application.serverUrl + path;
}

bool NetWorkHelper::NetworkCanReach() {
    return World::Current().application.isOnline;
}

WebRequest
NetWorkHelper::MakeRequest(const std::string& url, const std::optional<std::string>& body, bool compress) {
    // Without a body there is nothing to pack, and the headers below must not announce it.
    compress = compress && body;
    WebRequest request(url, compress ? Compress::CompressString(*body) : body);
    if (compress) {
        request.AddHeader("Accept-Encoding", "application/gzip");
        request.AddHeader("Content-Encoding", "application/gzip");
        request.AddHeader("content-type", "application/json");
    }
    return request;
}

Step NetWorkHelper::EasyNetCall(
    double timeOutTime,
    std::string url,
    Callback<const WebRequest&> resultAction,
    Callback<> errorAction,
    std::optional<std::string> body,
    bool compress) {
    WebRequest request = MakeRequest(url, body, compress);
    request.Send();
    const Clock& clock = World::Current().clock;
    // The limit adds up the clock's deltas, so it is checked once a frame and can be overrun by
    // about one frame. A request that finishes in that last frame still counts as answered.
    for (double waited = 0; !request.IsDone() && waited <= timeOutTime; waited += clock.Delta())
        co_await NextFrame();
    if (request.IsDone() && request.Error().empty())
        resultAction(request);
    else if (errorAction)
        errorAction();
}

std::string NetWorkHelper::GetResultInRequest(const WebRequest& request) {
    const std::string& body = request.Body();
    // The header alone proves nothing, as the body may have been unpacked on the way and the
    // header kept. Only a body that also begins with gzip's two magic bytes is unpacked.
    if (request.Header("Content-Encoding").find("gzip") == std::string::npos || !body.starts_with("\x1F\x8B"))
        return body;
    try {
        return Compress::Decompress(body);
    } catch (const std::runtime_error&) {
        // Packed data that can't be read goes back raw. For UniversalNetCall it then fails to
        // parse and ends as an error with null.
        return body;
    }
}

Step NetWorkHelper::UniversalNetCall(
    double timeOutTime,
    std::string functionName,
    Json sendDic,
    Callback<const Json&> resultAction,
    Callback<const Json*> errorAction,
    bool compress) {
    // contains comes first because [] would add a null "UDID" to a request that has none. Such a
    // request is sent.
    if (sendDic.contains("UDID") && sendDic["UDID"] == "") {
        LogUtility::Log("UDID is null so don't send the request and return error");
        errorAction(nullptr);
        TovrelEventManager::instance().Raise(CallServerUDIDISNullEvent());
        co_return;
    }
    const Callback<> onFailure = [=] { errorAction(nullptr); };
    const Callback<const WebRequest&> onReply = [=](const WebRequest& request) {
        // Without exceptions a broken text gives a discarded value, which is no object and so
        // fails the test below.
        const Json reply = Json::parse(GetResultInRequest(request), nullptr, /*allow_exceptions=*/false);
        // The order matters: on a const object [] may be used only for a member that exists.
        const bool makesSense = reply.is_object() && reply.contains("error") && reply["error"].is_number();
        // {"error":0} goes to resultAction, {"error":6} to errorAction with the reply, and
        // {"error":"6"} to errorAction with null. The reply is gone after the callback, so whoever
        // needs it later must copy it.
        if (makesSense && reply["error"].get<int>() == static_cast<int>(ServerErrorCode::ok))
            resultAction(reply);
        else
            errorAction(makesSense ? &reply : nullptr);
    };
    co_await EasyNetCall(
        timeOutTime, ServerConfig::GameServerUrl(functionName), onReply, onFailure, sendDic.dump(), compress);
}

Step NetWorkHelper::GetDownloadingPicture(
    std::string url, Callback<const Picture&, const std::string&> result, Callback<> error, double timeout) {
    if (url.empty())
        co_return;
    const Callback<const WebRequest&> onReply = [=](const WebRequest& request) {
        Picture picture;
        try {
            picture = ReadPicture(request.Body());
        } catch (const std::runtime_error& reason) {
            // What follows the address can be a token.
            LogWarning(url.substr(0, url.find('?')), " is no picture: ", reason.what());
            if (error)
                error();
            // Without this return, result would be called as well, with an empty picture.
            return;
        }
        result(picture, request.Body());
    };
    co_await EasyNetCall(timeout, url, onReply, error);
}
