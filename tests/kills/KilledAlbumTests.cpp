#include "cards/rules/CollectCardManager.h"
#include "tables/CardWeightByBetData.h"
#include "tests/GameRun.h"
#include "tests/LongRun.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

#include <random>

namespace {

constexpr std::uint64_t kBet = 10'000, kCredits = 1'000'000'000;
constexpr int kReward = 1000; // of each card with one star

// Every round brings a card with one star.
void MakeCardsCertain(engine::World&) {
    const std::string weights = TableOf<CardWeightByBetData>({{0, "0,1", "0,1", "0,1", "0,1"}});
    AssetManager::Instance().AddBundle(engine::Bundle::Open(
        "cards", engine::Bundle::Pack({{"Excels/Game/GameSetting_CardWeightByBet.tsv", weights}})));
}

// Missions that nobody ever ends count the rounds and their wins in the same saves.
MissionBundle Counters() {
    MissionBundle bundle;
    constexpr std::int64_t kNever = 1'000'000'000'000;
    bundle.Add(1, MissionType::Spin, kNever, 2, 11);
    bundle.Add(2, MissionType::WinAmount, kNever, 2, 12);
    return bundle;
}

struct Balance { // as the next start finds it
    std::uint64_t credits, rounds = 0, wins = 0;
    int waiting, collected;
};

Balance ReadBalance(const std::string& folder) {
    TestGame game;
    game.world.application.dataFolder = folder;
    const CollectCardManager& album = CollectCardManager::Instance();
    const UserBasicData& records = UserBasicData::Instance();
    Balance balance{records.Credits(), 0, 0, album.GetNeedRevealCardNumber(), album.GetTotalCollectCount()};
    for (const std::uint64_t value : records.MissionDatas.Get())
        (Mission::GetMissionId(value) == 1 ? balance.rounds : balance.wins) =
            Mission::GetMissionProgress(value);
    return balance;
}

// Each card is in the album, waits, or has paid, wherever the game is killed.
//   KILLS=300 build/release/tests --gtest_filter='KilledAlbum.*'
TEST(KilledAlbum, HasEachCardOnce) {
    const std::string folder = testing::TempDir() + "killed-album";
    std::filesystem::remove_all(folder);
    {
        TestGame game;
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        game.world.application.dataFolder = folder;
        AssetManager::Instance().OpenSources();
        UserBasicData::Instance().IsFirstSpin = false;
        UserBasicData::Instance().SetUserLevelData({100, 0}, false);
        CreditsManager::Instance().SetCredits(kCredits);
        UserDeviceLocalData& device = UserDeviceLocalData::Instance();
        device.FirstPlayMacthineDic->emplace("M56", "M56");
        device.BetNumber = kBet;
        device.Save();
    }
    Counters().Write(folder);
    std::mt19937 random(1);
    std::uint64_t again = 0;
    for (int kill = 1; kill <= TimesOr("KILLS", 12); ++kill) {
        {
            GameRun run(folder, MakeCardsCertain);
            MissionManager::Instance().Init();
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
        again = balance.rounds - static_cast<std::uint64_t>(balance.waiting + balance.collected);
        ASSERT_EQ(balance.credits + balance.rounds * kBet, kCredits + balance.wins + again * kReward)
            << "after kill " << kill;
    }
    EXPECT_GT(again, 0u);
}

} // namespace
