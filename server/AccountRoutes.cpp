#include "server/AccountRoutes.h"

#include <httplib.h>

#include <fstream>
#include <random>

namespace server {
namespace {

// The values of "error" that players' devices act on.
enum Error { kOk = 0, kInvalidParam = 2, kInvalidUser = 4, kUserDataConflict = 6 };

// All accounts by their id, as they are in the file. What has changed is written at the end.
class Accounts {
public:
    explicit Accounts(const State& state) : _path(state.dataFolder + "/accounts.json") {
        std::ifstream file(_path);
        if (file)
            all = Json::parse(file);
    }
    void Save() const {
        std::ofstream(_path + ".new") << all.dump(1);
        std::filesystem::rename(_path + ".new", _path);
    }

    Json all = Json::object();

private:
    const std::string _path;
};

bool Contains(const Json& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

std::string MakeToken() {
    std::random_device random;
    char token[33];
    std::snprintf(token, sizeof token, "%08x%08x%08x%08x", random(), random(), random(), random());
    return token;
}

Json ReadBody(const httplib::Request& request) {
    if (!request.body.starts_with("\x1F\x8B"))
        return Json::parse(request.body);
    std::string text;
    httplib::detail::gzip_decompressor unpacker;
    const bool isWhole = unpacker.decompress(
        request.body.data(), request.body.size(), [&text](const char* data, std::size_t size) {
            text.append(data, size);
            return true;
        });
    if (!isWhole)
        throw std::runtime_error("damaged gzip");
    return Json::parse(text);
}

void Answer(httplib::Response& response, Error error, Json members = Json::object()) {
    members["error"] = error;
    response.set_content(members.dump(), "application/json");
}

// Carries out what a device of the account asks for.
template <class Action>
void ForAccount(State& state, const httplib::Request& request, httplib::Response& response, Action action) {
    try {
        const Json body = ReadBody(request);
        Accounts accounts(state);
        const auto account = accounts.all.find(body.at("UDID").get<std::string>());
        if (account == accounts.all.end() || body.value("Token", "") != (*account)["Token"]) {
            Answer(response, kInvalidUser);
            return;
        }
        action(body, *account);
        accounts.Save();
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

} // namespace

// The first social account that a guest logs in with takes over the guest's own.
void RegisterUid(State& state, const httplib::Request& request, httplib::Response& response) {
    try {
        const Json body = ReadBody(request);
        const std::string socialId = body.at("SocialId");
        Accounts accounts(state);
        for (const auto& [uid, account] : accounts.all.items()) {
            if (Contains(account["SocialIds"], socialId)) {
                Answer(response, kOk, {{"UDID", uid}, {"Token", account["Token"]}, {"BindUserData", false}});
                return;
            }
        }
        std::string uid = body.value("OldUID", "");
        if (!accounts.all.contains(uid) || accounts.all[uid]["Token"] != body.value("Token", ""))
            uid = std::to_string(100'001 + accounts.all.size());
        Json& account = accounts.all[uid];
        if (account.is_null())
            account = {{"SocialIds", Json::array()}, {"Token", MakeToken()}, {"Devices", Json::array()}};
        account["SocialIds"].push_back(socialId);
        accounts.Save();
        Answer(response, kOk, {{"UDID", uid}, {"Token", account["Token"]}, {"BindUserData", true}});
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

// Without the player's data it only binds the device.
void SaveUserData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const std::string device = body.value("DeviceId", "");
        if (!Contains(account["Devices"], device))
            account["Devices"].push_back(device);
        if (!body.contains("UserLevel")) {
            Answer(response, kOk);
            return;
        }
        const Json& stored = account["Copy"];
        if (stored.is_object() && body.value("IsForce", 0) == 0 &&
            body.value("LastMd5", "") != stored["Md5"]) {
            Answer(response, kUserDataConflict, {{"data", stored}});
            return;
        }
        account["Copy"] = body;
        account["Copy"].erase("Token");
        Answer(response, kOk);
    });
}

void FetchUserData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json&, Json& account) {
        Answer(response, kOk, account["Copy"].is_object() ? Json{{"data", account["Copy"]}} : Json::object());
    });
}

void BindDeviceId(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        account["Devices"] = {body.at("DeviceId")};
        Answer(response, kOk, {{"data", Json::object()}});
    });
}

void FetchOperatorData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json&, Json& account) {
        Json reply = Json::object();
        if (account.contains("Operator"))
            reply["data"] = account["Operator"];
        account.erase("Operator");
        Answer(response, kOk, reply);
    });
}

} // namespace server
