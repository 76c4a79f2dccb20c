/*
 * Checks the tournament's rules and its manager against a test server whose clock, files and
 * replies the tests control. The helpers for sections, labels and prizes are tried alone first.
 * The other tests go through TournamentPlayer, whose calls report a score or ask the server and
 * then play on until the network is quiet, so that results can be read at once. The place of the
 * server's clock in a round of 600 seconds decides whether a score still counts and whether a
 * prize is waiting.
 */
#include "events/MachineEvents.h"
#include "tests/social/TournamentPlayer.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

using engine::Json;
using namespace TournamentHelperNew;

namespace {

TEST(TournamentSections, HaveTheirBetsAndPrizes) {
    // The bets lie on both sides of the limits. A section includes its upper limit while the label
    // already changes there: 2'000 is still in section 1 but reads "2000-50K".
    const struct {
        std::uint64_t bet;
        int section;
        const char* bets;
        std::uint64_t rank50;
    } cases[] = {
        {1'999, 1, "0-2000", 0},
        {2'000, 1, "2000-50K", 0},
        {2'001, 2, "2000-50K", 0},
        {1'000'000, 3, "At least 1000K", 20'000},
        {1'000'001, 4, "At least 1000K", 400'000},
    };
    for (const auto& [bet, section, bets, rank50] : cases) {
        EXPECT_EQ(BetToSection(bet), section) << bet;
        EXPECT_EQ(BetToSectionString(bet), bets) << bet;
        TournamentInformation info;
        info.Bet = bet;
        info.Pool = 12'345;
        std::vector<std::uint64_t> prizes;
        // Ranks 1 to 5 get 30, 20, 15, 10 and 5 percent of the pool and ranks 6 and 10 get 2
        // percent, rounded down: 30 percent of 12'345 is 3703.5 and pays 3703. Ranks 11 and 50 get
        // a sum that is no share of the pool, as 20'000 is more than the pool itself. Ranks 0 and
        // 51 get nothing.
        for (const int rank : {0, 1, 2, 3, 4, 5, 6, 10, 11, 50, 51})
            prizes.push_back(CalculateRewardByRank(info, rank));
        EXPECT_EQ(
            prizes,
            (std::vector<std::uint64_t>{0, 3703, 2469, 1851, 1234, 617, 246, 246, rank50, rank50, 0}));
        info.Pool = 90'000'000'000'000'000; // of a forged score
        // A share of 20 percent would be 18'000'000'000'000'000; the prize stops at the largest
        // signed 32-bit number instead.
        EXPECT_EQ(CalculateRewardByRank(info, 2), 2'147'483'647u);
    }
}

struct Tournaments : testing::Test, TournamentPlayer {};

TEST_F(Tournaments, LeadFromTheLastPlaceToAPrize) {
    EXPECT_EQ(Rank(), TournamentMaxRank);
    EXPECT_EQ(manager.GetTournamentState(), TournamentState::State_Playing);
    // The player starts at second 60, and 60 + 510 = 570: scores count for the first 570 seconds
    // of a round, and the rest is left for the results.
    EXPECT_NEAR(manager.LastPlayingTime(), 510, 5);
    Win(50'000);
    Win(50'000);
    EXPECT_EQ(manager.GetSelfInfomation()->Score, 100'000u);
    const int middle = Rank();
    EXPECT_LT(middle, 100);
    // Two players above, the player in the middle at index 2, and two below.
    const auto& neighbours = manager.Information().RankInfor;
    ASSERT_EQ(neighbours.size(), 5u);
    EXPECT_EQ(neighbours[2].UDID, UserBasicData::Instance().UDID.Get());
    EXPECT_GT(neighbours[1].Score, 100'000u);
    EXPECT_EQ(neighbours[1].Rank, middle - 1);
    Win(50'000'000);
    EXPECT_EQ(Rank(), 1);
    // Scores of one round add up: 100'000 + 50'000'000.
    EXPECT_EQ(manager.Information().TopInfor[0].Score, 50'100'000u);
    Check();
    EXPECT_FALSE(manager.PendingReward()) << "the round is still played";

    // One second after play has ended at 570, but before the next round begins at 600.
    GoTo(571);
    Fetch();
    EXPECT_EQ(manager.GetTournamentState(), TournamentState::State_End);
    Win(1);
    EXPECT_EQ(manager.GetSelfInfomation()->Score, 50'100'000u) << "too late";
    Check();
    ASSERT_TRUE(manager.PendingReward());
    const std::uint64_t prize = manager.PendingReward()->Coins;
    EXPECT_EQ(prize, CalculateRewardByRank(manager.Information(), 1));
    EXPECT_GT(prize, 300'000u);

    const std::uint64_t credits = CreditsManager::Instance().Credits();
    // The second call finds the prize already taken. It must neither pay nor raise another event.
    manager.Reward();
    manager.Reward();
    Settle();
    EXPECT_EQ(CreditsManager::Instance().Credits() - credits, prize);
    ASSERT_EQ(rewarded.events.size(), 1u);
    EXPECT_EQ(rewarded.events[0].Rank, 1);
}

TEST_F(Tournaments, KeepWhatOneAccountHasWonFromAnother) {
    Win(50'000'000);
    GoTo(571);
    Check();
    ASSERT_TRUE(manager.PendingReward());
    game.Play(1);
    EXPECT_EQ(LocalScore(kBet), 50'000'000u);
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_EQ(LocalScore(kBet), 50'000'000u) << "the same account was loaded again";
    *UserBasicData::Instance().UDID = "another";
    // The id has changed before this event, so the manager takes the player for another one and
    // drops the local score and the waiting prize. The event before it, with the same id, had to
    // keep the score.
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_EQ(LocalScore(kBet), 0u);
    EXPECT_FALSE(manager.PendingReward());
}

TEST_F(Tournaments, FindTheirPrizeByThemselves) {
    Win(50'000'000);
    // Five seconds before the end of play. This fetch tells the manager how much time remains.
    GoTo(565);
    Fetch();
    GoTo(572);
    // Neither Fetch() nor Check() is called after the jump to second 572, so the manager has to
    // ask for the prize on its own.
    WaitFor([this] { return manager.PendingReward() != nullptr; }, 0.1);
    EXPECT_EQ(manager.GetTournamentState(), TournamentState::State_End) << "asked right after the end";
}

TEST_F(Tournaments, PayAPrizeOnceHoweverOftenTheServerNamesIt) {
    Win(50'000'000);
    GoTo(571);
    Check();
    const std::uint64_t credits = CreditsManager::Instance().Credits(),
                        prize = manager.PendingReward()->Coins;
    // The claim fails at the server, which therefore goes on naming the prize. The next Check()
    // must not make it pending again, and the reward event has to wait until the server has
    // confirmed.
    server.Control(R"({"routes": {"/rank/get_reward": {"status": 500}}})");
    manager.Reward();
    Settle();
    Check();
    EXPECT_FALSE(manager.PendingReward());
    EXPECT_TRUE(rewarded.events.empty());
    server.Control(R"({"routes": null})");
    Check(); // the server hears it now
    EXPECT_EQ(rewarded.events.size(), 1u);
    Check();
    EXPECT_EQ(CreditsManager::Instance().Credits() - credits, prize);
    // The note that a prize is settled guards against paying it again. It goes once the server has
    // heard of the claim.
    EXPECT_TRUE(UserBasicData::Instance().SettledMails->empty());
}

TEST_F(Tournaments, RankPlayersWithSimilarBets) {
    // Both players have the same score, but only ann is in section 2, where the player's bet of
    // 10'000 belongs. With 60'000'000 against her 70'000'000 the player is second; if bob counted
    // too, he would be third.
    Json tournaments = ReadServerFile("tournaments.json");
    const Json other{{"Icon", ""}, {"bet", 50'000}, {"score", 70'000'000}, {"VipPoint", 5}};
    tournaments["Sections"]["2"]["ann"] = other;
    tournaments["Sections"]["1"]["bob"] = other;
    WriteServerFile("tournaments.json", tournaments);
    Win(60'000'000);
    EXPECT_EQ(manager.Information().RankInfor[0].UDID, "ann");
    EXPECT_EQ(Rank(), 2);
    Win(60'000'000);
    EXPECT_EQ(Rank(), 1);

    // Changes the bet, waits for the manager to react and returns the bet of the ranking it then
    // holds. That stays the old one while the section is the same: 20'000 remains in section 2
    // with 10'000, but 1'000 belongs to section 1 and starts a new ranking from the last place.
    const auto bet = [this](std::uint64_t from, std::uint64_t to) {
        UserDeviceLocalData::Instance().BetNumber = to;
        TovrelEventManager::instance().Raise(
            NumberChangeEvent{NumberChangeEventType::Type_BetAmount, from, to, "M1"});
        game.Play(1.1);
        Settle();
        return manager.Information().Bet;
    };
    EXPECT_EQ(bet(kBet, 20'000), kBet) << "it still counts for the same ranking";
    EXPECT_EQ(bet(20'000, 1'000), 1'000u);
    EXPECT_EQ(Rank(), TournamentMaxRank);
}

TEST_F(Tournaments, StayAsTheyAreIfTheServerMakesNoSense) {
    std::vector<HandleType> errors;
    int updates = 0;
    manager.TournamentNetworkErrHandler.Add(
        &manager, [&errors](HandleType type, const std::string&) { errors.push_back(type); });
    manager.TournamentInfoUpdateHandler.Add(&manager, [&updates](const auto&) { ++updates; });
    const Json user{{"Icon", ""}, {"UDID", "ann"}, {"rank", 1}, {"score", 5}, {"VipPoint", 0}};
    const Json good{
        {"error", 0}, {"bet", kBet}, {"state", 1}, {"timeRemain", 100}, {"pool", 7}, {"rankInfo", {user}}};
    // Each copy spoils one thing in a good reply: a player listed twice, a missing field, a pool
    // below zero.
    Json twice = good, incomplete = good, negative = good;
    twice["rankInfo"].push_back(user);
    incomplete.erase("pool");
    negative["pool"] = -1;
    const std::uint64_t pool = manager.Information().Pool;
    for (const Json& reply : {twice, incomplete, negative}) {
        server.Control(Json{{"routes", {{"/rank/get_info", {{"body", reply.dump()}}}}}}.dump());
        Fetch();
        EXPECT_EQ(manager.Information().Pool, pool);
    }
    EXPECT_EQ(errors, std::vector(3, HandleType::Type_Fetch));
    // One amount below zero and one just above the 32-bit limit of 2'147'483'647. Neither may
    // become a pending prize.
    for (const std::int64_t coins : {-5ll, 2'147'483'648ll}) {
        const Json prize{{"id", "1"}, {"bet", kBet}, {"rank", 1}, {"coins", coins}};
        const Json prizes{{"error", 0}, {"reward", {prize}}};
        server.Control(Json{{"routes", {{"/rank/check_reward", {{"body", prizes.dump()}}}}}}.dump());
        Check();
        EXPECT_FALSE(manager.PendingReward());
        EXPECT_EQ(errors.back(), HandleType::Type_Check);
    }
    // Refused replies must not reach the listeners for updates.
    EXPECT_EQ(updates, 0);
    server.Control(Json{{"routes", {{"/rank/get_info", {{"body", good.dump()}}}}}}.dump());
    game.Play(10.1); // it asks again
    Settle();
    EXPECT_EQ(updates, 1);
    // The reply names ann alone. The manager adds the player itself, so that Rank() has an entry
    // to read.
    EXPECT_EQ(manager.Information().RankInfor.size(), 2u) << "with the player, on the last place";
    EXPECT_EQ(Rank(), TournamentMaxRank);
}

} // namespace
