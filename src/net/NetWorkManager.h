#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace engine {
class WebRequest;
}

// Requests to other servers than that of the game. Time limits are seconds.
namespace NetWorkManager {

using Texts = std::vector<std::pair<std::string, std::string>>;
// Hears whether a sound reply has come. The request ends with the call.
using Result = Callback<bool, const engine::WebRequest&>;

engine::Step GetRequest(std::string host, Result resultAction, Texts headers, Texts param, int timeout);
engine::Step PostRequest(std::string url, Result resultAction, Texts headers, Texts bodies, int timeout);

// The name of the picture in the atlas, or an empty one. It is downloaded once.
engine::Step RequestWebSprite(std::string url, Callback<const std::string&> resultAction, int timeout);

std::string SpilceGetUrl(const std::string& host, const Texts& param);     // nothing is escaped
std::map<std::string, std::string> ParseResponse(const std::string& json); // its members, as JSON

} // namespace NetWorkManager
