/*
 * Plays simulated players on the real tables and holds their fortunes against fixed bounds. A
 * WholeGame is built first in each test, since the trials and the managers work on shared
 * singletons. The first test compares a simulated player with the played scene round by round, and
 * the second samples the stored seeds. Most of the others run a trial with a fixed seed and read
 * its figures by name from the Json that it returns, so a bound holds for just these players,
 * levels and spins.
 */
#include "tools/simulate/NewPlayer.h"

#include "assets/AssetManager.h"
#include "core/features/LongLuckyPeriodManager.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/MachineSeedManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "tests/TestGame.h"
#include "tools/simulate/AlbumTrial.h"
#include "tools/simulate/FirstSeeds.h"
#include "tools/simulate/PlayerTrials.h"
#include "tools/simulate/PropsTrial.h"
#include "tools/simulate/RegularTrials.h"
#include "tools/simulate/SeasonTrial.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

#include <gtest/gtest.h>

using engine::Json;

namespace {

struct WholeGame : TestGame {
    WholeGame() {
        // TestGame has set up its world by now, so this replaces the content folder before the
        // asset sources are opened.
        world.application.contentFolder = BUILD_FOLDER "/content"; // with all tables
        AssetManager::Instance().OpenSources();
    }
};

// What a player has after a round.
struct Standing {
    // The initializers read the singletons, so constructing a Standing takes a snapshot of the
    // current moment.
    std::uint64_t credits = CreditsManager::Instance().Credits();
    std::uint64_t bet = MachineController::Instance().GameData().BetAmount();
    float level = UserBasicData::Instance().UserLevel().Level;
    std::int64_t luck = UserBasicData::Instance().LuckyCount;

    // Compares the level exactly too, though it is a float: both ways of playing must do the same
    // sums in the same order.
    friend bool operator==(const Standing&, const Standing&) = default;
    // Lets a failed comparison print both standings in words.
    friend std::ostream& operator<<(std::ostream& out, const Standing& standing) {
        return out << standing.credits << " credits, bet " << standing.bet << ", level " << standing.level
                   << ", luck " << standing.luck;
    }
};

TEST(NewPlayers, FareInSimulationsAsInTheScene) {
    constexpr std::uint32_t kSeed = 7;
    constexpr int kRounds = 120;
    for (const char* machine : {"M1", "M56"}) {
        SCOPED_TRACE(machine);
        WholeGame game;
        std::vector<Standing> simulated;
        {
            // The inner block ends this player's life before the singletons are reset for the
            // second run.
            NewPlayer player(machine, kSeed, kSeed);
            for (int round = 0; round < kRounds; ++round) {
                player.Spin();
                // An empty emplace_back is enough, as the new Standing reads the state that the
                // spin has just left.
                simulated.emplace_back();
            }
        }
        // Makes sure that the rounds include a raised bet; without one the comparison below would
        // say little about new levels.
        EXPECT_GT(simulated.back().bet, simulated.front().bet) << "new levels raise it";

        // The second run must begin from the same state as the first, so nothing of the simulated
        // rounds may remain. The managers and the seed are then set before the scene opens.
        Singletons::Reset();
        RTPCtrlManager::Instance().Init();
        LongLuckyPeriodManager::Instance().Init();
        UserMachineData::Instance().MachineSeed(machine) = kSeed;
        MachineController& controller = MachineController::Instance();
        controller.SetMachineName(machine);
        game.world.scenes.Open("Game");
        game.Play(0.5);
        for (const Standing& expected : simulated) {
            // Done before each press, so that a window left by one round can't stand in the way of
            // the next.
            WindowManager::Instance().ClearAllWindows(); // the rules, a new level
            controller.SpinButtonDown();
            while (controller.State != MachineState::Idle)
                game.world.Frame(1 / 30.0);
            // Stops at the first difference, because every later round builds on the credits and
            // level of this one.
            ASSERT_EQ(Standing(), expected);
        }
    }
}

// A change of how a machine pays spoils nearly all of its seeds, so that a few tell.
TEST(NewPlayers, BeginWithSeedsThatAreStillGood) {
    const WholeGame game;
    for (const char* machine : {"M56", "M1", "M3", "M21"}) {
        const std::vector<std::uint32_t> seeds = MachineSeedManager::GetRandomSeeds(machine);
        ASSERT_GE(seeds.size(), 900u) << machine;
        // Tries every fiftieth seed: with 900 of them these are 0, 50 and so on up to 850, 18 in
        // all.
        for (std::size_t i = 0; i < seeds.size(); i += 50)
            ASSERT_TRUE(FirstSeeds::IsGood(machine, seeds[i])) << "tools/simulate/seeds finds new ones";
    }
}

TEST(NewPlayers, HaveCreditsLeftAfterTheFirstHourAndGoOnRising) {
    const WholeGame game;
    double solvent = 0;
    for (const char* machine : {"M56", "M1", "M3", "M21"}) {
        const Json after =
            PlayerTrials::Spin(machine, /*players=*/50, /*spins=*/2000, /*seed=*/0)["afterSpins"];
        // A mean over the four machines, unlike the level below, which each has to reach. Shares
        // of 1, 1, 1 and 0.96 give 0.99 and pass.
        solvent += after["600"]["haveCreditsLeft"].get<double>() / 4;
        EXPECT_GE(after["2000"]["level"], 24) << machine;
    }
    EXPECT_GE(solvent, 0.98); // of more players all: docs/machines.md
}

TEST(NewPlayers, MeetABoardGameEveryHalfHour) {
    const WholeGame game;
    const Json games = PlayerTrials::Explore(/*players=*/20, /*spins=*/2000, /*seed=*/0)["boardGames"];
    // The limit grows with the count: the first game must come by spin 300, the third by 900. A
    // slow one is excused if those before it came early.
    for (std::size_t i = 0; i < games.size(); ++i)
        EXPECT_LE(games[i].at("spins"), 300 * (i + 1)) << "game " << i;
}

TEST(Players, GetCreditsFromAllSourcesOfADay) {
    const WholeGame game;
    const Json levels = PlayerTrials::PlayDays(/*players=*/1, /*spins=*/100, /*seed=*/0)["levels"];
    EXPECT_EQ(levels.size(), 100u);
    // A source that is absent counts as 0 and so fails here with its name, instead of raising an
    // error.
    for (const char* source : {"Win", "DailyBonus", "HourlyBonus", "LevelUpBonus", "WatchBonusAdBonus"})
        EXPECT_GT(levels[0]["shares"].value(source, 0.0), 0) << source;
}

// Bets grow with the level, and the gift with a table of its own.
TEST(Players, GetFiveBetsOrMoreFromTheStoreEachDay) {
    const WholeGame game;
    for (int level = 1; level <= 300; ++level) {
        // Only the level matters here, so the progress within it is 0 and nothing is saved.
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(level), 0}, /*save=*/false);
        EXPECT_GE(StoreDailyBonusManager::Instance().CurrentReward(), 5 * PlayerTrials::BetOf(level))
            << level;
    }
}

// Gifts must neither leave them without spins nor make wins and packages worthless: docs/economy.md has the
// figures.
TEST(Players, StillCareForCreditsAfterHalfAYear) {
    const WholeGame game;
    const Json trial = RegularTrials::PlayMonths(
        {.spinsOfDay = 100, .bets = PlayerTrials::Bets::Balance}, /*players=*/3, /*seed=*/0);
    // Equals spinsOfDay: even on the worst day no player had to stop early.
    EXPECT_EQ(trial["fewestSpinsOfADay"], 100);
    const Json& after = trial["afterDays"];
    // The poor have lower bounds and the rich an upper one, so the whole range between them is
    // held from both ends.
    EXPECT_GE(after["7"]["poor"], 100);
    EXPECT_GE(after["180"]["poor"], 500);
    EXPECT_LE(after["180"]["rich"], 5000);
}

// At the first level of each group of missions, where bets are the lowest; docs/economy.md has the figures.
TEST(Players, CanDoTheMissionsOfADayAndAWeekWithThreeVisitsADay) {
    const WholeGame game;
    for (const int level : {5, 10, 20, 30, 45, 60, 80}) {
        const Json trial =
            RegularTrials::PlayMissions({.spinsOfDay = 300, .level = level}, /*players=*/3, /*seed=*/0);
        // For three players, 7 daily missions and 10 in the weekly chain: at least 51 entries in
        // total.
        EXPECT_GE(trial["missions"].size(), 3 * (7 + 10)) << "three for each day, and in each weekly chain";
        // Judged one by one, so that an easy mission can't make up for one that hardly anybody
        // completes.
        for (const Json& mission : trial["missions"])
            EXPECT_GT(mission["done"], 0.5) << "level " << level << ": " << mission["text"];
    }
}

// Its tables are tuned for them; docs/economy.md has the figures.
TEST(Players, CompleteGroupsOfACardSeasonAndKeenOnesTheAlbum) {
    const WholeGame game;
    const Json some = SeasonTrial::Play({.spinsOfDay = 300, .level = 20}, /*players=*/10, /*seed=*/1);
    EXPECT_NEAR(some["first group after days"], 10, 5);
    EXPECT_NEAR(some["groups"], 4, 1);
    // The key itself has to be missing; an entry of 0 would fail too.
    EXPECT_FALSE(some.contains("albums"));
    // More than three times the spins, and the highest bets, should be enough for an album.
    const Json keen = SeasonTrial::Play(
        {.spinsOfDay = 1000, .level = 20, .bets = PlayerTrials::Bets::Highest}, /*players=*/5, /*seed=*/1);
    EXPECT_GE(keen["albums"], 1);
    for (const Json& season : {some, keen})
        EXPECT_LT(season["back from groups and albums"], 0.01);
}

TEST(Players, FinishACycleOfBingoAndOfTheBoardsInAWeek) {
    const WholeGame game;
    // Both trials take the same arguments and give the same keys, so one body serves for the two.
    for (const auto play : {PropsTrial::PlayBingo, PropsTrial::PlaySnakes}) {
        const Json some = play({.spinsOfDay = 500, .level = 65}, /*players=*/5, /*seed=*/1);
        // From 5 to 7 days, with exactly one cycle finished in the trial.
        EXPECT_NEAR(some["first cycle after days"], 6, 1);
        EXPECT_EQ(some["cycles"], 1);
        const Json keen = play({.spinsOfDay = 2000, .level = 65}, /*players=*/5, /*seed=*/1);
        EXPECT_NEAR(keen["back"], 0.01, 0.003);
        // More than half of the return has to come in the first cycle: of 0.01 in all, over 0.005.
        // The cast turns the Json value into a number that can be divided.
        EXPECT_GT(keen["back in the first cycle"], static_cast<double>(keen["back"]) / 2);
        // Here a missing key means that the fault never occurred, so the default of 0 passes.
        for (const char* fault : {"balls later than planned", "boards outside their difficulties"})
            EXPECT_EQ(keen.value(fault, 0.0), 0) << fault;
    }
}

TEST(Players, CanDoTheMissionOfEachDayOfBingoAndOfTheBoards) {
    const WholeGame game;
    for (const auto play : {PropsTrial::PlayBingo, PropsTrial::PlaySnakes}) {
        for (const int level : {15, 25, 45}) {
            const Json run = play({.spinsOfDay = 300, .level = level}, /*players=*/20, /*seed=*/1);
            // The trial names its results by day, from 1 to 7, and each day has to pass alone.
            for (int day = 1; day <= 7; ++day)
                EXPECT_GT(run["mission of day " + std::to_string(day)], 0.5)
                    << "level " << level << ", day " << day;
        }
    }
}

TEST(Players, GetALittleBackFromTheOlderAlbum) {
    const WholeGame game;
    const Json trial = AlbumTrial::Play(/*players=*/1, /*spinsOfDay=*/300, /*seed=*/0);
    for (const Json& player : trial["bets"]) {
        EXPECT_LT(player["back"], 0.04) << player["bet"]; // of more players 3 in 100: docs/economy.md
        EXPECT_LT(player["backIfHoarded"], 0.04) << player["bet"];
    }
    EXPECT_LT(trial["beginners"]["firstGroup"], 90) << "days";
}

} // namespace
