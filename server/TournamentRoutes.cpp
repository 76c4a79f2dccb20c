/*
 * Runs the tournaments without a timer: each request goes through OpenTournaments, which pays out
 * a finished round and starts the next one when it is due. GetTournament and ReportScore then work
 * on the players of one section, while CheckTournamentReward and GetTournamentReward work on the
 * prizes, which outlast the rounds. Standings aren't stored but made by MakeTournamentField
 * whenever they are needed.
 */
#include "server/TournamentRoutes.h"

#include "server/TournamentField.h"

#include <algorithm>

namespace server {
namespace {

using TournamentHelperNew::BetToSection;

constexpr std::int64_t kRoundTime = 600'000, kPlayTime = 570'000; // milliseconds; the rest is a break
constexpr int kRows = 5;                                          // of the game's lists

// Rounds are counted from 1970, so all requests agree on them without a stored start. At
// 1,800,000,570,000 it is round 3,000,000 with time 570,000, the first millisecond of the break.
struct Moment {
    explicit Moment(const State& state)
        : round(state.settings.Now() / kRoundTime), time(state.settings.Now() % kRoundTime) {}
    bool IsPlayed() const { return time < kPlayTime; }

    std::int64_t round, time;
};

std::vector<TournamentUserInfor> ReadPlayers(const Json& players) {
    std::vector<TournamentUserInfor> list;
    // The rank stays 0 here; MakeTournamentField sets it.
    for (const auto& [id, player] : players.items())
        list.push_back({player["Icon"], id, 0, player["score"], player["VipPoint"]});
    return list;
}

void PayPrizes(Json& tournaments) {
    const std::int64_t round = tournaments["Round"];
    // Made at first: a new member moves the others.
    Json& prizes = *tournaments.emplace("Prizes", Json::object()).first;
    for (const auto& [section, players] : tournaments["Sections"].items()) {
        if (players.empty())
            continue;
        // Any player's bet will do, as all bets here belong to the same section.
        const std::uint64_t bet = players.front()["bet"];
        // Progress 1 gives the rivals their final scores.
        for (const auto& user : MakeTournamentField(round, bet, 1, ReadPlayers(players)).RankInfor) {
            // Rivals are in the field but not among the players, so their prizes go to nobody.
            if (user.Reward > 0 && players.contains(user.UDID))
                prizes[user.UDID].push_back(
                    {{"id", std::to_string(round) + "/" + section},
                     {"bet", players[user.UDID]["bet"]},
                     {"rank", user.Rank},
                     {"coins", user.Reward}});
        }
    }
}

// With the current round. Prizes are ready as soon as one has been played.
Json& OpenTournaments(GameRequest& request) {
    Json& all = request.File("tournaments");
    const Moment now(request.state);
    // In a new file there is no round yet, so nothing counts as old; all.empty() below starts the
    // first one.
    const bool isOld = all.value("Round", now.round) != now.round;
    // IsPaid keeps the many requests of one break from paying again. If nobody asks during the
    // break, the next request pays, even days later.
    if ((isOld || !now.IsPlayed()) && !all.value("IsPaid", true)) {
        PayPrizes(all);
        all["IsPaid"] = true;
    }
    // Must follow the payment, which still needs the old round and its players. Prizes are left
    // alone, so they can be fetched in later rounds.
    if (isOld || all.empty()) {
        all["Round"] = now.round;
        all["IsPaid"] = false;
        all["Sections"] = Json::object();
    }
    return all;
}

// Those in the bet's section.
Json& OpenPlayers(GameRequest& request, std::uint64_t bet) {
    const std::string section = std::to_string(BetToSection(bet));
    // The reference holds only until another section is added, which can move the others.
    return *OpenTournaments(request)["Sections"].emplace(section, Json::object()).first;
}

// Of who has logged in with Facebook; empty for others.
std::string PictureOf(const Json& account, const std::string& pictures) {
    const std::string prefix = "FB_";
    for (const std::string id : account["SocialIds"]) {
        // "FB_1" gives an address that ends in "1/picture", the form that the route for portraits
        // expects.
        if (id.starts_with(prefix))
            return pictures + id.substr(prefix.size()) + "/picture";
    }
    return "";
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
Json GetTournament(GameRequest& request, Json& account) {
    const std::uint64_t bet = request.body.at("bet");
    const std::string id = request.body.at("UDID"), pictures = request.state.address + "graph/";
    const Moment now(request.state);
    Json& players = OpenPlayers(request, bet);
    // emplace keeps an entry that exists, so asking again doesn't reset the score. In the break
    // nobody joins, as prizes are already paid.
    if (now.IsPlayed())
        players.emplace(
            id, Json{{"Icon", PictureOf(account, pictures)}, {"bet", bet}, {"score", 0}, {"VipPoint", 0}});

    // Halfway, at 285,000, it is 0.5. In the break it stays at 1, so rivals' scores match those
    // that PayPrizes used.
    const double progress = std::min(1.0, static_cast<double>(now.time) / kPlayTime);
    const TournamentInformation round =
        MakeTournamentField(now.round, bet, progress, ReadPlayers(players), pictures);
    const std::span field(round.RankInfor);
    // Equals the size of the field if the player isn't in it, which happens only in the break.
    const auto self = std::ranges::find(field, id, &TournamentUserInfor::UDID) - field.begin();
    // timeRemain is in seconds, to the end of play or of the break: 30 at time 540,000 and 10 at
    // 590,000.
    Json reply{
        {"bet", bet},
        {"state", now.IsPlayed() ? 1 : 0},
        {"timeRemain", static_cast<double>((now.IsPlayed() ? kPlayTime : kRoundTime) - now.time) / 1000},
        {"pool", round.Pool},
        {"topInfo", ToJson(field.first(kRows))}};
    if (now.IsPlayed()) { // the player between his neighbours
        // The player at index 7 sees 5 to 9. At either end the window stops at the edge and still
        // has five rows.
        const auto first = std::clamp<std::ptrdiff_t>(self - kRows / 2, 0, std::ssize(field) - kRows);
        reply["rankInfo"] = ToJson(field.subspan(first, kRows));
    } else { // the best, and the player
        // A player below the first five takes the fifth row. Whoever didn't take part gets the
        // best four alone.
        reply["rankInfo"] = ToJson(field.first(self < kRows ? kRows : kRows - 1));
        if (self >= kRows && self < std::ssize(field))
            reply["rankInfo"].push_back(ToJson(field[self]));
    }
    return reply;
}

// What the player has won in the round so far. One that comes too late changes nothing.
Json ReportScore(GameRequest& request, Json&) {
    const Json& body = request.body;
    // By now the round may have been paid, and a later score would no longer match its prizes.
    if (!Moment(request.state).IsPlayed())
        return {{"error", kInvalidParam}};
    // Makes a null entry for a player who reports without having asked for the tournament first.
    Json& player = OpenPlayers(request, body.at("bet"))[request.Text("UDID")];
    const std::uint64_t before = player.is_null() ? 0 : player["score"].get<std::uint64_t>();
    player = {
        {"Icon", body.at("Icon")},
        {"bet", body.at("bet")},
        {"score", std::max(before, body.at("score").get<std::uint64_t>())}, // reports can overtake each other
        {"VipPoint", std::stoi(request.Text("VipPoint"))}};
    return {};
}

Json CheckTournamentReward(GameRequest& request, Json&) {
    // Only looks: a prize stays until GetTournamentReward removes it, so a lost reply costs the
    // player nothing.
    const Json prizes = OpenTournaments(request).value("Prizes", Json::object());
    return {{"reward", prizes.value(request.Text("UDID"), Json::array())}};
}

// The player has it.
Json GetTournamentReward(GameRequest& request, Json&) {
    // For a player without prizes this is null, which has no elements, so the search ends in the
    // error below.
    Json& prizes = OpenTournaments(request)["Prizes"][request.Text("UDID")];
    const auto prize =
        std::ranges::find(prizes, request.body.at("id"), [](const Json& each) { return each["id"]; });
    if (prize == prizes.end())
        return {{"error", kGiftNotExist}};
    // Asking for the same id again then gives kGiftNotExist, so a prize is taken only once.
    prizes.erase(prize);
    return {};
}

} // namespace server
