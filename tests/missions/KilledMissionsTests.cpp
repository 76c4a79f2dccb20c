/*
 * Runs the game again and again on one data folder, ends it after a random number of frames and
 * checks that the saved credits agree with the saved counters. Three endless weekly missions serve
 * as the books: they record rounds, bets and wins next to the balance. ReadBalance opens the
 * folder in a fresh game after a run has ended, so it sees what was saved and not what was in
 * memory. The fixed random seed makes the choice of frames and collections repeatable.
 */
#include "framework/NetworkTimeHelper.h"
#include "machine/GameData.h"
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
constexpr int kMissions = 30; // of a day
constexpr int kReward = 7;    // credits

// Daily ids are 100 * weekday + place, so 304 is the fifth mission of weekday 3 and id % 100 gives
// its place. The three counters have ids below 100 and cannot clash with them. Their target of
// 10^12 is out of reach, so they stay open and go on counting.
MissionBundle EndlessMissions() {
    MissionBundle bundle;
    for (int weekday = 1; weekday <= 7; ++weekday) {
        for (int place = 0; place < kMissions; ++place)
            bundle.Add(100 * weekday + place, MissionType::Spin, 1, 1, weekday).Credits = kReward;
    }
    constexpr std::int64_t kNever = 1'000'000'000'000;
    bundle.Add(1, MissionType::Spin, kNever, 2, 11);
    bundle.Add(2, MissionType::CostBet, kNever, 2, 12);
    bundle.Add(3, MissionType::WinAmount, kNever, 2, 13);
    return bundle;
}

// What the files hold, as the next start finds it.
struct Balance {
    std::uint64_t credits, spins = 0, bets = 0, wins = 0;
    int collected = 0; // today
};

// The place of the recorded daily mission tells how many came before it: 304 still open gives 4
// collected, 304 collected gives 5. Missions without a record leave their fields at 0.
Balance ReadBalance(const std::string& folder) {
    TestGame game;
    game.world.application.dataFolder = folder;
    const UserBasicData& records = UserBasicData::Instance();
    Balance balance{records.Credits()};
    for (const std::uint64_t value : records.MissionDatas.Get()) {
        const int id = Mission::GetMissionId(value);
        const std::uint64_t progress = Mission::GetMissionProgress(value);
        if (id == 1)
            balance.spins = progress;
        else if (id == 2)
            balance.bets = progress;
        else if (id == 3)
            balance.wins = progress;
        else
            balance.collected = id % 100 + (Mission::GetMissionState(value) == MissionState::Collected);
    }
    return balance;
}

// Wherever it is killed, the next start finds each round that it has paid also counted, and the other way
// round; and of each reward both the mark and the credits.
//   KILLS=300 build/release/tests --gtest_filter='KilledMissions.*'
TEST(KilledMissions, CountEachRoundAndPayEachRewardOnce) {
    const std::string folder = testing::TempDir() + "killed-missions";
    std::filesystem::remove_all(folder);
    {
        // The block ends this game before the first run opens the folder, so the runs start from
        // what is saved here.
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
    EndlessMissions().Write(folder);
    std::mt19937 random(1);
    std::uint64_t rewards = 0;
    int collected = 0, day = 0;
    for (int kill = 1; kill <= TimesOr("KILLS", 12); ++kill) {
        // This holds for kills 6, 12, 18 and so on. Such a run collects nothing until its midnight
        // has passed, so the rewards that it adds all belong to the new day, and counting them
        // from 0 is right.
        bool isMidnightToCome = kill % 6 == 0; // in the middle of a round
        if (isMidnightToCome)
            collected = 0;
        {
            GameRun run(folder);
            engine::Clock& clock = engine::World::Current().clock;
            // Moves the clock by whole days, given in milliseconds. A new run needs it at its
            // start, as the date reached by the run before is kept only in the variable day.
            const auto set = [&](int date) { clock.SetUtc(clock.Utc() + date * std::int64_t{86'400'000}); };
            set(day);
            MissionManager& missions = MissionManager::Instance();
            missions.Init();
            if (!Machine().IsPlaying())
                run.Enter("M56");
            // Plays 100 to 699 frames. A run that waits for its midnight goes on below zero until
            // a round is under way, because the change must hit a spinning machine.
            for (int frames = 100 + static_cast<int>(random() % 600); frames > 0 || isMidnightToCome;
                 --frames) {
                if (isMidnightToCome && frames < 100 && Machine().State == MachineState::Spinning) {
                    isMidnightToCome = false;
                    set(day == 0 ? 1 : -1); // in the same week
                    // The date swings between two neighbouring days: from 0 to 1 the clock goes
                    // forward, from 1 to 0 back.
                    day = 1 - day;
                    missions.Init(); // as if the player's data were loaded
                }
                for (const Mission* mission : missions.GetMissionListByType(MissionFreshType::Daily)) {
                    // One chance in twenty per frame spreads the collections over the phases of a
                    // round, so that kills fall before and after them.
                    if (!isMidnightToCome && mission->GetState() == MissionState::Finish &&
                        random() % 20 == 0)
                        missions.TryCollectMissionReward(mission->GetId());
                }
                if (Machine().State == MachineState::Idle)
                    Machine().SpinButtonDown();
                run.PlayFrame();
            }
        }
        const Balance balance = ReadBalance(folder);
        // Adds only what is new since the last kill: 4 collected then and 6 now make 2 * 7 = 14
        // credits.
        rewards += static_cast<std::uint64_t>(balance.collected - collected) * kReward;
        collected = balance.collected;
        ASSERT_EQ(balance.bets, balance.spins * kBet) << "after kill " << kill;
        // Bets stand on the left to avoid a subtraction of unsigned numbers. One round that wins
        // 4,000 and one reward leave 999,994,007 credits; with the bet of 10,000 this is
        // 1,000,004,007, the same as 1,000,000,000 + 4,000 + 7.
        ASSERT_EQ(balance.credits + balance.bets, kCredits + balance.wins + rewards) << "after kill " << kill;
    }
    // The equations above also hold when nothing is played or collected, so these two checks make
    // sure that something was.
    EXPECT_GT(ReadBalance(folder).spins, 0u);
    EXPECT_GT(rewards, 0u);
}

} // namespace
