/*
 * Breaks off a game after a random number of frames, again and again on one data folder, and
 * checks after each time that the sums still agree. The GameRun is gone before ReadBalance opens a
 * new TestGame on the same folder, so the figures are those of a new start. Rounds, wins, credits
 * and cards are tied together by a single equation.
 */
#include "cards/rules/CollectCardManager.h"
#include "tables/CardWeightByBetData.h"
#include "tests/GameRun.h"
#include "tests/LongRun.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <random>

namespace {

constexpr std::int64_t kBet = 10'000, kCredits = 1'000'000'000;
constexpr int kReward = 1000; // of each card with one star

// Every round brings a card with one star.
void MakeCardsCertain(engine::World&) {
    const std::string weights = TableOf<CardWeightByBetData>({{0, "0,1", "0,1", "0,1", "0,1"}});
    AssetManager::Instance().AddBundle(engine::Bundle::Open(
        "cards", engine::Bundle::Pack({{"Excels/Game/GameSetting_CardWeightByBet.tsv", weights}})));
}

struct Balance { // as the next start finds it
    std::int64_t credits, rounds, wins, waiting, collected;
};

Balance ReadBalance(const std::string& folder) {
    TestGame game;
    game.world.application.dataFolder = folder;
    const CollectCardManager& album = CollectCardManager::Instance();
    return {
        static_cast<std::int64_t>(UserBasicData::Instance().Credits()),
        MissionBundle::Counted(MissionBundle::kRounds),
        MissionBundle::Counted(MissionBundle::kWins),
        album.GetNeedRevealCardNumber(),
        album.GetTotalCollectCount()};
}

// Each card is in the album, waits, or has paid, wherever the game is killed.
//   MANY_KILLS=300 build/release/tests --gtest_filter='KilledAlbum.*'
TEST(KilledAlbum, HasEachCardOnce) {
    const std::string folder = testing::TempDir() + "killed-album";
    std::filesystem::remove_all(folder);
    SaveRichPlayer(folder, "M56", 1, kCredits);
    MissionBundle missions;
    missions.AddCounters();
    missions.Write(folder);
    std::mt19937 random(1);
    std::int64_t again = 0;
    for (int kill = 1; kill <= TimesOr("MANY_KILLS", 12); ++kill) {
        {
            GameRun run(folder, MakeCardsCertain);
            MissionManager::Instance().Init();
            // A machine that is already playing is left alone, so that what was cut off goes on.
            if (!Machine().IsPlaying())
                run.Enter("M56");
            for (int frames = 100 + static_cast<int>(random() % 600); frames > 0; --frames) {
                if (random() % 200 == 0)
                    CollectCardManager::Instance().RevelCard();
                if (Machine().State == MachineState::Idle)
                    Machine().SpinButtonDown();
                run.PlayFrame();
            }
        }
        const Balance balance = ReadBalance(folder);
        // Each round brought one card. What neither waits nor is in the album was a second copy,
        // and paid. After 10 rounds with 3 cards waiting and 5 collected, 2 have paid, so credits
        // and 10 bets must equal the first credits, the wins and 2000.
        again = balance.rounds - balance.waiting - balance.collected;
        ASSERT_EQ(balance.credits + balance.rounds * kBet, kCredits + balance.wins + again * kReward)
            << "after kill " << kill;
    }
    // The value after the last kill. With no second copy at all, the payment for one would never
    // have been tested.
    EXPECT_GT(again, 0);
}

} // namespace
