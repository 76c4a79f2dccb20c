#include "server/IdentityRoutes.h"

#include "server/GameRequest.h"

#include <algorithm>

namespace server {
namespace {

// How the game begins the ids of their people.
const std::map<std::string, std::string> kPrefixes{{"Apple", "AppleUserId_"}, {"Facebook", "FB_"}};

} // namespace

void LogInIdentity(State& state, const httplib::Request& request, httplib::Response& response) {
    try {
        const Json body = ReadBody(request);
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
            people.Save();
        }
        const Json& person = people.all[prefix + id];
        if (person.value("IsRefused", false))
            Answer(response, kInvalidUser);
        else
            Answer(response, kOk, {{"Id", id}, {"Proof", person["Proof"]}});
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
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
