#include "server/TournamentRoutes.h"

#include "server/GameRequest.h"
#include "server/TournamentField.h"

#include <algorithm>

namespace server {
namespace {

using TournamentHelperNew::BetToSection;

constexpr std::int64_t kRoundTime = 600'000, kPlayTime = 570'000; // milliseconds; the rest is a break
constexpr int kRows = 5;                                          // of the game's lists

struct Moment {
    explicit Moment(const State& state)
        : round(state.settings.Now() / kRoundTime), time(state.settings.Now() % kRoundTime) {}
    bool IsPlayed() const { return time < kPlayTime; }

    std::int64_t round, time;
};

Json& PlayersOf(Record& record, std::uint64_t bet) {
    return record.all["Sections"][std::to_string(BetToSection(bet))];
}

std::vector<TournamentUserInfor> ReadPlayers(const Json& players) {
    std::vector<TournamentUserInfor> list;
    for (const auto& [id, player] : players.items())
        list.push_back({player["Icon"], id, 0, player["score"], player["VipPoint"]});
    return list;
}

// Of who has logged in with Facebook; empty for others.
std::string PictureOf(const Json& account, const std::string& pictures) {
    const std::string prefix = "FB_";
    for (const std::string id : account["SocialIds"]) {
        if (id.starts_with(prefix))
            return pictures + id.substr(prefix.size()) + "/picture";
    }
    return "";
}

void PayPrizes(Json& tournaments) {
    const std::int64_t round = tournaments["Round"];
    for (const auto& [section, players] : tournaments["Sections"].items()) {
        if (players.empty())
            continue;
        const std::uint64_t bet = players.front()["bet"];
        for (const auto& user : MakeTournamentField(round, bet, 1, ReadPlayers(players)).RankInfor) {
            if (user.Reward > 0 && players.contains(user.UDID))
                tournaments["Prizes"][user.UDID].push_back(
                    {{"id", std::to_string(round) + "/" + section},
                     {"bet", players[user.UDID]["bet"]},
                     {"rank", user.Rank},
                     {"coins", user.Reward}});
        }
    }
}

// With the current round. Prizes are ready as soon as one has been played.
Record OpenTournaments(const State& state) {
    Record record(state, "tournaments");
    Json& all = record.all;
    const Moment now(state);
    const bool isOld = all.value("Round", now.round) != now.round;
    if ((isOld || !now.IsPlayed()) && !all.value("IsPaid", true)) {
        PayPrizes(all);
        all["IsPaid"] = true;
    }
    if (isOld || all.empty()) {
        all["Round"] = now.round;
        all["IsPaid"] = false;
        all["Sections"] = Json::object();
    }
    return record;
}

Json ToJson(const TournamentUserInfor& user) {
    return {
        {"Icon", user.Icon},
        {"UDID", user.UDID},
        {"rank", user.Rank},
        {"score", user.Score},
        {"VipPoint", user.VipPoint},
        {"reward", {{"val", user.Reward}}}};
}

Json ToJson(std::span<const TournamentUserInfor> users) {
    Json list = Json::array();
    for (const TournamentUserInfor& user : users)
        list.push_back(ToJson(user));
    return list;
}

} // namespace

// Whoever asks while a round is played takes part.
void GetTournament(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json& account) {
        const std::uint64_t bet = body.at("bet");
        const std::string id = body["UDID"];
        const Moment now(state);
        const std::string pictures = "http://" + request.get_header_value("Host") + "/graph/";
        Record record = OpenTournaments(state);
        Json& players = PlayersOf(record, bet);
        if (now.IsPlayed() && !players.contains(id))
            players[id] = {
                {"Icon", PictureOf(account, pictures)}, {"bet", bet}, {"score", 0}, {"VipPoint", 0}};
        record.Save();

        const double progress = std::min(1.0, static_cast<double>(now.time) / kPlayTime);
        const TournamentInformation round =
            MakeTournamentField(now.round, bet, progress, ReadPlayers(players), pictures);
        const std::span field(round.RankInfor);
        const auto self = std::ranges::find(field, id, &TournamentUserInfor::UDID) - field.begin();
        Json reply{
            {"bet", bet},
            {"state", now.IsPlayed() ? 1 : 0},
            {"timeRemain", static_cast<double>((now.IsPlayed() ? kPlayTime : kRoundTime) - now.time) / 1000},
            {"pool", round.Pool},
            {"topInfo", ToJson(field.first(kRows))}};
        if (now.IsPlayed()) { // the player between his neighbours
            const auto first = std::clamp<std::ptrdiff_t>(self - kRows / 2, 0, std::ssize(field) - kRows);
            reply["rankInfo"] = ToJson(field.subspan(first, kRows));
        } else { // the best, and the player
            reply["rankInfo"] = ToJson(field.first(self < kRows ? kRows : kRows - 1));
            if (self >= kRows && self < std::ssize(field))
                reply["rankInfo"].push_back(ToJson(field[self]));
        }
        Answer(response, kOk, reply);
    });
}

// What the player has won in the round so far. One that comes too late changes nothing.
void ReportScore(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        if (!Moment(state).IsPlayed()) {
            Answer(response, kInvalidParam);
            return;
        }
        Record record = OpenTournaments(state);
        Json& player = PlayersOf(record, body.at("bet"))[body["UDID"].get<std::string>()];
        const std::uint64_t before = player.is_null() ? 0 : player["score"].get<std::uint64_t>();
        player = {
            {"Icon", body.at("Icon")},
            {"bet", body["bet"]},
            {"score",
             std::max(before, body.at("score").get<std::uint64_t>())}, // reports can overtake each other
            {"VipPoint", std::stoi(body.at("VipPoint").get<std::string>())}};
        record.Save();
        Answer(response, kOk);
    });
}

void CheckTournamentReward(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record record = OpenTournaments(state);
        record.Save();
        const Json prizes = record.all.value("Prizes", Json::object());
        Answer(response, kOk, {{"reward", prizes.value(body["UDID"].get<std::string>(), Json::array())}});
    });
}

// The player has it.
void GetTournamentReward(State& state, const httplib::Request& request, httplib::Response& response) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record record = OpenTournaments(state);
        Json& prizes = record.all["Prizes"][body["UDID"].get<std::string>()];
        const auto prize =
            std::ranges::find(prizes, body.at("id"), [](const Json& each) { return each["id"]; });
        if (prize == prizes.end()) {
            Answer(response, kGiftNotExist);
            return;
        }
        prizes.erase(prize);
        record.Save();
        Answer(response, kOk);
    });
}

} // namespace server
