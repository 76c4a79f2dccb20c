#include "assets/AssetManager.h"
#include "core/features/JackpotManager.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "shell/windows/WindowManager.h"
#include "tests/LongRun.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tools/simulate/Simulation.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <random>

using namespace engine;

namespace {

// A few in all tests; tools/simulate/rounds asks for more.
int RoundCount() {
    const char* rounds = std::getenv("ROUNDS");
    return rounds ? std::stoi(rounds) : 30;
}

// A rich player, whose luck the test decides.
struct Rounds : testing::TestWithParam<std::string>, TestGame {
    static constexpr std::uint32_t kSeed = 7;
    static constexpr std::uint64_t kBet = 1'000'000; // with which every jackpot can be won

    Rounds() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        UserBasicData::Instance().SetUserLevelData({100, 0}, false);
        CreditsManager::Instance().SetCredits(100 * kBet);
        UserMachineData::Instance().MachineSeed(GetParam()) = kSeed;
        MachineController::Instance().SetMachineName(GetParam());
        world.scenes.Open("Game");
        Play(0.5);
        WindowManager::Instance().ClearAllWindows(); // the rules
        RTPCtrlManager::Instance().ExitMachine();    // which leaves the luck to the test
        for (auto& [name, info] : *UserMachineData::Instance().MachineInfoDict)
            info.ExtraSeed = kSeed;
        RandomUtility::SeedAllOthers(kSeed);
        JackpotManager::Instance().Init(/*secondsAway=*/0);
        JackpotManagerNew::Instance().Init();
    }
    // Players have been through all of them.
    static void ChooseLuck(int round) {
        const int mode = round % static_cast<int>(CoreLuckyMode::Count);
        RTPCtrlManager::Instance().FixMode(static_cast<CoreLuckyMode>(mode));
    }
    std::uint32_t Seed() const { return UserMachineData::Instance().MachineSeed(GetParam()); }
    std::uint64_t Paid(CreditsChangeSource source) const {
        std::uint64_t sum = 0;
        for (const CreditsChangeEvent& change : changes.events) {
            if (change.Source == source)
                sum += static_cast<std::uint64_t>(change.ChangeValue);
        }
        return sum;
    }

    // What the window shows is what the spin engine has decided, row by row.
    void ExpectTheStopsToBeShown() {
        const CoreMachine& core = *machine.CoreMachine();
        for (const auto& reel : machine.View()->ReelList()) {
            const int i = reel->ReelIndex();
            for (int row = -1; row <= 1; ++row) {
                const PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row);
                const int offset = row + core.SpinResult()->SlideOffsetList[i];
                const int stop = core.Config().ReelConfig.GetSingleReel(i).GetNeighborStopIndex(
                    core.SpinResult()->Stops[i], offset);
                EXPECT_EQ(symbol.Symbol().SymbolIndex(), stop) << "reel " << i << ", row " << row;
                const bool isSwitched = row == 0 && !core.SpinResult()->SymbolListBefore.empty();
                const SymbolData& shown = isSwitched ? *core.SpinResult()->SymbolList[i].Data
                                                     : *core.SpinResult()->GetStopSymbol(i, offset).Data;
                const bool isBlank = shown.symbolType == SymbolType::Blank;
                const bool isSeen = std::ranges::any_of(
                    symbol.GetNode().Children(), [](const Node* part) { return part->IsActive(); });
                EXPECT_EQ(isSeen, !isBlank) << "reel " << i << ", row " << row;
                if (!isBlank) {
                    EXPECT_EQ(
                        symbol.GetNode().Find("Image")->Get<Image>()->sprite,
                        "Images/Symbols/" + shown.artAsset);
                }
            }
        }
    }

    // So do the texts, once they have counted, and what scripts are told.
    void ExpectTheNumbersToBeShown() {
        Play(machine.PuzzleConfig->GetNumberTickTime() + 1.5);
        const GameData& data = machine.GameData();
        const std::tuple<const char*, const char*, std::uint64_t> numbers[] = {
            {"bet", "Bottom/MachineBar/Bet/Amount", data.BetAmount()},
            {"win", "Bottom/MachineBar/Win/Amount", data.WinAmount()},
            {"credits", "Top/Credits/Amount", CreditsManager::Instance().Credits()},
        };
        for (const auto& [key, place, number] : numbers) {
            EXPECT_EQ(
                machine.View()->GetNode().Find(place)->Get<Text>()->text,
                StringUtility::ConvertDigitalULongToString(number))
                << place;
            EXPECT_TRUE(world.status.Is(key, std::to_string(number))) << world.status.ToJson();
        }
        for (const auto& reel : machine.View()->ReelList())
            EXPECT_TRUE(world.status.Is("stops", std::to_string(reel->GetCurrentStopIndex())))
                << world.status.ToJson();
    }

    // The same machine without a scene, from the same seeds and jackpots.
    void ExpectTheSameOfASimulation() const {
        Simulation simulation({.machine = GetParam(), .seed = kSeed, .bet = kBet, .secondsOfSpin = 0});
        for (int round = 0; round < std::ssize(rounds); ++round) {
            ChooseLuck(round);
            std::optional<std::uint32_t> seed;
            const Simulation::Round played =
                simulation.PlayRound([&](const CoreSpinResult&, std::uint32_t before, std::uint32_t) {
                    seed = seed.value_or(before);
                });
            ASSERT_EQ(rounds[round].seed, seed) << "before round " << round;
            ASSERT_EQ(rounds[round].paid, std::llround(played.paid * kBet)) << "in round " << round;
        }
    }

    struct Round {
        std::uint32_t seed; // with which it began
        std::uint64_t paid;
    };
    std::vector<Round> rounds;
    Heard<CreditsChangeEvent> changes;
    MachineController& machine = MachineController::Instance();
};

TEST_P(Rounds, LandOnTheirStopsAndPayWhatTheyShow) {
    std::mt19937 moments(7);
    for (int round = 0; round < RoundCount(); ++round) {
        ChooseLuck(round);
        ASSERT_TRUE(machine.GameData().SetBetNumber(kBet)); // a new level may have changed it
        const std::uint64_t before = CreditsManager::Instance().Credits();
        const std::uint32_t seed = Seed();
        changes.events.clear();
        machine.SpinButtonDown();
        ASSERT_EQ(machine.State, MachineState::Spinning);
        const double latest = world.clock.Time() + 600; // with dozens of free spins
        while (machine.State != MachineState::Idle && world.clock.Time() < latest) {
            world.Frame(1 / 60.0);
            // The player stops some early, also free spins.
            if (round % 3 == 0 && machine.State == MachineState::Spinning && moments() % 60 == 0)
                machine.SpinButtonDown();
        }
        ASSERT_EQ(machine.State, MachineState::Idle) << "in round " << round;
        ExpectTheStopsToBeShown();
        const CoreSpinResult& result = *machine.GetCurSpinResult();
        const std::uint64_t win = machine.GameData().WinAmount(), paid = Paid(CreditsChangeSource::Win);
        EXPECT_EQ(
            CreditsManager::Instance().Credits(),
            before - result.BetAmount + paid + Paid(CreditsChangeSource::LevelUpBonus));
        // Prizes of a bonus game that comes after the win are no part of it.
        EXPECT_TRUE(
            paid == win || (paid > win && machine.BasicConfig().HasSmallGame(SmallGameState::TapBox)));
        EXPECT_GE(win, result.WinAmount);
        EXPECT_TRUE(win == result.WinAmount || result.IsRespin || !result.TriggedSmallGame.empty());
        ExpectTheNumbersToBeShown();
        if (HasFailure())
            return;
        rounds.push_back({seed, paid});
        if (!machine.GameData().HasEnoughCredits())
            CreditsManager::Instance().AddCredits(100 * kBet, CreditsChangeSource::Pay);
    }
    ExpectTheSameOfASimulation();
}

INSTANTIATE_TEST_SUITE_P(Machines, Rounds, testing::ValuesIn(AllMachines()), [](const auto& machine) {
    return machine.param;
});

TEST(Collections, FillASlotForEachThingCollected) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content"; // with all tables
    AssetManager::Instance().OpenSources();
    MachineController& machine = MachineController::Instance();
    UserMachineData::Instance().MachineSeed("M8") = 4711;
    machine.SetMachineName("M8");
    game.world.scenes.Open("Game");
    game.Play(0.5);
    WindowManager::Instance().ClearAllWindows(); // the rules
    Node* book = machine.View()->ReelFrame().GetNode().Find("TopBoard/StampBook");
    int collected = 0;
    for (int round = 0; round < 200 && collected < 3; ++round) {
        CreditsManager::Instance().SetCredits(1'000'000);
        machine.SpinButtonDown();
        while (machine.State != MachineState::Idle)
            game.world.Frame(1 / 60.0);
        collected = UserMachineData::Instance().GetBetCollectNum("M8", machine.GameData().BetAmount());
        for (int slot = 1; slot <= 10; ++slot)
            EXPECT_EQ(book->Find(std::to_string(slot))->brightness == 1, slot <= collected) << slot;
    }
    EXPECT_GE(collected, 3);
}

// A machine in a game that may end at any moment, and goes on from its files.
class KilledGame {
public:
    // What the player has, and the seed that belongs to it.
    struct State {
        std::uint64_t credits;
        LevelData level;
        int vipPoints;
        std::int64_t lucky;
        float jackpotPoints;
        std::uint32_t seed;
        friend bool operator==(const State&, const State&) = default;
        friend std::ostream& operator<<(std::ostream& out, const State& state) {
            return out << state.credits << " credits, level " << state.level.Level << " + "
                       << state.level.LevelPoint << ", " << state.vipPoints << " VIP points, luck "
                       << state.lucky << ", " << state.jackpotPoints << " jackpot points, seed "
                       << state.seed;
        }
    };

    KilledGame(const std::string& folder, const std::string& machine) : _machine(machine) {
        _game.world.application.contentFolder = BUILD_FOLDER "/content";
        _game.world.application.dataFolder = folder;
        AssetManager::Instance().OpenSources();
    }
    // A rich player whose next spins are those of the seed. No new level changes the bet.
    static void Begin(const std::string& folder, const std::string& machine, std::uint32_t seed) {
        std::filesystem::remove_all(folder);
        KilledGame game(folder, machine);
        UserMachineData::Instance().MachineSeed(machine) = seed;
        *UserDeviceLocalData::Instance().BetNumber = 10'000;
        UserDeviceLocalData::Instance().Save();
        UserBasicData::Instance().SetUserLevelData({100, 0}, false);
        CreditsManager::Instance().SetCredits(5'000'000);
    }
    void Enter() {
        MachineController::Instance().SetMachineName(_machine);
        _game.world.scenes.Open("Game");
        _game.Play(0.5);
        WindowManager::Instance().ClearAllWindows(); // the rules
    }
    void Spin() {
        // Some bonus games draw from no saved seed.
        RandomUtility::SeedAllOthers(UserMachineData::Instance().MachineSeed(_machine));
        MachineController::Instance().SpinButtonDown();
    }
    bool PlayFrame() { // false at the end of the round
        _game.world.Frame(1 / 30.0);
        return MachineController::Instance().State != MachineState::Idle;
    }
    void PlayRound() {
        Spin();
        for (int frame = 0; PlayFrame(); ++frame)
            ASSERT_LT(frame, 30 * 3600) << _machine << " is stuck";
    }
    State GetState() const {
        const UserBasicData& user = UserBasicData::Instance();
        return {
            user.Credits(),
            user.UserLevel(),
            user.VIPPoint(),
            user.LuckyCount,
            UserDeviceLocalData::Instance().JackpotPoint,
            UserMachineData::Instance().MachineSeed(_machine)};
    }

private:
    TestGame _game;
    const std::string _machine;
};

// Whatever the player sees after a restart he has seen before: no spin is paid or won twice, and none is
// drawn again for other credits.
TEST(KilledRounds, GoOnFromTheEndOfARound) {
    const std::string folder = testing::TempDir() + "killed", machine = "M56";
    KilledGame::Begin(folder, machine, 4711);
    std::vector<KilledGame::State> ends;
    {
        KilledGame game(folder, machine);
        game.Enter();
        ends.push_back(game.GetState());
        for (int round = 0; round < 100; ++round) {
            game.PlayRound();
            ends.push_back(game.GetState());
        }
    }

    KilledGame::Begin(folder, machine, 4711);
    std::mt19937 moments(7);
    std::ptrdiff_t last = 0;
    for (int run = 0; run < 40; ++run) {
        KilledGame game(folder, machine);
        game.Enter();
        const std::ptrdiff_t place = std::ranges::find(ends, game.GetState()) - ends.begin();
        ASSERT_LT(place, std::ssize(ends))
            << "run " << run << " begins with credits of one round and the seed of another";
        ASSERT_GE(place, last) << "a finished round is lost";
        game.PlayRound();
        last = place + 1;
        game.Spin();
        for (auto frames = moments() % 120; frames > 0; --frames)
            game.PlayFrame(); // and here it ends
    }
    EXPECT_GT(last, 40);
}

// A purchase is in the file at once, without the round around it and the level that this has reached.
TEST(KilledRounds, KeepWhatWasBoughtMeanwhile) {
    const std::string folder = testing::TempDir() + "killed", machine = "M56";
    constexpr std::uint64_t kBought = 1'000'000;
    const auto begin = [&] {
        KilledGame::Begin(folder, machine, 4711);
        KilledGame game(folder, machine);
        UserBasicData::Instance().SetUserLevelData({4, 199'999}, /*save=*/true);
    };
    begin();
    KilledGame::State start, end;
    {
        KilledGame game(folder, machine);
        game.Enter();
        start = game.GetState();
        game.PlayRound();
        end = game.GetState();
        ASSERT_EQ(end.level.Level, 5);
        ASSERT_GT(end.vipPoints, start.vipPoints);
    }
    begin();
    {
        KilledGame game(folder, machine);
        game.Enter();
        game.Spin();
        game.PlayFrame();
        ASSERT_EQ(game.GetState().level, end.level);
        CreditsManager::Instance().AddCredits(kBought, CreditsChangeSource::Pay);
    }
    KilledGame game(folder, machine);
    start.credits += kBought;
    end.credits += kBought;
    EXPECT_EQ(game.GetState(), start);
    game.Enter();
    game.PlayRound();
    EXPECT_EQ(game.GetState(), end);
}

struct KilledBonusGames : testing::TestWithParam<const char*> {
    // With which a bonus game comes at once, or soon: the game chooses the odds by what the player has won,
    // and on some machines he has to collect things first.
    static std::uint32_t FindSeed() {
        TestGame game;
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        std::uint32_t seed = 1;
        for (; seed < 1000; ++seed) {
            Simulation simulation({.machine = GetParam(), .seed = seed, .bet = 10'000});
            const auto played = simulation.PlayRound();
            if (std::ranges::any_of(played.games, [](const auto& bonus) { return bonus.paid > 0; }))
                break;
        }
        return seed;
    }
    static bool HasPlayedBonus() {
        const MachineController& controller = MachineController::Instance();
        const CoreSpinResult& last = *controller.GetCurSpinResult();
        return last.IsRespin || !last.SymbolListBefore.empty() ||
            controller.GameData().WinAmount() > last.WinAmount;
    }
    // Wilds stay for the next rounds as long as the machine is open.
    static bool IsHoldingWilds() {
        const SmallGameState state = MachineController::Instance().CoreMachine()->SmallGameState();
        return state == SmallGameState::FixWild || state == SmallGameState::MultiFixWild;
    }
};

// The round is there as a whole or not at all; then it is played again, with the same end. A long run, as
// after a change of the round or of a bonus game:
//   KILLS=100 build/release/tests --gtest_filter='*KilledBonusGames*'
TEST_P(KilledBonusGames, NeitherPayTwiceNorLoseAnything) {
    const std::string folder = testing::TempDir() + "killedbonus", machine = GetParam();
    const std::string before = folder + "before"; // the bonus game
    const auto copy = [](const std::string& from, const std::string& to) {
        std::filesystem::remove_all(to);
        std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
    };
    int roundsBefore = 0; // from there to the one that is killed
    const auto enter = [&](KilledGame& game) {
        game.Enter();
        for (int round = 0; round < roundsBefore; ++round)
            game.PlayRound();
    };
    KilledGame::Begin(folder, machine, FindSeed());
    {
        KilledGame game(folder, machine);
        game.Enter();
        bool isBonus = false;
        for (int round = 0; round < 1000 && !isBonus; ++round) {
            const bool isHolding = IsHoldingWilds();
            roundsBefore = isHolding ? roundsBefore + 1 : 0;
            if (!isHolding)
                copy(folder, before);
            game.PlayRound();
            isBonus = isHolding || HasPlayedBonus();
        }
        ASSERT_TRUE(isBonus);
    }

    KilledGame::State start, end;
    std::map<MachineState, std::vector<int>> frames; // of the round, by its phases
    copy(before, folder);
    {
        KilledGame game(folder, machine);
        enter(game);
        ASSERT_EQ(IsHoldingWilds(), roundsBefore > 0);
        start = game.GetState();
        game.Spin();
        for (int frame = 0; game.PlayFrame(); ++frame)
            frames[MachineController::Instance().State].push_back(frame);
        end = game.GetState();
        ASSERT_TRUE(roundsBefore > 0 || HasPlayedBonus());
    }
    std::mt19937 random(7);
    for (int kill = 0; kill < TimesOr("KILLS", 1); ++kill) {
        for (const auto& [phase, moments] : frames) {
            copy(before, folder);
            const int moment = moments[random() % moments.size()];
            {
                KilledGame game(folder, machine);
                enter(game);
                game.Spin();
                for (int frame = 0; frame <= moment; ++frame)
                    game.PlayFrame();
            }
            KilledGame game(folder, machine);
            game.Enter();
            if (game.GetState() != end) {
                ASSERT_EQ(game.GetState(), start) << engine::NameOf(phase) << ", frame " << moment;
                game.PlayRound();
                if (roundsBefore == 0) { // else the wilds are gone
                    ASSERT_EQ(game.GetState(), end) << engine::NameOf(phase) << ", frame " << moment;
                }
            }
            game.PlayRound(); // the machine isn't stuck
        }
    }
}

INSTANTIATE_TEST_SUITE_P(
    Machines,
    KilledBonusGames,
    testing::Values(
        "M2",
        "M8",
        "M10",
        "M12",
        "M13",
        "M17",
        "M19",
        "M20",
        "M22",
        "M26",
        "M40",
        "M53",
        "M55",
        "M56",
        "M59",
        "M65",
        "M66",
        "M67",
        "M68",
        "M70",
        "M72",
        "M73",
        "M75",
        "M81",
        "M87",
        "M90",
        "M91",
        "M92"));

} // namespace
