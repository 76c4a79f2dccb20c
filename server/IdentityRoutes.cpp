#include "server/IdentityRoutes.h"

#include "server/GameRequest.h"

#include <algorithm>

namespace server {
namespace {

// How the game begins the ids of their people.
const std::map<std::string, std::string> kPrefixes{{"Apple", "AppleUserId_"}, {"Facebook", "FB_"}};

// What was asked before and not now stays as it was.
void GrantPermissions(Json& person, const Json& asked, const Json& granted) {
    Json permissions = granted;
    for (const Json& before : person["Permissions"]) {
        if (std::ranges::find(asked, before) == asked.end())
            permissions.push_back(before);
    }
    person["Permissions"] = permissions;
}

} // namespace

void LogInIdentity(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const std::string name = body.at("Name"), prefix = kPrefixes.at(body.at("Service"));
        if (name.empty()) {
            Answer(response, kInvalidUser);
            return;
        }
        Record people(state, "identities");
        std::string id;
        for (const auto& [socialId, person] : people.all.items()) {
            if (socialId.starts_with(prefix) && person["Name"] == name)
                id = socialId.substr(prefix.size());
        }
        if (id.empty()) {
            id = std::to_string(1'001 + people.all.size());
            people.all[prefix + id] = {{"Name", name}, {"Proof", MakeToken()}};
        }
        Json& person = people.all[prefix + id];
        if (person.value("IsRefused", false)) {
            Answer(response, kInvalidUser);
            return;
        }
        GrantPermissions(person, body.at("Asked"), body.at("Granted"));
        people.Save();
        Answer(
            response, kOk, {{"Id", id}, {"Proof", person["Proof"]}, {"Permissions", person["Permissions"]}});
    });
}

void RefreshIdentity(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const Record people(state, "identities");
        const std::string id = FindIdentity(people.all, body.at("Service"), body.at("Proof"));
        if (id.empty())
            Answer(response, kInvalidUser);
        else
            Answer(response, kOk, {{"Permissions", people.all[id].value("Permissions", Json::array())}});
    });
}

std::string FindIdentity(const Json& people, const std::string& service, const std::string& proof) {
    for (const auto& [socialId, person] : people.items()) {
        if (socialId.starts_with(kPrefixes.at(service)) && person["Proof"] == proof &&
            !person.value("IsRefused", false))
            return socialId;
    }
    return "";
}

bool IsIdentity(const std::string& socialId) {
    return std::any_of(kPrefixes.begin(), kPrefixes.end(), [&](const auto& service) {
        return socialId.starts_with(service.second);
    });
}

bool IsProven(const State& state, const std::string& socialId, const std::string& proof) {
    const Record people(state, "identities");
    const auto person = people.all.find(socialId);
    return person != people.all.end() && (*person)["Proof"] == proof;
}

} // namespace server
