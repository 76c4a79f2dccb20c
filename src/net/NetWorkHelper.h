#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <string>

namespace engine {
struct Picture;
class WebRequest;
} // namespace engine

// What the game server answers with its "error".
ENUM(
    ServerErrorCode,
    ok,
    notInCache,
    invalidParam,
    redisError,
    invalidUser,
    dbError,
    userDataConflict, // the server has another copy of the player's data
    unknown,
    rpcDown,
    rpcProto,
    userDataUnchanged,
    waitSysInit,
    invalidState,
    locked,
    timeout,
    giftNotExist = 16,
    giftRunOut,
    giftAlreadyGot,
    giftChannel,
    momentsExchanging,
    momentsNoSuchCampaign,
    momentsCoinNotEnough)

// Requests to the game server: a JSON object to a route, and one back. Each calls exactly one of its
// callbacks and then ends. Time limits are seconds of play.
namespace NetWorkHelper {

bool NetworkCanReach();

// A POST if there is a body, else a GET.
engine::WebRequest
MakeRequest(const std::string& url, const std::optional<std::string>& body, bool compress = false);
engine::Step EasyNetCall(
    double timeOutTime,
    std::string url,
    Callback<const engine::WebRequest&> resultAction,
    Callback<> errorAction,
    std::optional<std::string> body = std::nullopt,
    bool compress = false);
std::string GetResultInRequest(const engine::WebRequest& request); // the reply, unpacked

// A reply with another error than 0 goes to errorAction; so does null, if there was none that makes sense. A
// player whom the server doesn't know yet, with an empty "UDID", sends nothing.
engine::Step UniversalNetCall(
    double timeOutTime,
    std::string functionName,
    nlohmann::ordered_json sendDic,
    Callback<const nlohmann::ordered_json&> resultAction,
    Callback<const nlohmann::ordered_json*> errorAction,
    bool compress = false);

// Without an address nothing happens. The result is the picture, and its file as it came.
engine::Step GetDownloadingPicture(
    std::string url,
    Callback<const engine::Picture&, const std::string&> result,
    Callback<> error,
    double timeout);

} // namespace NetWorkHelper
