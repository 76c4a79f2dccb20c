/*
 * Plays bonus games made of a machine's own spins in the real scene and checks what the player
 * sees on reels, signs and lights. A test first puts any changed rows into settings, then calls
 * OpenBefore, which searches for a seed with a bare CoreMachine and enters the scene with it. The
 * next press of SPIN so gives the wanted round. Most tests then step through frames and watch the
 * machine's state, since many of the effects last only for one phase of a round.
 */
#include "core/features/CorePlayModuleFixWild.h"
#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/TrialRecords.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/DiceEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

#include <functional>
#include <set>

namespace {

// Bonus games that consist of the machine's own spins, as a player sees them.
struct ReelGameScenes : TestMachine {
    ReelGameScenes() {
        const auto builtIn =
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        // Looks into settings at each read, so a test may fill it after construction, but before
        // the machine's tables are loaded.
        world.content.SetReader([this, builtIn](const std::string& path) {
            auto file = builtIn(path);
            // Puts the rows right after the first line of the sheet. They need a line end of their
            // own, or the last one would run into the row that follows.
            if (const auto rows = settings.find(path); rows != settings.end())
                file->insert(file->find('\n') + 1, rows->second);
            return file;
        });
    }

    // The next spin starts the game.
    void OpenBefore(const std::string& name, SmallGameState game) {
        // Asks the trial core the same question that decides about a game before the round's win
        // is settled, and takes the first spin that leads to this one.
        OpenBefore(name, [game](CoreMachine& core) {
            core.CheckSwitchSmallGameState(*core.SpinResult(), SmallGameMomentType::Front);
            return core.SmallGameState() == game;
        });
    }

    // The next spin is the one that is asked for.
    void OpenBefore(const std::string& name, const std::function<bool(CoreMachine&)>& isIt) {
        // The seed has to be in place before the machine is entered.
        UserMachineData::Instance().MachineSeed(name) = FindSeed(name, isIt);
        Enter(name);
    }

    // Plays rounds on one core without any view until one fits. There is no limit, so the
    // condition must be one that the machine can meet with the settings in force.
    static std::uint32_t FindSeed(const std::string& name, const std::function<bool(CoreMachine&)>& isIt) {
        TrialRecords records;
        CoreMachine core(name, records);
        RTPCtrlManager::Instance().FixMode(CoreLuckyMode::LongLucky); // as it is for new players
        while (true) {
            // Noted before the round starts, because the seed that leads to the round is wanted,
            // not the one it leaves behind.
            const std::uint32_t seed = records.seed;
            core.TryStartRound();
            core.Spin(std::make_shared<CoreSpinInput>(10'000, core.Config().BasicConfig.ReelCount));
            if (isIt(core))
                return seed;
        }
    }

    void PlayRound() {
        machine.SpinButtonDown();
        // Gives up after 3600 frames, a minute of play, so callers that depend on Idle have to
        // check it.
        for (int frame = 0; machine.State != MachineState::Idle && frame < 60 * 60; ++frame)
            world.Frame(1 / 60.0);
    }

    // That go before those of a machine, by the path of its sheet.
    std::map<std::string, std::string> settings;
};

TEST_F(ReelGameScenes, ShowWhatSymbolsBecomeUntilTheReelsTurnAgain) {
    OpenBefore("M19", SmallGameState::SwitchSymbol);
    // Finds each symbol by its index on the reel, not by its place on the screen, so the pictures
    // can be checked even after the symbol has turned away.
    const auto expectToShow = [this](const auto& symbols) {
        for (const CoreSymbol& symbol : symbols) {
            const auto& view =
                machine.View()->ReelList()[symbol.ReelIndex()]->GetPuzzleSymbol(symbol.SymbolIndex());
            EXPECT_EQ(
                view.GetNode().Find("Image")->template Get<engine::Image>()->sprite,
                "Images/Symbols/" + symbol.Data->artAsset);
        }
    };
    PlayRound();
    // Holds on to this result, since the next round brings the machine a new one.
    const std::shared_ptr<CoreSpinResult> switched = machine.GetCurSpinResult();
    ASSERT_FALSE(switched->SymbolListBefore.empty());
    expectToShow(switched->SymbolList);
    PlayRound();
    // Once the reels have turned again, the same symbols must carry their old pictures.
    expectToShow(switched->SymbolListBefore);
}

TEST_F(ReelGameScenes, ChangeSymbolsBeforeFreeSpinsThatBeginWithThem) {
    // Gives the machine both games, with three Hats to trigger the free spins. Hence one spin has
    // to change symbols and start the free spins.
    settings["Excels/Machine/M19_Basic.tsv"] = "SmallGameTypes\tFreeSpin,SwitchSymbol\n"
                                               "SwitchBeforeFreespin\ttrue\n"
                                               "FreeSpinType\tReachBonusWild\n"
                                               "FreeSpinTriggerCount\t3\n"
                                               "FreeSpinTriggerSymbolNames\tHat\n";
    OpenBefore("M19", SmallGameState::FreeSpin);
    machine.SpinButtonDown();
    // Stops at PostSpin, while the triggering spin is still the current result and no free spin
    // has replaced it.
    while (machine.State != MachineState::PostSpin)
        world.Frame(1 / 60.0);
    const CoreSpinResult& result = *machine.GetCurSpinResult();
    ASSERT_FALSE(result.SymbolListBefore.empty());
    for (const CoreSymbol& symbol : result.SymbolList) {
        const auto& view =
            machine.View()->ReelList()[symbol.ReelIndex()]->GetPuzzleSymbol(symbol.SymbolIndex());
        EXPECT_EQ(
            view.GetNode().Find("Image")->Get<engine::Image>()->sprite,
            "Images/Symbols/" + symbol.Data->artAsset);
    }
    // The win shown has to be that of the symbols after the change.
    EXPECT_EQ(machine.GameData().WinAmount(), result.WinAmount);
}

TEST_F(ReelGameScenes, CountFreeSpinsDownAndWhatTheyHaveWonUp) {
    OpenBefore("M55", SmallGameState::FreeSpin);
    engine::Node& counter = *machine.View()->Effect().SmallGameEffect();
    const auto textOf = [&counter](const char* name) {
        return counter.Find(name)->Get<engine::Text>()->text;
    };
    // The game's own count is the measure for the texts on the sign.
    const auto& spins = static_cast<const CorePlayModuleFreeSpin&>(
        *machine.CoreMachine()->PlayModule(SmallGameState::FreeSpin));
    machine.SpinButtonDown();
    while (machine.State == MachineState::Spinning)
        world.Frame(1 / 60.0);
    float pause = 0; // of the last spin
    std::uint64_t won = 0;
    // Keeps the previous state, so that the start of each free spin is seen once, at the change to
    // Spinning.
    for (MachineState last = machine.State; machine.State != MachineState::Idle; last = machine.State) {
        world.Frame(1 / 60.0);
        if (machine.State == MachineState::SmallGameFront) {
            pause += 1 / 60.0f;
            // Adds the spin's win to what the bar showed before. The last value kept is the total
            // that the end sign must tell.
            won = machine.GameData().WinAmount() + machine.GetCurSpinResult()->WinAmount;
        }
        if (machine.State == last || machine.State != MachineState::Spinning)
            continue;
        // Starts anew with each spin, so after the loop only the pause of the last one is left.
        pause = 0;
        // The count already includes the spin that has just begun. Of 8 spins the first reads "1
        // of  8" with 8 on the countdown, the last "8  of  8" with 1.
        const int index = spins.RespinCount() - 1, total = spins.FreeSpinData()->TotalFixCount();
        EXPECT_EQ(textOf("Sign/Count"), std::to_string(index + 1) + "  of  " + std::to_string(total));
        EXPECT_EQ(textOf("CountDown/Number"), std::to_string(total - index));
        EXPECT_FALSE(counter.Find("Intro")->IsActive());
        Play(0.1);
        // Exactly one of six marks is lit: the third in the third spin, and the sixth from the
        // sixth spin on.
        for (int mark = 1; mark <= 6; ++mark)
            EXPECT_EQ(
                counter.Find("Sign/Mark" + std::to_string(mark))->IsActive(), mark == std::min(index + 1, 6));
    }
    EXPECT_NEAR(pause, 3.2, 0.1f);
    EXPECT_EQ(textOf("End/Amount"), StringUtility::ConvertDigitalULongToString(won));
    EXPECT_FALSE(counter.IsActive());
}

TEST_F(ReelGameScenes, ShowByHowMuchTheNextFreeWinIsMultiplied) {
    // One collected symbol is enough for the game, and 80 spins give wins with several planes a
    // good chance to occur.
    settings["Excels/Machine/M8_Basic.tsv"] = "CollectCount\t1\nFreeSpinFixCounts\t80\n";
    OpenBefore("M8", SmallGameState::FreeSpin);
    const engine::Text& label =
        *machine.View()->Effect().SmallGameEffect()->Find("Sign/Multiplier/Text")->Get<engine::Text>();
    machine.SpinButtonDown();
    std::set<std::string> shown;
    while (machine.State != MachineState::Idle) {
        world.Frame(1 / 60.0);
        // Checks only free spins, and only in PostSpin, when the result of the spin stands.
        if (machine.State != MachineState::PostSpin || !machine.GetCurSpinResult()->IsRespin)
            continue;
        const CoreSpinResult& result = *machine.GetCurSpinResult();
        const auto planes = std::ranges::count_if(
            result.SymbolList, [](const CoreSymbol& symbol) { return symbol.Data->name == "Plane"; });
        // A win with 3 planes must read "X 3". A single plane, or a spin without a win, reads "X
        // 1".
        const bool isMore = result.Type == SpinResultType::Win && planes > 1;
        EXPECT_EQ(label.text, "X " + std::to_string(isMore ? planes : 1));
        shown.insert(label.text);
    }
    // Without a doubled win among the spins, the comparisons above would have seen nothing but "X
    // 1".
    EXPECT_TRUE(shown.contains("X 2"));
}

TEST_F(ReelGameScenes, EndFreeSpinsWithoutTheViewsThatTheyExpect) {
    // Takes away the effects of the game, including the sign, so the round has to come to its end
    // without them.
    settings["Excels/Machine/M17_Basic.tsv"] = "ButterFlyHitEffect\tNone\nButterFlyHitTwinkleEffect\tNone\n"
                                               "SmallGameEffect\tNone\n";
    OpenBefore("M17", SmallGameState::FreeSpin);
    machine.SpinButtonDown();
    for (int seconds = 0; machine.State != MachineState::Idle && seconds < 300; ++seconds)
        Play(1);
    // The last result is that of a free spin, so the game was really played and not skipped.
    EXPECT_TRUE(machine.GetCurSpinResult()->IsRespin);
    EXPECT_EQ(machine.State, MachineState::Idle);
}

TEST_F(ReelGameScenes, RaiseTheBetAfterALevelThatTheirFirstSpinHasReached) {
    // Close enough to the next level for the coming round to reach it.
    UserBasicData::Instance().SetUserLevelData({4, 199'999}, /*save=*/false);
    OpenBefore("M90", SmallGameState::FreeSpin);
    // Begins with a low bet, so that the highest one at the end must come from the new level.
    machine.SetBet(0);
    PlayRound();
    ASSERT_EQ(UserBasicData::Instance().UserLevel().Level, 5);
    EXPECT_TRUE(machine.GetCurSpinResult()->IsRespin);
    EXPECT_TRUE(machine.GameData().IsBetHighest());
}

TEST_F(ReelGameScenes, GoOnWithTheRoundIfTheScreenOfAGameIsMissing) {
    // Without a prefab there is no screen that could report the end of the game; the machine must
    // return to Idle by itself within the minute played below.
    settings["Excels/Machine/M56_Basic.tsv"] = "SmallGamePrefab\tNone\n";
    OpenBefore("M56", SmallGameState::DollarRoll);
    machine.SpinButtonDown();
    Play(60);
    EXPECT_EQ(machine.State, MachineState::Idle);
}

TEST_F(ReelGameScenes, SweepAStackOfWildsUnlessThePlayerStopsTheReels) {
    const auto play = [this](bool isStopped) { // how far the second reel leaves its place
        OpenBefore("M90", SmallGameState::FreeSpin);
        machine.SpinButtonDown();
        // A second press during the spin stops the reels early.
        if (isStopped)
            machine.SpinButtonDown();
        float farthest = 0;
        while (machine.State == MachineState::Spinning) {
            world.Frame(1 / 60.0);
            const engine::Node& middle = machine.View()->ReelList()[1]->GetOffsetMidAreaSymbol(0).GetNode();
            // Keeps the greatest distance over all frames, as the sweep is over by the time the
            // reels stand.
            farthest = std::max(farthest, std::abs(middle.GetPlace().position.y));
        }
        return farthest;
    };
    constexpr float row = 208;
    // The sweep has to go beyond 260, a row and a quarter, while a stopped reel stays within one
    // row of 208.
    EXPECT_GT(play(false), 1.25f * row);
    EXPECT_LE(play(true), row);
}

TEST_F(ReelGameScenes, LightSymbolsThatWinWhereverTheyLie) {
    // Exactly one winning line, so that all lit symbols belong to the same win.
    OpenBefore("M61", [](const CoreMachine& core) {
        const CoreSpinResult& result = *core.SpinResult();
        return result.HasPayout(1) && result.MultiLineCheckResult->LineWins.size() == 1;
    });
    machine.SpinButtonDown();
    while (machine.State != MachineState::PostSpin)
        world.Frame(1 / 60.0);
    int lit = 0;
    for (const auto& reel : machine.View()->ReelList()) {
        // The middle symbol and its neighbours above and below.
        for (int row = -1; row <= 1; ++row) {
            const PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row);
            const auto& picture = *symbol.GetNode().Find("Image")->Get<engine::Image>();
            // The default colour means lit; any tint counts as dimmed.
            const bool isLit = picture.color == engine::Color();
            // Works both ways: each Pearl must be lit, and every other symbol must not.
            EXPECT_EQ(isLit, symbol.Symbol().Data->name == "Pearl");
            lit += isLit;
        }
    }
    EXPECT_EQ(lit, 4);
}

TEST_F(ReelGameScenes, KeepWhatHasWonLitUntilTheyTurnAgain) {
    OpenBefore("M66", SmallGameState::ReSpinRatio);
    machine.SpinButtonDown();
    // Waits for PreSpin after the first spin, the short phase before the reels turn again.
    while (machine.State != MachineState::PreSpin)
        world.Frame(1 / 60.0);
    const auto& flags = machine.GetCurSpinResult()->MatchFlags;
    // The position of the first flag that is set is also the index of the reel that has won.
    const auto won = std::find(flags.begin(), flags.end(), true) - flags.begin();
    engine::Node& reel = machine.View()->ReelList()[won]->GetNode();
    const auto isShown = [&reel](const char* name) { return reel.FindDeep(name)->IsActive(); };
    EXPECT_TRUE(isShown("Cells/2"));
    EXPECT_FALSE(isShown("LowWin_FrameLight"));
    while (machine.State == MachineState::PreSpin)
        world.Frame(1 / 60.0);
    // PreSpin has ended, so the light must be out by the time the reels move.
    EXPECT_FALSE(isShown("Cells/2"));
}

TEST_F(ReelGameScenes, KeepReelsThatAreHeld) {
    for (const auto& [name, game] :
         {std::pair("M13", SmallGameState::FixWild), {"M26", SmallGameState::MultiFixWild}}) {
        OpenBefore(name, game);
        // The game is chosen in this round and remains the current one after it, so the next press
        // spins with held reels.
        PlayRound();
        const auto& module = static_cast<const CorePlayModuleFixWild&>(machine.CoreMachine()->PlayModule());
        ASSERT_EQ(module.CurrentSmallGameState(), game);
        // A copy, because the rounds played below may change the module's own list.
        const std::vector<int> held = module.FixReelIndexList();
        machine.SpinButtonDown();
        Play(0.3);
        // Of the two conditions exactly one must be true for each reel: it spins or it is held.
        for (const auto& reel : machine.View()->ReelList())
            EXPECT_NE(reel->IsSpinning(), std::ranges::count(held, reel->ReelIndex()) > 0) << name;

        const std::string light = machine.BasicConfig().FrozenFadeInEffect;
        const auto countFrozen = [&] {
            return std::ranges::count_if(machine.View()->ReelList(), [&](const auto& reel) {
                // The node's name is the effect's without its first three characters.
                return reel->GetNode().FindDeep(light.substr(3))->IsActive();
            });
        };
        EXPECT_EQ(countFrozen(), std::ssize(held)) << name;
        // Plays the game to its end and presses SPIN whenever a round has finished, as these spins
        // don't follow by themselves.
        while (machine.CoreMachine()->SmallGameState() == game || machine.State != MachineState::Idle) {
            if (machine.State == MachineState::Idle)
                machine.SpinButtonDown();
            world.Frame(1 / 60.0);
        }
        // At least as many as before, for further reels may have been held in the meantime.
        EXPECT_GE(countFrozen(), std::ssize(held)) << name << " shows the last win";
        machine.SpinButtonDown();
        // Checked directly after the press with no frame between, so the lights must go out at
        // once.
        EXPECT_EQ(countFrozen(), 0) << name;
    }
}

TEST_F(ReelGameScenes, WindBackTheSymbolsBeforeTheReelsTurnBack) {
    OpenBefore("M22", SmallGameState::Rewind);
    machine.SpinButtonDown();
    const auto angle = [this] {
        const auto& reel = *machine.View()->ReelList()[1];
        return reel.GetOffsetMidAreaSymbol(0).GetNode().Find("Image")->GetPlace().rotation.z;
    };
    std::vector<float> angles;
    // Gathers an angle for each frame up to the spin that rewinds; the last one shows how the
    // symbol stands just before it.
    while (machine.CoreMachine()->SmallGameState() != SmallGameState::Rewind ||
           machine.State != MachineState::Spinning) {
        angles.push_back(angle());
        world.Frame(1 / 60.0);
    }
    EXPECT_GT(std::ranges::max(angles), 180);
    // Any number of whole turns will do: 720 leaves 0, while 700 would leave 340, a symbol that is
    // still tilted.
    EXPECT_EQ(std::fmod(angles.back(), 360), 0);
}

TEST_F(ReelGameScenes, ShakeABonusWildUntilTheLastReelHasHalted) {
    // The list begins with the first reel, so entry 1 is the symbol of the middle one.
    OpenBefore("M12", [](const CoreMachine& core) {
        return core.SpinResult()->SymbolList[1].Data->symbolType == SymbolType::BonusWild;
    });
    const auto& middle = machine.View()->ReelList()[1];
    const auto& last = machine.View()->ReelList()[2];
    const auto isTurned = [&middle] {
        return middle->GetOffsetMidAreaSymbol(0).GetNode().Find("Image")->GetPlace().rotation.z != 0;
    };
    bool isShaken = false;
    machine.SpinButtonDown();
    while (machine.State == MachineState::Spinning) {
        world.Frame(1 / 60.0);
        // One frame is enough in which the middle reel stands, the last still spins and the
        // picture is turned.
        isShaken |= middle->IsReelStop() && last->IsSpinning() && isTurned();
    }
    EXPECT_TRUE(isShaken);
    // A second after the spin the symbol must be upright again.
    Play(1);
    EXPECT_FALSE(isTurned());
}

TEST_F(ReelGameScenes, LightTheBackgroundUntilTheFreeSpinsAreOver) {
    OpenBefore("M17", SmallGameState::FreeSpin);
    const auto isShown = [this](const char* effect) {
        return machine.View()->GetNode().Find("Background")->Find(effect)->IsActive();
    };
    EXPECT_TRUE(isShown("Fireflies"));
    machine.SpinButtonDown();
    // The light changes with the press itself, before any frame has passed.
    EXPECT_TRUE(isShown("Breeze"));
    int spins = 0;
    for (MachineState last = machine.State; machine.State != MachineState::Idle; last = machine.State) {
        world.Frame(1 / 60.0);
        // Looks only at the frame in which a free spin begins; the first spin is already under way
        // and isn't counted.
        if (machine.State == last || machine.State != MachineState::Spinning)
            continue;
        ++spins;
        EXPECT_TRUE(isShown("Lanterns"));
        EXPECT_FALSE(isShown("Breeze") || isShown("Fireflies"));
    }
    // Also proves that the checks in the loop have run often enough.
    EXPECT_GE(spins, 10);
    EXPECT_TRUE(isShown("Fireflies"));
    EXPECT_FALSE(isShown("Lanterns"));
}

TEST_F(ReelGameScenes, StopCellsColumnByColumn) {
    machine.SetMachineName("M68");
    world.scenes.Open("Game");
    Play(0.1);
    const BasicConfig& basic = machine.BasicConfig();
    constexpr auto order = MultiRowArrangeType::Type_Vertical;
    // Follows the chain of next cells through the whole grid. With 5 columns and 15 cells it would
    // run 0, 5, 10, then 1, 6, 11, and so on.
    int reel = 0;
    for (int column = 0; column < basic.MultiRowMachineColumn; ++column) {
        // The top cell of a column has none before it, so each column begins by itself.
        EXPECT_EQ(machine.GetPreReelIndex(column, order), -1);
        for (int cell = column; cell < basic.ReelCount; cell += basic.MultiRowMachineColumn) {
            EXPECT_EQ(reel, cell);
            // The cells before, those after and the cell itself make up the whole grid, so none is
            // missing or counted twice.
            EXPECT_EQ(
                machine.GetPreReel(cell, order).size() + machine.GetAfterReel(cell, order).size() + 1,
                basic.ReelCount);
            // From the lowest cell of a column this leads to the top of the next, and from the
            // very last one to -1.
            reel = machine.GetNextReelIndex(reel, order);
        }
    }
    EXPECT_EQ(reel, -1);
}

TEST_F(ReelGameScenes, GoOnInAutoSpinAfterTheDice) {
    Enter("M1");
    machine.SpinButtonLongPressed();
    while (machine.State != MachineState::Idle)
        world.Frame(1 / 60.0);
    TovrelEventManager::instance().Raise(DiceShowEvent());
    // Far longer than auto spin would rest between rounds, so it is the open dice that hold it.
    Play(40);
    EXPECT_EQ(machine.State, MachineState::Idle);
    TovrelEventManager::instance().Raise(DiceCloseEvent());
    // No frame lies between the event and this check: closing the dice must start the round at
    // once.
    EXPECT_EQ(machine.State, MachineState::Spinning);
}

TEST_F(ReelGameScenes, LetWhatDoublesAWinFlyToIt) {
    Enter("M9");
    const auto hasDouble = [this] {
        const CoreSpinResult& result = *machine.GetCurSpinResult();
        return result.NormalWinType != NormalWinType::None && !result.GetPayLineCollectList().empty();
    };
    // The result is known as soon as SPIN is pressed, so the loop ends at the start of a fitting
    // round, with its reels still turning. Credits are refilled each time, so that the search
    // can't run out of them.
    do {
        while (machine.State != MachineState::Idle)
            world.Frame(1 / 60.0);
        CreditsManager::Instance().SetCredits(1'000'000);
        machine.SpinButtonDown();
    } while (!hasDouble());
    while (machine.State == MachineState::Spinning)
        world.Frame(1 / 60.0);

    ASSERT_EQ(machine.State, MachineState::SmallGameFront);
    const engine::Node& effect = machine.View()->Effect().GetNode();
    const auto isMarker = [](const engine::Node* node) { return node->Name() == "Collect"; };
    const auto marker = std::ranges::find_if(effect.Children(), isMarker);
    ASSERT_NE(marker, effect.Children().end());
    // The starting place is noted before the marker moves, for the comparisons below.
    const engine::Vec2 start = (*marker)->WorldPosition(),
                       win = machine.View()->MachineBar().GetWinPosition();
    Play(0.5);
    // Half a second on, the marker is on its way: below its start, still above the win, and no
    // amount is shown yet.
    EXPECT_LT((*marker)->WorldPosition().y, start.y);
    EXPECT_GT((*marker)->WorldPosition().y, win.y);
    EXPECT_EQ(machine.GameData().WinAmount(), 0u);
    // Now it has arrived: the marker is gone, and only then does the win appear.
    Play(0.3);
    EXPECT_EQ(machine.State, MachineState::PostSpin);
    EXPECT_EQ(std::ranges::count_if(effect.Children(), isMarker), 0);
    EXPECT_GT(machine.GameData().WinAmount(), 0u);
}

} // namespace
