#include "server/GraphRoutes.h"

#include "server/GameRequest.h"
#include "server/IdentityRoutes.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <functional>
#include <random>

namespace server {
namespace {

const std::string kPrefix = "FB_";

std::string IdOf(const std::string& socialId) {
    return socialId.substr(kPrefix.size());
}

bool HasGranted(const Json& person, const char* permission) {
    const Json permissions = person.value("Permissions", Json::array());
    return std::ranges::count(permissions, Json(permission)) > 0;
}

// The ids of those whom the player may see.
std::vector<std::string> FriendsOf(const Json& people, const std::string& me) {
    std::vector<std::string> friends;
    if (!HasGranted(people.at(me), "user_friends"))
        return friends;
    for (const auto& [id, person] : people.items()) {
        if (id.starts_with(kPrefix) && id != me && HasGranted(person, "user_friends"))
            friends.push_back(id);
    }
    return friends;
}

// "name,picture.type(normal),friends{name,id}": the names of the fields alone.
std::vector<std::string> ReadFields(const std::string& text) {
    std::vector<std::string> fields(1);
    int depth = 0;
    bool isInName = true;
    for (const char letter : text) {
        depth += letter == '{' || letter == '(';
        depth -= letter == '}' || letter == ')';
        if (letter == ',' && depth == 0) {
            fields.emplace_back();
            isInName = true;
            continue;
        }
        isInName = isInName && letter != '.' && letter != '{';
        if (isInName)
            fields.back() += letter;
    }
    return fields;
}

// As Facebook does, it leaves out what the player keeps to himself.
Json Describe(const Json& people, const std::string& id, const std::string& fields, const std::string& host) {
    const Json& person = people.at(id);
    Json result{{"id", IdOf(id)}};
    for (const std::string& field : ReadFields(fields)) {
        if (field == "name" && HasGranted(person, "public_profile"))
            result["name"] = person["Name"];
        if (field == "picture" && HasGranted(person, "public_profile"))
            result["picture"]["data"]["url"] = "http://" + host + "/graph/" + IdOf(id) + "/picture";
        if (field == "email" && HasGranted(person, "email"))
            result["email"] = IdOf(id) + "@facebook.example";
        if (field == "friends" && HasGranted(person, "user_friends")) {
            result["friends"]["data"] = Json::array();
            for (const std::string& other : FriendsOf(people, id))
                result["friends"]["data"].push_back({{"name", people[other]["Name"]}, {"id", IdOf(other)}});
        }
        if (field == "apprequests" && person.contains("Requests") && !person["Requests"].empty())
            result["apprequests"]["data"] = person["Requests"];
    }
    return result;
}

Json Delete(Json& person, const std::string& requestId) {
    Json left = Json::array();
    for (const Json& request : person["Requests"]) {
        if (request["id"] != requestId)
            left.push_back(request);
    }
    if (left.size() == person["Requests"].size())
        throw std::runtime_error("no such request");
    person["Requests"] = left;
    return {{"success", true}};
}

// With the social id of who is logged in. What the action answers is the result; what it throws says that
// Facebook refuses.
using GraphAction = std::function<Json(const Json& body, Json& people, const std::string& me)>;
void ForPerson(
    State& state, const httplib::Request& request, httplib::Response& response, const GraphAction& action) {
    WithBody(request, response, [&](const Json& body) {
        Record people(state, "identities");
        const std::string me = FindIdentity(people.all, "Facebook", body.at("Token"));
        if (me.empty()) {
            Answer(response, kInvalidUser);
            return;
        }
        const Json result = action(body, people.all, me);
        people.Save();
        Answer(response, kOk, {{"Result", result}});
    });
}

void AddChunk(std::string& png, const std::string& name, const std::string& data) {
    const auto addNumber = [&png](std::uint32_t number) {
        for (int shift = 24; shift >= 0; shift -= 8)
            png += static_cast<char>(number >> shift);
    };
    const std::string content = name + data;
    addNumber(data.size());
    png += content;
    addNumber(::crc32(0, reinterpret_cast<const Bytef*>(content.data()), content.size()));
}

} // namespace

void AnswerGraph(State& state, const httplib::Request& request, httplib::Response& response) {
    ForPerson(state, request, response, [&](const Json& body, Json& people, const std::string& me) -> Json {
        const std::string method = body.at("Method"), query = body.at("Query");
        std::string path = query.substr(0, query.find('?'));
        path.erase(0, path.find_first_not_of('/'));
        if (method == "DELETE")
            return Delete(people[me], path);
        if (method == "POST" && path == "me/photos") {
            Record photos(state, "photos");
            const std::string id = std::to_string(photos.all["All"].size() + 1);
            photos.all["All"].push_back({{"Id", id}, {"From", IdOf(me)}, {"Form", body.at("Form")}});
            photos.Save();
            return {{"id", id}};
        }
        const std::string name = path.substr(0, path.find('/'));
        const std::string known = "fields=";
        const std::size_t fields = query.find(known);
        return Describe(
            people,
            name == "me" ? me : kPrefix + name,
            fields == query.npos ? "name" : query.substr(fields + known.size()),
            request.get_header_value("Host"));
    });
}

// Only friends get it. All players are "app_users": nobody else is known here.
void SendAppRequest(State& state, const httplib::Request& request, httplib::Response& response) {
    ForPerson(state, request, response, [](const Json& body, Json& people, const std::string& me) -> Json {
        const auto has = [&body](const char* list, const std::string& entry) {
            return std::ranges::count(body.at(list), Json(entry)) > 0;
        };
        const std::string number = std::to_string(std::random_device()());
        const std::size_t limit = body.at("MaxRecipients");
        Json sent = Json::array();
        for (const std::string& socialId : FriendsOf(people, me)) {
            const std::string id = IdOf(socialId);
            if ((!body.at("To").empty() && !has("To", id)) || has("ExcludeIds", id) ||
                has("Filters", "app_non_users") || (limit > 0 && sent.size() == limit))
                continue;
            Json appRequest{
                {"id", number + '_' + id},
                {"from", {{"name", people[me]["Name"]}, {"id", IdOf(me)}}},
                {"message", body.at("Message")}};
            if (body.at("Data") != "")
                appRequest["data"] = body["Data"];
            people[socialId]["Requests"].push_back(appRequest);
            sent.push_back(id);
        }
        return {{"request", number}, {"to", sent}};
    });
}

// Head and shoulders, on a colour that tells people apart.
void GetPortrait(State&, const httplib::Request& request, httplib::Response& response) {
    constexpr int kSize = 100;
    const std::size_t hash = std::hash<std::string>()(request.matches[1].str());
    const std::array<char, 3> ground{
        static_cast<char>(70 + hash % 120),
        static_cast<char>(70 + hash / 120 % 120),
        static_cast<char>(70 + hash / 14'400 % 120)};
    std::string rows;
    for (int y = 0; y < kSize; ++y) {
        rows += '\0'; // no filter
        for (int x = 0; x < kSize; ++x) {
            const int side = x - 50, head = y - 38, shoulders = y - 100;
            const bool isPerson =
                side * side + head * head < 19 * 19 || side * side + shoulders * shoulders < 38 * 38;
            for (const char part : ground)
                rows += isPerson ? '\xF0' : part;
        }
    }
    uLongf size = ::compressBound(rows.size());
    std::string packed(size, '\0');
    ::compress(
        reinterpret_cast<Bytef*>(packed.data()),
        &size,
        reinterpret_cast<const Bytef*>(rows.data()),
        rows.size());
    packed.resize(size);
    std::string png = "\x89PNG\r\n\x1A\n";
    AddChunk(png, "IHDR", std::string("\0\0\0\x64\0\0\0\x64\x08\x02\0\0\0", 13)); // 100 by 100, 8 bits, RGB
    AddChunk(png, "IDAT", packed);
    AddChunk(png, "IEND", "");
    response.set_content(png, "image/png");
}

} // namespace server
