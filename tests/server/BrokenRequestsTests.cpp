/*
 * Sends the server's routes wrong, strange and damaged requests, and the game broken replies,
 * while an honest player's tournament has to go on. The route table gives an example for a
 * request; Sound fills in a known device and proof, and AddSpoiled puts each of kValues in each
 * place of it. Wrong requests must be refused and leave the server's files as they were, strange
 * ones may be taken. Now and then ExpectRankingAndPrize plays a round up to its prize, which shows
 * that both sides still work.
 */
#include "assets/LiveUpdateManager.h"
#include "engine/core/Files.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/rules/MomentsManager.h"
#include "sdk/FacebookUtility.h"
#include "sdk/PSSDKManager.h"
#include "sdk/PaymentProvider.h"
#include "sdk/ads/AdMediation.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "server/Routes.h"
#include "social/rules/FriendManager.h"
#include "social/rules/MailHelper.h"
#include "tests/LongRun.h"
#include "tests/TestLogin.h"
#include "tests/social/TournamentPlayer.h"
#include "userdata/CreditsManager.h"
#include "utility/Compress.h"

#include <httplib.h>

#include <random>
#include <regex>

using engine::Json;
using server::Route;

namespace {

// The numbers lie around the limits of the usual types: 4'000'000'000'000'000'000 fits into 64
// bits with a sign, 18'000'000'000'000'000'000 only without one, and 1e300 into no integer. The
// texts look like a number, climb out of a folder or are very long. IsWrong knows 5 and the first
// of these big numbers by value, so a new number here may need a change there.
const Json kValues[] = {
    Json(),
    true,
    5,
    -5,
    0.5,
    1e300,
    4'000'000'000'000'000'000,
    18'000'000'000'000'000'000u,
    "",
    "-5",
    "../..",
    std::string(5'000, 'x'),
    Json::array(),
    Json::parse(std::string(20, '[') + std::string(20, ']')),
    Json::object(),
    {{"a", {{"b", 5}}}}};

// Whether a value in the place of the example has to be refused. Null stands for a missing one.
bool IsWrong(const Json& example, const Json& value) {
    if (example.is_null())
        return false;
    // Unless a number meets an integer, only the kinds are compared. All numbers have the same
    // type name, so an example of 0.5 takes 5 and 1e300 alike, while a text in its place is wrong.
    if (!example.is_number_integer() || !value.is_number())
        return example.type_name() != std::string_view(value.type_name());
    // An example beyond 2'147'483'647 marks a field of 64 bits.
    const bool isLong = example > std::numeric_limits<std::int32_t>::max();
    // For an integer only 5 is right, and for a long one also 4'000'000'000'000'000'000. So -5,
    // 0.5, 1e300 and the number beyond 64 bits with a sign have to be refused.
    return value != 5 && (value != 4'000'000'000'000'000'000 || !isLong);
}

struct BrokenRequest {
    // Points into server::Routes(), which therefore has to give the same table throughout a test.
    const Route* route;
    std::string body;
    bool isWrong; // or only strange
};

// A player of tournaments, and a device that asks the same server for everything, but says it wrong.
struct HonestPlayers : testing::Test, TournamentPlayer {
    HonestPlayers() : TournamentPlayer(BUILD_FOLDER "/content/server") {
        // Gives the routes for gifts and moments something to find, so that a request can get
        // further than an unknown code.
        const Json item{{"Type", "Credits"}, {"Number", 500}};
        WriteServerFile("gifts.json", {{"SPRING", {{"Desc", ""}, {"Items", Json::array({item})}}}});
        WriteServerFile("moments.json", Json::parse(R"({
            "Campaigns": {"CARD": {
                "Price": 6, "RemainingCount": 9, "RemainingCountInCurrentMonth": 9, "Picture": "card.png"}},
            "Orders": {"WELCOME": {"Coins": 1000}}})"));
        // The broken device has an account of its own, apart from that of the player whose
        // tournament is watched.
        account = Json::parse(client.Post("/register_uid", R"({"SocialId": "DeviceID_broken"})", "")->body);
        const char* const login =
            R"({"Service": "Facebook", "Name": "Bob", "Asked": [], "Granted": ["user_friends"]})";
        proof = Json::parse(client.Post("/identity/login", login, "")->body)["Proof"];
    }

    // What the route's example says, by a device that is known.
    Json Sound(const Json& example) const {
        if (!example.is_structured())
            return example;
        // Starts with the example's type, so an empty list stays a list and an empty object an
        // object.
        Json json(example.type());
        for (const auto& [name, value] : example.items()) {
            // A name of * stands for no field of its own and is left out. A question mark marks an
            // optional field and is cut off with what follows, so Desc? becomes Desc.
            if (example.is_array())
                json.push_back(Sound(value));
            else if (name != "*")
                json[name.substr(0, name.find('?'))] = Sound(value);
        }
        // A token beside a UDID is that of the device. Without one it is the proof from Facebook.
        // As the method calls itself, this holds for inner objects too.
        if (json.contains("Token"))
            json["Token"] = json.contains("UDID") ? account["Token"] : proof;
        if (json.contains("UDID"))
            json["UDID"] = account["UDID"];
        if (json.contains("Proof"))
            json["Proof"] = proof;
        return json;
    }

    // No JSON, or no object, or never to the end.
    void AddNonsense(const Route& route) {
        // Built once, since the deep text has a million characters and the method runs for each
        // route. Its brackets are tried both open and closed, as a reader that calls itself for
        // each would run out of stack.
        static const std::string packed = Compress::CompressString("{}"), deep(1'000'000, '[');
        for (const std::string& body :
             {std::string(),
              std::string("<html>"),
              std::string("{\"UDID\": "),
              std::string("5"),
              std::string("[]"),
              std::string("null"),
              std::string("{\"a\": 5}"),
              std::string("\"\xFF\xFE\""),
              deep,
              deep + std::string(deep.size(), ']'),
              packed.substr(0, packed.size() / 2),
              std::string("\x1F\x8B{}")})
            requests.push_back({&route, body, /*isWrong=*/true});
    }

    // One for each value in each place.
    void
    AddSpoiled(const Route& route, const Json& example, const Json::json_pointer& place, bool isOptional) {
        // Each call begins with a sound request and the loop overwrites one place in it, so just
        // one thing is wrong at a time and a refusal can be traced to it. With the empty pointer
        // of the first call the place is the whole request.
        Json json = Sound(route.example);
        for (const Json& value : kValues) {
            json[place] = value;
            // Null stands for a missing value, which an optional field allows.
            const bool isWrong = IsWrong(example, value) && !(isOptional && value.is_null());
            requests.push_back({&route, json.dump(), isWrong});
        }
        if (!example.is_structured())
            return;
        for (const auto& [name, part] : example.items()) {
            // Without the cut the pointer would name a field that Sound has not made, and the
            // value would be added beside the right one instead of replacing it.
            const std::size_t end = name.find('?');
            if (name != "*")
                AddSpoiled(route, part, place / name.substr(0, end), end != name.npos);
        }
    }

    // Only addresses with a choice in them can be wrong.
    httplib::Result Ask(const Route& route, const std::string& body) {
        const std::string parts[] = {"..%2f..%2fsecret", "%00", "%FF%FE", "-1", std::string(5'000, 'x')};
        // The first pattern finds a group of two fixed words and keeps its first, so (?:a|b)
        // becomes a. A group that is still left is a free choice, and a route with one is asked by
        // GET with a spoiled part in the address, while the body goes unused. The others get the
        // body by POST.
        static const std::regex alternatives(R"(\(\?:(\w+)\|\w+\))"), choice(R"(\(.*?\))");
        const std::string path = std::regex_replace(route.path, alternatives, "$1");
        if (!std::regex_search(path, choice))
            return client.Post(path == ".*" ? "/nowhere" : path, body, "");
        return client.Get(std::regex_replace(path, choice, parts[chance() % std::size(parts)]));
    }

    static bool IsRefused(const httplib::Result& reply) {
        // No reply at all gives false, so a server that has gone down does not pass for one that
        // refuses. Below 400 the refusal has to be an error other than 0 in a JSON object.
        if (!reply || reply->status >= 400)
            return bool(reply);
        const Json json = Json::parse(reply->body, nullptr, /*allow_exceptions=*/false);
        return json.is_object() && json.value("error", 0) != 0;
    }

    std::string Memory() const { // all that the server remembers
        // Names count as well as contents, so a file that appears or is renamed makes a difference
        // too.
        std::string all;
        for (const auto& file : std::filesystem::directory_iterator(serverFolder))
            all += file.path().native() + *engine::ReadFile(file.path()) + '\n';
        return all;
    }

    void ExpectRankingAndPrize() {
        Fetch();
        EXPECT_EQ(manager.GetTournamentState(), TournamentState::State_Playing);
        Win(50'000'000);
        // Being among the first ten shows that no broken request has put up scores that an honest
        // player cannot reach.
        EXPECT_LE(Rank(), 10);
        // Later in the same round, when the prize has to be waiting.
        GoTo(571, round);
        Check();
        ASSERT_TRUE(manager.PendingReward());
        // The highest number of 32 bits with a sign, which the prize must not exceed whatever is
        // in the server's files.
        EXPECT_LE(manager.PendingReward()->Coins, 2'147'483'647u);
        const std::uint64_t credits = CreditsManager::Instance().Credits();
        manager.Reward();
        Settle();
        EXPECT_GT(CreditsManager::Instance().Credits(), credits);
        // Moves on to the next round, so that the next call finds one being played again.
        GoTo(60, ++round);
    }

    // The client wants scheme, host and port only, so the slash at the end of the address is cut
    // off.
    httplib::Client client{server.Address().substr(0, server.Address().size() - 1)};
    Json account, proof; // of the broken device, and of its player at Facebook
    std::vector<BrokenRequest> requests;
    // The same seed gives the same order of requests, so a failure can be repeated.
    std::mt19937 chance{static_cast<std::uint32_t>(TimesOr("SEED", 7))};
    std::int64_t round = 3'100'000;
};

TEST_F(HonestPlayers, AreNotHarmedByBrokenRequests) {
    for (const Route& route : server::Routes()) {
        AddNonsense(route);
        if (!route.example.is_object())
            continue;
        AddSpoiled(route, route.example, Json::json_pointer(), /*isOptional=*/false);
        // If the sound example were refused, its spoiled forms would be refused for that reason
        // too and prove nothing. Other errors than 2 and 4 are let through.
        const Json reply = Json::parse(client.Post(route.path, Sound(route.example).dump(), "")->body);
        EXPECT_TRUE(reply["error"] != 2 && reply["error"] != 4)
            << route.path << " refuses its own example: " << reply;
    }
    const Json sound = Sound(server::Routes().front().example);
    // Forty million spaces pack into very little, and the JSON after them is sound, so it is the
    // size after unpacking that has to be refused.
    const std::string endless = std::string(40'000'000, ' ') + sound.dump();
    requests.push_back({&server::Routes().front(), Compress::CompressString(endless), /*isWrong=*/true});
    std::ranges::shuffle(requests, chance);
    // The number of requests between two rounds of the tournament. With 1, each request is
    // followed by a round, which is slow but points to the one that did the harm.
    const int patience = TimesOr("BROKEN_REQUESTS_IN_A_ROW", 100);
    for (int count = 0; const BrokenRequest& request : requests) {
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, request.route->path + " is sent " + request.body.substr(0, 1000));
        // Read anew for each request, as strange ones and the rounds in between may change the
        // files.
        const std::string before = Memory();
        const httplib::Result reply = Ask(*request.route, request.body);
        if (request.isWrong) {
            EXPECT_TRUE(IsRefused(reply));
            EXPECT_EQ(Memory(), before);
        }
        if (++count % patience == 0) {
            ExpectRankingAndPrize();
            // The server puts a file that it cannot use aside under this ending, so one here means
            // that a request has got nonsense into it.
            EXPECT_EQ(Memory().find(".damaged"), std::string::npos) << "the server has kept nonsense";
        }
        // What comes after the first failure would mostly follow from it, so the trace of this
        // request is the useful one.
        if (HasFailure())
            break;
    }
    if (patience == 1)
        std::printf("%zu broken requests\n", requests.size());
}

TEST_F(HonestPlayers, AreNotHarmedByDamagedFiles) {
    Json tournaments = ReadServerFile("tournaments.json"), accounts = ReadServerFile("accounts.json");
    Json& players = tournaments["Sections"]["2"];
    // Ann's entry is sound, if with a huge score. Bob's differs only in an icon that is no text,
    // which shows whether a single bad entry is left out by itself.
    players["ann"] = {{"Icon", ""}, {"bet", kBet}, {"score", 4'000'000'000'000'000'000}, {"VipPoint", 5}};
    players["bob"] = players["ann"];
    players["bob"]["Icon"] = 5;
    WriteServerFile("tournaments.json", tournaments);
    accounts["5"] = "nobody";
    accounts["6"] = {{"SocialIds", {5}}};
    WriteServerFile("accounts.json", accounts);
    // Breaks off in the middle, so this file cannot be read at all.
    std::ofstream(serverFolder + "/identities.json") << "{\"FB_1001\": ";

    Fetch();
    const auto& best = manager.Information().TopInfor;
    EXPECT_EQ(best[0].UDID, "ann");
    // Bob is missing and the next rival moves up, while Ann and the others stay.
    EXPECT_EQ(best[1].UDID, "rival_1");
    ExpectRankingAndPrize();
    // The copy holds all that was in the file, Bob included, although the server goes on without
    // him.
    EXPECT_EQ(ReadServerFile("tournaments.json.damaged"), tournaments) << "for who wants to mend it";
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    // The login has to work although the file of identities could not be read.
    WaitFor([] { return !UserLoginStateHelper::IsDeviceLoginState(); });
}

// Each with another value in each place. A list is like its first entry.
void AddBrokenReplies(const Json& whole, const Json::json_pointer& place, std::vector<std::string>& replies) {
    // One copy serves all values of a place, since each overwrites the last. An object with two
    // plain fields has three places, itself included, which makes 3 * 16 = 48 replies.
    Json reply = whole;
    for (const Json& value : kValues) {
        reply[place] = value;
        replies.push_back(reply.dump());
    }
    const Json& json = whole[place];
    if (json.is_array() && !json.empty())
        return AddBrokenReplies(whole, place / 0, replies);
    if (json.is_object()) {
        for (const auto& [name, part] : json.items())
            AddBrokenReplies(whole, place / name, replies);
    }
}

// Makes the readers of the game take whatever the server answers. The results are not looked at,
// as it only matters that nothing throws and that a round can be played afterwards. A new request
// of the game belongs in here too, or broken replies to it may reach no reader.
void AskForEverything() {
    MailHelper::Instance().GetAllMail();
    FriendManager::Instance().Init();
    TournamentManagerNew::Instance().FetchTournamentUserInfo();
    TournamentManagerNew::Instance().CheckReward();
    MomentsManager::Instance().RequestMomentsCoin();
    MomentsManager::Instance().RequestRewardInfo({"CARD"});
    PaymentProvider::Instance().GetProducts([](const PaymentProvider::Products*) {});
    PaymentProvider::Instance().Deliver({"text"});
    AdMediation::Instance().Load("reward");
    LiveUpdateManager::Instance().StartLiveUpdate();
    PSSDKManager::Instance().Init();
    AnalysisDeepLink::Instance().DeepLink("zelvoraslots://link/SPRING/US");
    FacebookSDK::Instance().FetchDeferredAppLink([](const std::string&) {});
    IdentityProvider::Instance().Refresh(UserSocialState::Facebook, [](IdentityProvider::Standing) {});
    FacebookUtility::GetBasicSelfInfo([](const FacebookResult&) {});
    UserDataHelper::Instance().FetchGMUserData([] {});
    UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
    NetworkTimeHelper::Instance().UpdateServerTime();
}

TEST_F(HonestPlayers, SurviveBrokenReplies) {
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    Settle();
    std::vector<std::pair<std::string, std::string>> broken; // by route
    for (const Route& route : server::Routes()) {
        // The time is asked for by GET and has no example to send, but its reply matters to the
        // game, so it is let in by name.
        if (!route.example.is_object() && route.path != "/time")
            continue;
        const std::string reply = route.path == "/time"
            ? server.Get(route.path)
            : client.Post(route.path, Sound(route.example).dump(), "")->body;
        // The sound replies are all gathered before the server is told to break one, so the
        // spoiled forms start from real ones.
        std::vector<std::string> replies{"", "<html>", "{\"error\": "};
        AddBrokenReplies(Json::parse(reply), Json::json_pointer(), replies);
        for (std::string& text : replies)
            broken.emplace_back(route.path, std::move(text));
    }
    std::ranges::shuffle(broken, chance);
    // Trying all would take long, so a part is taken after the shuffle. The smaller number is used
    // because resize would otherwise fill up with empty pairs.
    broken.resize(std::min<std::size_t>(broken.size(), TimesOr("BROKEN_REPLIES", 100)));
    for (const auto& [path, reply] : broken) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, path + " answers " + reply.substr(0, 1000));
        server.Control(Json{{"routes", {{path, {{"body", reply}}}}}}.dump());
        // An exception is noted as a failure with the reply in its trace, and the loop goes on
        // with the others.
        try {
            AskForEverything();
            Settle();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
    // The server answers soundly again, and a fresh round shows that the game has kept nothing
    // from the broken replies that stops it from playing.
    server.Control(R"({"routes": null})");
    GoTo(60, ++round);
    ExpectRankingAndPrize();
}

} // namespace
