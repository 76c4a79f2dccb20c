#include "engine/core/Json.h"
#include "social/rules/TournamentManagerNew.h"
#include "tests/LongRun.h"
#include "tests/kills/KilledGame.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <random>

using engine::Json;

namespace {

// A player for whom the server has three prizes of tournaments in each round. They are worth 1, 10 and 100,
// so that the digits of what he has gained tell how often each was paid. He looks for them and takes them
// while replies get lost, and is killed at any moment.
struct KilledPrizeWinners : KilledGame {
    KilledPrizeWinners() {
        guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
        credits = kGuest;
    }
    void SendPrizes(int round) const {
        Json tournaments;
        for (const int coins : {1, 10, 100})
            tournaments["Prizes"][guest].push_back(
                {{"id", std::to_string(round) + "/" + std::to_string(coins)},
                 {"bet", 10'000},
                 {"rank", 11},
                 {"coins", coins}});
        WriteServerFile("tournaments.json", tournaments);
    }
    bool HasPrizes() const { return !ReadServerFile("tournaments.json")["Prizes"][guest].empty(); }

    std::string guest;
    std::uint64_t credits = 0; // when the round began
};

TEST_F(KilledPrizeWinners, HaveEachPrizeOnce) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS", 4);
    int kills = 0, round = 0;
    while (kills < wanted && !HasFailure()) {
        SendPrizes(++round);
        Control(LoseReplies(chance, {"/rank/check_reward", "/rank/get_reward"}));
        isKilledWhileStarting = chance() % 4 == 0;
        const int change = 1 + static_cast<int>(chance() % 12);
        std::mt19937 mood(chance());
        const auto act = [&](LivingGame& game) {
            for (int i = 0; i < 40; ++i) {
                if (mood() % 2 == 0)
                    TournamentManagerNew::Instance().CheckReward();
                else
                    TournamentManagerNew::Instance().Reward();
                for (unsigned frames = mood() % 10; frames > 0; --frames)
                    game.Frame();
            }
        };
        SCOPED_TRACE("round " + std::to_string(round) + ", change " + std::to_string(change));
        kills += !Play(act, change);
        Control(R"({"routes": null})");
        const auto game = Start();
        for (int i = 0; i < 4 && HasPrizes(); ++i) { // the last time only tells the server what he has
            TournamentManagerNew::Instance().CheckReward();
            game->Settle();
            TournamentManagerNew::Instance().Reward();
            game->Settle();
        }
        EXPECT_FALSE(HasPrizes());
        EXPECT_EQ(game->Credits() - std::exchange(credits, game->Credits()), 111u);
    }
    if (HasFailure() || wanted > 4)
        std::printf("%d kills in %d rounds of prizes\n", kills, round);
}

} // namespace
