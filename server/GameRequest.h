#pragma once
#include "server/Routes.h"

#include <httplib.h>

#include <functional>

namespace server {

// What the routes of the game server share: a JSON object, and one back with an "error".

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

void Answer(httplib::Response& response, Error error, Json members = Json::object());
// Carries out what the unpacked body asks for. If that throws std::exception, the answer is kInvalidParam.
using BodyAction = std::function<void(const Json& body)>;
void WithBody(const httplib::Request& request, httplib::Response& response, const BodyAction& action);

std::string MakeToken(); // that nobody can guess

// A file of the data folder, for testers to read and change.
class Record {
public:
    Record(const State& state, const std::string& name);
    void Save() const;

    Json all = Json::object();

private:
    const std::string _path;
};

// For routes that only devices of an account may use: carries out what one asks for, and keeps what has
// become of the account.
using AccountAction = std::function<void(const Json& body, Json& account)>;
void ForAccount(
    State& state, const httplib::Request& request, httplib::Response& response, const AccountAction& action);

} // namespace server
