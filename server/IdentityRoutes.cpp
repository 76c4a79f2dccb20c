#include "server/IdentityRoutes.h"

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

Json LogInIdentity(GameRequest& request) {
    const std::string name = request.body.at("Name"), prefix = kPrefixes.at(request.body.at("Service"));
    Json& people = request.File("identities");
    std::string id;
    for (const auto& [socialId, person] : people.items()) {
        if (socialId.starts_with(prefix) && person["Name"] == name)
            id = socialId.substr(prefix.size());
    }
    if (id.empty()) {
        id = MakeId(people, prefix, 1'001);
        people[prefix + id] = {{"Name", name}, {"Proof", MakeToken()}};
    }
    Json& person = people[prefix + id];
    if (person.value("IsRefused", false))
        return {{"error", kInvalidUser}};
    GrantPermissions(person, request.body.at("Asked"), request.body.at("Granted"));
    return {{"Id", id}, {"Proof", person["Proof"]}, {"Permissions", person["Permissions"]}};
}

Json RefreshIdentity(GameRequest& request) {
    const Json& people = request.File("identities");
    const std::string id = FindIdentity(people, request.body.at("Service"), request.body.at("Proof"));
    if (id.empty())
        return {{"error", kInvalidUser}};
    return {{"Permissions", people[id].value("Permissions", Json::array())}};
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

bool IsProven(const Json& people, const std::string& socialId, const std::string& proof) {
    return people.contains(socialId) && people[socialId]["Proof"] == proof;
}

} // namespace server
