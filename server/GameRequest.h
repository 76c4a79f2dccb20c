#pragma once
#include "server/Routes.h"

#include <map>

namespace server {

// The values of "error" that players' devices act on.
enum Error {
    kOk = 0,
    kInvalidParam = 2,
    kInvalidUser = 4,
    kUserDataConflict = 6,
    kGiftNotExist = 16,
    kGiftRunOut = 17,
    kGiftAlreadyGot = 18,
    kGiftChannel = 19,
    kNoSuchCampaign = 21,
    kCoinNotEnough = 22
};

// Bytes, packed or not. The longest has a picture, written as text, and is a tenth of it.
constexpr std::size_t kLongestRequest = 32'000'000;

// What the game asks the server: a JSON object to a route, and one back. It is carried out whole or changes
// nothing: its body has what the route's example has, or the handler isn't even called, and files are kept
// only if the answer has no "error".
class GameRequest {
public:
    GameRequest(const State& state, Json body) : state(state), body(std::move(body)) {}

    std::string Text(const char* member) const { return body.at(member); }
    Json& File(const std::string& name); // of the data folder, to read and to change
    void KeepFiles() const;

    const State& state;
    const Json body;

private:
    struct OpenFile {
        Json before, now;
    };
    std::map<std::string, OpenFile> _files;
};

// Answers. If it throws std::exception, the answer is kInvalidParam.
using GameHandler = std::function<Json(GameRequest& request)>;
Route ForAnybody(const std::string& path, GameHandler handler, Json example);

// Only for devices of an account, which say who they are.
using AccountHandler = Json (*)(GameRequest& request, Json& account);
Route ForPlayers(const std::string& path, AccountHandler handler, Json example = Json::object());

std::string MakeToken(); // that nobody can guess
// A number from the first on that no member of the object has behind this prefix.
std::string MakeId(const Json& object, const std::string& prefix, std::size_t first);

} // namespace server
