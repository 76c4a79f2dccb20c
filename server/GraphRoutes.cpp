#include "server/GraphRoutes.h"

#include "server/IdentityRoutes.h"

#include <httplib.h>

#include <algorithm>
#include <limits>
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

// Everybody's friends, who are at the fair every day. Their ids are their numbers here, from 1 on, as are the
// names of their portraits.
constexpr struct {
    const char* name;
    int level;
} kRegulars[] = {
    {"Rosa Bell", 31},         {"Oscar Finch", 48},     {"Granny Edith", 212},  {"Mister Fox", 77},
    {"Marcus Reed", 25},       {"Fiona Moss", 64},      {"Amina Noor", 93},     {"Arjun Singh", 118},
    {"Lily Park", 9},          {"Bao the Panda", 36},   {"Pippo", 55},          {"Darius Cole", 140},
    {"Princess Ella", 42},     {"Professor Hoot", 301}, {"Stella Nova", 87},    {"Grandpa Luis", 176},
    {"Merrick the Wise", 250}, {"Queen Whiskers", 103}, {"Leilani Ray", 19},    {"Mateo Cruz", 28},
    {"Rory Flint", 61},        {"Chef Bruno", 72},      {"Kenji Shade", 129},   {"Captain Holt", 164},
    {"Little Sam", 2},         {"Clover Hops", 14},     {"Josephine Gray", 98}, {"Corporal Wells", 51},
    {"Prince Ribbit", 33},     {"Sven Strong", 45},     {"Captain Comet", 110}, {"DJ Koala", 23},
    {"Nina Vale", 80},         {"Tommy Lane", 7},       {"Leo Mane", 155},      {"Grace Baker", 39},
    {"Stardust", 68},          {"Count Vlado", 199},    {"Major Flipper", 58},  {"Robin Day", 17}};
constexpr std::int64_t kBetweenGifts = 3 * 24 * 3600; // seconds
constexpr std::int64_t kNever = std::numeric_limits<std::int64_t>::max();
constexpr const char* kGift = R"({"Credit":20000})";

struct Friend {
    std::string id, name;
};

Friend Regular(int index) {
    return {std::to_string(index + 1), kRegulars[index].name};
}

// Those whom the player may see, other players first.
std::vector<Friend> FriendsOf(const Json& people, const std::string& me) {
    std::vector<Friend> friends;
    if (!HasGranted(people.at(me), "user_friends"))
        return friends;
    for (const auto& [id, person] : people.items()) {
        if (id.starts_with(kPrefix) && id != me && HasGranted(person, "user_friends"))
            friends.push_back({IdOf(id), person["Name"]});
    }
    for (int i = 0; i < std::ssize(kRegulars); ++i)
        friends.push_back(Regular(i));
    return friends;
}

std::string MakeNumber() {
    return std::to_string(std::random_device()());
}

Json MakeRequest(const std::string& number, const Friend& from, const std::string& to) {
    return {{"id", number + '_' + to}, {"from", {{"name", from.name}, {"id", from.id}}}};
}

// Each of the regulars has one for the player, and the next some days after it was collected.
void BringGifts(Json& person, const std::string& id, std::int64_t now) {
    for (int i = 0; i < std::ssize(kRegulars); ++i) {
        const Friend from = Regular(i);
        Json& next = person["NextGifts"][from.id]; // seconds since 1970
        if (!next.is_null() && next > now)
            continue;
        next = kNever; // as long as this one waits
        Json gift = MakeRequest(MakeNumber(), from, id);
        gift["data"] = kGift;
        person["Requests"].push_back(gift);
    }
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

// As Facebook does, it leaves out what the player keeps to himself; others learn no more than name and
// picture.
Json Describe(
    const Json& people,
    const std::string& me,
    const std::string& id,
    const std::string& fields,
    const std::string& address) {
    const Json& person = people.at(id);
    Json result{{"id", IdOf(id)}};
    for (const std::string& field : ReadFields(fields)) {
        if (field == "name" && HasGranted(person, "public_profile"))
            result["name"] = person["Name"];
        if (field == "picture" && HasGranted(person, "public_profile"))
            result["picture"]["data"]["url"] = address + "graph/" + IdOf(id) + "/picture";
        if (id != me)
            continue;
        if (field == "email" && HasGranted(person, "email"))
            result["email"] = IdOf(id) + "@facebook.example";
        if (field == "friends" && HasGranted(person, "user_friends")) {
            result["friends"]["data"] = Json::array();
            for (const Friend& other : FriendsOf(people, id))
                result["friends"]["data"].push_back({{"name", other.name}, {"id", other.id}});
        }
        if (field == "apprequests" && person.contains("Requests") && !person["Requests"].empty())
            result["apprequests"]["data"] = person["Requests"];
    }
    return result;
}

Json Delete(Json& person, const std::string& requestId, std::int64_t now) {
    Json left = Json::array();
    for (const Json& request : person["Requests"]) {
        if (request["id"] != requestId)
            left.push_back(request);
        else if (const std::string from = request["from"]["id"]; person["NextGifts"].contains(from))
            person["NextGifts"][from] = now + kBetweenGifts;
    }
    if (left.size() == person["Requests"].size())
        throw std::runtime_error("no such request");
    person["Requests"] = left;
    return {{"success", true}};
}

std::string WhoAsks(GameRequest& request) { // empty if nobody is logged in
    return FindIdentity(request.File("identities"), "Facebook", request.body.at("Token"));
}

} // namespace

Json AnswerGraph(GameRequest& request) {
    const std::string me = WhoAsks(request);
    if (me.empty())
        return {{"error", kInvalidUser}};
    Json& people = request.File("identities");
    const std::int64_t now = request.state.settings.Now() / 1000;
    const std::string method = request.body.at("Method"), query = request.body.at("Query");
    std::string path = query.substr(0, query.find('?'));
    path.erase(0, path.find_first_not_of('/'));
    if (method == "DELETE")
        return {{"Result", Delete(people[me], path, now)}};
    if (method == "POST" && path == "me/photos") {
        Json& photos = request.File("photos")["All"];
        const std::string id = std::to_string(photos.size() + 1);
        photos.push_back({{"Id", id}, {"From", IdOf(me)}, {"Form", request.body.at("Form")}});
        return {{"Result", {{"id", id}}}};
    }
    BringGifts(people[me], IdOf(me), now);
    const std::string name = path.substr(0, path.find('/'));
    const std::string known = "fields=";
    const std::size_t fields = query.find(known);
    const Json result = Describe(
        people,
        me,
        name == "me" ? me : kPrefix + name,
        fields == query.npos ? "name" : query.substr(fields + known.size()),
        request.state.address);
    return {{"Result", result}};
}

// Only friends get it. All players are "app_users": nobody else is known here.
Json SendAppRequest(GameRequest& request) {
    const std::string me = WhoAsks(request);
    if (me.empty())
        return {{"error", kInvalidUser}};
    Json& people = request.File("identities");
    const Json& body = request.body;
    const auto has = [&body](const char* list, const std::string& entry) {
        return std::ranges::count(body.at(list), Json(entry)) > 0;
    };
    const std::string number = MakeNumber(), message = body.at("Message"), data = body.at("Data");
    const std::size_t limit = body.at("MaxRecipients");
    Json sent = Json::array();
    for (const Friend& other : FriendsOf(people, me)) {
        if ((!body.at("To").empty() && !has("To", other.id)) || has("ExcludeIds", other.id) ||
            has("Filters", "app_non_users") || (limit > 0 && sent.size() == limit))
            continue;
        sent.push_back(other.id);
        const auto person = people.find(kPrefix + other.id);
        if (person == people.end())
            continue; // regulars take what they get
        Json appRequest = MakeRequest(number, {IdOf(me), people[me]["Name"]}, other.id);
        appRequest["message"] = message;
        if (!data.empty())
            appRequest["data"] = data;
        (*person)["Requests"].push_back(appRequest);
    }
    return {{"Result", {{"request", number}, {"to", sent}}}};
}

// Players have those of regulars, too, but not of the first, who stand beside them.
void GetPortrait(State&, const httplib::Request& request, httplib::Response& response) {
    const std::uint64_t id = std::strtoull(request.matches[1].str().c_str(), nullptr, 10);
    const std::uint64_t index = id <= std::size(kRegulars) ? id - 1 : (id + 16) % std::size(kRegulars);
    response.set_redirect("/content/portraits/" + std::to_string(index + 1) + ".png");
}

Json GetLevels(GameRequest& request) {
    Json levels; // by social ids
    for (int i = 0; i < std::ssize(kRegulars); ++i)
        levels[kPrefix + Regular(i).id] = kRegulars[i].level;
    for (const Json& account : request.File("accounts")) {
        for (const std::string id : account["SocialIds"])
            levels[id] = account.value("Copy", Json::object()).value("UserLevel", 1);
    }
    Json players = Json::array();
    for (const std::string id : request.body.at("SocialIdArray")) {
        if (levels.contains(id))
            players.push_back({{"SocialId", id}, {"UserLevel", levels[id]}});
    }
    return {{"DataArray", players}};
}

} // namespace server
