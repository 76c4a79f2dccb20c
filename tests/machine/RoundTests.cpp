#include "assets/AssetManager.h"
#include "core/features/CollectedCredits.h"
#include "core/features/JackpotManager.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/machine/BonusHands.h"
#include "tools/simulate/Simulation.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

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
        RandomUtility::SeedAllOthers(kSeed + 1); // all else follows from the machine's seeds
        spinFollowers.bookRound.Add(&changes, [this](const BookedRound& round) {
            booked.push_back({round.win, round.type, round.result.TriggedSmallGame});
        });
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
        Play(machine.SpinData.GetPostSpinWaitTime() + 1.5);
        const GameData& data = machine.GameData();
        // The bar begins anew with some bonus games, and counts prizes that come after the win.
        const std::uint64_t behind = data.BookedWinAmount() - data.RoundWinAmount();
        const std::uint64_t credits = CreditsManager::Instance().Credits();
        const std::tuple<const char*, std::uint64_t, const char*, std::uint64_t> numbers[] = {
            {"Bet/Amount", data.BetAmount(), "bet", data.BetAmount()},
            {"Win/Amount", data.WinAmount() + behind, "win", data.BookedWinAmount()},
            {"Credits/Amount", credits, "credits", credits},
        };
        for (const auto& [place, shown, key, told] : numbers) {
            EXPECT_EQ(
                machine.View()->GetNode().FindDeep(place)->Get<Text>()->text,
                StringUtility::ConvertDigitalULongToString(shown))
                << place;
            EXPECT_TRUE(world.status.Is(key, std::to_string(told))) << world.status.ToJson();
        }
        for (const auto& reel : machine.View()->ReelList())
            EXPECT_TRUE(world.status.Is("stops", std::to_string(reel->GetCurrentStopIndex())))
                << world.status.ToJson();
    }

    // The same machine without a scene, from the same seeds and jackpots.
    void ExpectTheSameOfASimulation() {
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
            ASSERT_EQ(std::ssize(booked), std::ssize(rounds) + round + 1);
            ASSERT_EQ(booked.back(), booked[round]) << "in round " << round;
        }
    }

    struct Round {
        std::uint32_t seed; // with which it began
        std::uint64_t paid;
    };
    std::vector<Round> rounds;
    // What others are told of each, here and in the simulation.
    struct Booked {
        std::uint64_t paid;
        WinType type;
        std::vector<SmallGameState> games;
        bool operator==(const Booked&) const = default;
    };
    std::vector<Booked> booked;
    BonusHands hands;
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
            hands.Play(world);
            world.Frame(1 / 60.0);
            // The player stops some early, also free spins.
            if (round % 3 == 0 && machine.State == MachineState::Spinning && moments() % 60 == 0)
                machine.SpinButtonDown();
        }
        ASSERT_EQ(machine.State, MachineState::Idle) << "in round " << round;
        ExpectTheStopsToBeShown();
        const CoreSpinResult& result = *machine.GetCurSpinResult();
        const std::uint64_t win = machine.GameData().RoundWinAmount(), paid = Paid(CreditsChangeSource::Win);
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
        ASSERT_EQ(std::ssize(booked), round + 1);
        EXPECT_EQ(booked.back().paid, paid);
        // Whoever finds a full meter empties it, and it fills again.
        const bool canCollect = machine.View()->ReelFrame().GetCollectSlider();
        rounds.push_back({seed, paid + (canCollect ? CollectedCredits::Pay(*machine.CoreMachine()) : 0)});
        if (!machine.GameData().HasEnoughCredits())
            CreditsManager::Instance().AddCredits(100 * kBet, CreditsChangeSource::Pay);
    }
    ExpectTheSameOfASimulation();
}

INSTANTIATE_TEST_SUITE_P(Machines, Rounds, testing::ValuesIn(AllMachines()), [](const auto& machine) {
    return machine.param;
});

TEST(Collections, FillAPlaceForEachThingCollected) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content"; // with all tables
    AssetManager::Instance().OpenSources();
    MachineController& machine = MachineController::Instance();
    UserMachineData::Instance().MachineSeed("M8") = 4711;
    machine.SetMachineName("M8");
    game.world.scenes.Open("Game");
    game.Play(0.5);
    WindowManager::Instance().ClearAllWindows(); // the rules
    const Node* row = machine.View()->ReelFrame().GetNode().FindDeep("StampBook/Letter/Row");
    ASSERT_EQ(row->Children().size(), 10u);
    int collected = 0;
    for (int round = 0; round < 200 && collected < 3; ++round) {
        CreditsManager::Instance().SetCredits(1'000'000);
        machine.SpinButtonDown();
        while (machine.State != MachineState::Idle)
            game.world.Frame(1 / 60.0);
        collected = UserMachineData::Instance().GetBetCollectNum("M8", machine.GameData().BetAmount());
        for (int place = 0; place < 10; ++place)
            EXPECT_EQ(row->Children()[place]->Find("Picture")->IsActive(), place < collected) << place;
    }
    EXPECT_GE(collected, 3);
}

// M76, where 12,345 credits wait to be taken.
Button& OpenWithFullMeter(TestGame& game) {
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    AssetManager::Instance().OpenSources();
    UserMachineData& records = UserMachineData::Instance();
    records.MachineSeed("M76") = 9; // wins nothing
    records.SetBetCollectNum("M76", 0, 20);
    records.SetCollectCoin("M76", 12'345);
    CreditsManager::Instance().SetCredits(1'000'000);
    MachineController& machine = MachineController::Instance();
    machine.SetMachineName("M76");
    game.world.scenes.Open("Game");
    game.Play(0.5);
    WindowManager::Instance().ClearAllWindows();
    auto* button = machine.View()->ReelFrame().GetNode().FindDeep("CookieTin")->GetBelow<Button>();
    EXPECT_TRUE(button->GetNode().IsActive());
    return *button;
}

// Whenever it is pressed: the credits are there once, and the meter is empty, also after a game that was
// killed.
TEST(Collections, PayOnceWhatAFullMeterHolds) {
    for (const bool isSpinning : {false, true}) {
        TestGame game;
        Button& button = OpenWithFullMeter(game);
        if (isSpinning) {
            MachineController::Instance().SpinButtonDown();
            game.Play(0.2);
            ASSERT_EQ(MachineController::Instance().State, MachineState::Spinning);
        }
        button.Click();
        button.Click();

        UserMachineData& records = UserMachineData::Instance();
        UserBasicData::Instance().Load(); // as after a kill
        records.Load();
        EXPECT_EQ(CreditsManager::Instance().Credits(), 1'012'345u) << isSpinning;
        EXPECT_EQ(records.GetBetCollectNum("M76", 0), 0) << isSpinning;
        EXPECT_EQ(records.GetCollectCoin("M76"), 0u) << isSpinning;
    }
}

TEST(Collections, PayNothingToAnotherPlayerWhoLogsInAtTheMachine) {
    TestGame game;
    Button& button = OpenWithFullMeter(game);
    UserBasicData::Instance().SetUserLevelData({60, 0}, false); // or he has to leave it
    UserMachineData::Instance().MachineInfoDict->clear();
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    button.Click();
    EXPECT_EQ(CreditsManager::Instance().Credits(), 1'000'000u);
    game.Play(0.1);
    EXPECT_FALSE(button.GetNode().IsActive());
}

// What the player before has won is not his. Machines of the VIP room take any bet, also one that only the
// other could afford: whoever hasn't opened them leaves, once nothing is left to ask him.
TEST(MachineOnScreen, BeginsAnewForAnotherPlayerWhoLogsInOrOut) {
    for (const auto& [name, isLeft] : {std::pair("M56", false), {"M81", true}}) {
        TestGame game;
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName(name);
        game.world.scenes.Open("Game");
        game.Play(0.5);
        WindowManager::Instance().ClearAllWindows(); // the rules
        BonusHands hands;
        while (machine.GameData().WinAmount() == 0) {
            CreditsManager::Instance().SetCredits(1'000'000'000);
            machine.SpinButtonDown();
            while (machine.State != MachineState::Idle) {
                hands.Play(game.world);
                game.world.Frame(1 / 60.0);
            }
        }
        game.Play(5);
        const Text& win = *machine.View()->GetNode().FindDeep("Win/Amount")->Get<Text>();
        ASSERT_NE(win.text, "0");
        machine.View()->MachineBar().PayTableButtonDown(); // in place of a question
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        game.Play(0.1);
        EXPECT_EQ(win.text, "0");
        EXPECT_EQ(machine.GameData().WinType(), WinType::None);
        EXPECT_FALSE(ScenesController::Instance().IsAsyncLoading());
        WindowManager::Instance().ClearAllWindows();
        game.Play(0.1);
        EXPECT_EQ(ScenesController::Instance().IsAsyncLoading(), isLeft) << name << ", to the lobby";
    }
}

} // namespace
