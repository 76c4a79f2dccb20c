#include "server/TournamentRoutes.h"

#include "server/GameRequest.h"

#include <algorithm>

namespace server {
namespace {

constexpr std::int64_t kRoundTime = 600'000;                 // milliseconds
constexpr std::int64_t kBets[] = {2'000, 50'000, 1'000'000}; // the highest of each section but the last

std::string SectionOf(std::int64_t bet) {
    return std::to_string(std::ranges::lower_bound(kBets, bet) - kBets + 1);
}

// What there is to win: more, the more is won.
std::int64_t PoolOf(const Json& players) {
    std::int64_t pool = 100'000;
    for (const Json& player : players)
        pool += player["score"].get<std::int64_t>() / 10;
    return pool;
}

// All players of a section, the best first. Each rank wins half of what those above it have left.
Json Rank(const Json& players) {
    std::vector<Json> order(players.begin(), players.end());
    std::ranges::stable_sort(order, std::ranges::greater(), [](const Json& player) {
        return player["score"].get<std::int64_t>();
    });
    std::int64_t left = PoolOf(players);
    Json ranks = Json::array();
    for (Json& player : order) {
        const int rank = static_cast<int>(ranks.size()) + 1;
        left /= 2;
        player["rank"] = rank;
        player["reward"] = {{"val", rank <= 10 ? left : 0}};
        ranks.push_back(player);
    }
    return ranks;
}

// With the current round; the last one has been paid.
Record OpenTournaments(const State& state) {
    Record record(state, "tournaments");
    const std::int64_t round = state.settings.Now() / kRoundTime;
    if (record.all.value("Round", round) != round) {
        const Json sections = record.all.value("Sections", Json::object());
        for (const Json& players : sections) {
            const Json ranks = Rank(players);
            for (const Json& player : ranks) {
                const Json coins = player["reward"]["val"];
                if (coins > 0)
                    record.all["Rewards"][player["UDID"].get<std::string>()].push_back(
                        {{"bet", player["bet"]}, {"rank", player["rank"]}, {"coins", coins}});
            }
        }
        record.all["Sections"] = Json::object();
    }
    record.all["Round"] = round;
    return record;
}

} // namespace

void GetTournament(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record record = OpenTournaments(state);
        record.Save();
        const Json players = record.all["Sections"].value(SectionOf(body.at("bet")), Json::object());
        Json reply{
            {"bet", body["bet"]},
            {"state", 1},
            {"timeRemain", static_cast<double>(kRoundTime - state.settings.Now() % kRoundTime) / 1000},
            {"pool", PoolOf(players)},
            {"rankInfo", Rank(players)}};
        for (const Json& player : reply["rankInfo"]) {
            if (player["UDID"] == body["UDID"])
                reply["selfRankInfo"] = player;
        }
        Answer(response, kOk, reply);
    });
}

void ReportScore(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        const std::string player = body.at("UDID");
        Record record = OpenTournaments(state);
        record.all["Sections"][SectionOf(body.at("bet"))][player] = {
            {"Icon", body.value("Icon", "")},
            {"UDID", player},
            {"bet", body["bet"]},
            {"score", body.at("score").get<std::int64_t>()},
            {"VipPoint", std::stoi(body.value("VipPoint", "0"))}};
        record.Save();
        Answer(response, kOk);
    });
}

void CheckTournamentReward(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record record = OpenTournaments(state);
        record.Save();
        const Json rewards = record.all.value("Rewards", Json::object());
        Answer(response, kOk, {{"reward", rewards.value(body["UDID"].get<std::string>(), Json::array())}});
    });
}

// The player has it: the first of those that the check has shown.
void GetTournamentReward(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record record = OpenTournaments(state);
        Json& rewards = record.all["Rewards"][body["UDID"].get<std::string>()];
        if (!rewards.empty())
            rewards.erase(0);
        record.Save();
        Answer(response, kOk);
    });
}

} // namespace server
