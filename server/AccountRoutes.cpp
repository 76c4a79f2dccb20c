#include "server/AccountRoutes.h"

#include "server/GameRequest.h"
#include "server/IdentityRoutes.h"

#include <algorithm>
#include <random>

namespace server {
namespace {

bool Contains(const Json& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

// Nobody but this one device has used it.
bool IsOfAGuest(const Json& account) {
    const Json& ids = account["SocialIds"];
    return std::none_of(ids.begin(), ids.end(), [](const std::string& id) { return IsIdentity(id); });
}

void AddDevice(Json& account, const std::string& device) {
    if (!Contains(account["Devices"], device))
        account["Devices"].push_back(device);
}

// The player's data, for a device that looks there for itself: whoever has decided on it which data to keep
// isn't asked again. The device that has sent the copy may not know of the others.
Json CopyOf(const Json& account) {
    Json copy = account["Copy"];
    Json misc = Json::parse(copy.at("Misc").get<std::string>());
    std::string history = misc.at("DeviceIdHistory");
    for (const std::string device : account["Devices"]) {
        if (history.find(device) == std::string::npos)
            history += ',' + device;
    }
    misc["DeviceIdHistory"] = history;
    copy["Misc"] = misc.dump();
    return copy;
}

const Json kWelcomeMail{
    {"Type", 0},
    {"Title", "Welcome"},
    {"Msg", "Welcome to the fair! Here are {0} credits for your first stroll."},
    {"Bonus", 200'000}};

} // namespace

// The first identity that a guest logs in with takes over the guest's account.
void RegisterUid(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const std::string socialId = body.at("SocialId");
        if (IsIdentity(socialId) && !IsProven(state, socialId, body.value("Proof", ""))) {
            Answer(response, kInvalidUser);
            return;
        }
        Record accounts(state, "accounts");
        for (const auto& [uid, account] : accounts.all.items()) {
            if (Contains(account["SocialIds"], socialId)) {
                Answer(response, kOk, {{"UDID", uid}, {"Token", account["Token"]}, {"BindUserData", false}});
                return;
            }
        }
        std::string uid = body.value("OldUID", "");
        if (!accounts.all.contains(uid) || accounts.all[uid]["Token"] != body.value("Token", "") ||
            !IsOfAGuest(accounts.all[uid]))
            uid = std::to_string(100'001 + accounts.all.size());
        Json& account = accounts.all[uid];
        if (account.is_null())
            account = {
                {"SocialIds", Json::array()},
                {"Token", MakeToken()},
                {"Devices", Json::array()},
                {"Mail", {{"mail_1", kWelcomeMail}}},
                {"LastMailId", 1}};
        account["SocialIds"].push_back(socialId);
        accounts.Save();
        Answer(response, kOk, {{"UDID", uid}, {"Token", account["Token"]}, {"BindUserData", true}});
    });
}

// Without the player's data it only binds the device.
void SaveUserData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const std::string device = body.at("DeviceId");
        if (!body.contains("UserLevel")) {
            AddDevice(account, device);
            Answer(response, kOk);
            return;
        }
        const Json& stored = account["Copy"];
        if (stored.is_object() && body.value("IsForce", 0) == 0 &&
            body.value("LastMd5", "") != stored["Md5"]) {
            Answer(response, kUserDataConflict, {{"data", CopyOf(account)}});
            return;
        }
        account["Copy"] = body;
        account["Copy"].erase("Token");
        AddDevice(account, device);
        Answer(response, kOk);
    });
}

void FetchUserData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json&, Json& account) {
        Answer(response, kOk, account["Copy"].is_object() ? Json{{"data", CopyOf(account)}} : Json::object());
    });
}

// The device has a new id, under which its guest logs in from now on.
void BindDeviceId(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const std::string device = body.at("DeviceId");
        Json ids{"DeviceID_" + device};
        for (const Json& id : account["SocialIds"]) {
            if (IsIdentity(id))
                ids.push_back(id);
        }
        account["SocialIds"] = ids;
        account["Devices"] = {device};
        Answer(response, kOk, {{"data", Json::object()}});
    });
}

// Each gets a number that no other gift has, and stays until the device sends that number back.
void FetchOperatorData(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        Json reply = Json::object();
        if (account.contains("Operator")) {
            Json& gift = account["Operator"];
            if (!gift.contains("GiftNumber"))
                gift["GiftNumber"] = std::random_device()() | 1; // 0 stands for none
            if (gift["GiftNumber"] == body.value("LastGiftNumber", 0u))
                account.erase("Operator");
            else
                reply["data"] = gift;
        }
        Answer(response, kOk, reply);
    });
}

} // namespace server
