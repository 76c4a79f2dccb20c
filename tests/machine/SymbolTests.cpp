/*
 * Plays spins on several machines and compares what the symbols on the reels show with what the
 * core's result says. The tests open a machine, press the spin button and step the world frame by
 * frame until the reels stand still, and then read the symbols in the middle row. Others feed the
 * reels a respin that the test has picked, build symbols outside the reels, or raise an event and
 * look at the view.
 */
#include "assets/MachineViews.h"
#include "core/features/CoreNinelineReSpin.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/DemonHunterPuzzleSymbol.h"
#include "machine/symbols/NinelineReSpinPuzzleSymbol.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserMachineData.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

namespace {

// Symbols that do more than to win, on their machines.
struct SymbolScenes : TestMachine {
    // TestMachine is built before this runs, so the credits are set in a game that already stands
    // and before a test opens its machine.
    SymbolScenes() { CreditsManager::Instance().SetCredits(10'000'000); }

    PuzzleSymbolBase& OnLine(int reel) { return machine.View()->ReelList()[reel]->GetOffsetMidAreaSymbol(0); }
    // The text is used without a check for null, so ask only for reels whose middle symbol has
    // one.
    std::string AmountOf(int reel) { return OnLine(reel).GetNode().GetBelow<engine::Text>()->text; }
    // Steps a frame before it first asks the reels, because just after the press they may still
    // count as stopped and the loop would end at once. It has no time limit: a reel that never
    // stops hangs the test.
    void PlayUntilReelsStop() {
        const auto& reels = machine.View()->ReelList();
        do
            world.Frame(1 / 60.0);
        while (!std::ranges::all_of(reels, &PuzzleReel::IsReelStop));
    }
};

TEST_F(SymbolScenes, TellWhatTheBonusBetsOfASpinAreWorth) {
    for (const char* name : {"M68", "M75"}) {
        // The seed has to be in the user data before Open, so that it is there when the machine
        // starts.
        UserMachineData::Instance().MachineSeed(name) = 5;
        Open(name);
        int count = 0;
        for (int round = 0; round < 5; ++round) {
            machine.SpinButtonDown();
            PlayUntilReelsStop();
            const CoreSpinResult& result = *machine.GetCurSpinResult();
            for (const CoreSymbol& symbol : result.SymbolList) {
                if (symbol.Data->symbolType != SymbolType::BonusBet)
                    continue;
                // AmountOf reads the middle symbol of the reel, so this relies on a bonus bet
                // lying in the middle row when the reels stop.
                EXPECT_EQ(
                    AmountOf(symbol.ReelIndex()),
                    StringUtility::FormatNumberWithKM(
                        MathUtility::ScaleCredits(result.BetAmount, symbol.BetRatio)));
                ++count;
            }
            // The round has to run out first, as the next pass presses the button again.
            while (machine.State != MachineState::Idle)
                world.Frame(1 / 60.0);
        }
        // Keeps the test from passing with nothing compared. Six symbols in five rounds also mean
        // that at least one round had two of them.
        EXPECT_GT(count, 5) << name;
    }
}

// The one that multiplies has no worth of its own. Others land with theirs from before.
TEST_F(SymbolScenes, MultiplyBonusBetsOnlyWhenTheGameSaysSo) {
    Open("M68");
    machine.SpinButtonDown();
    PlayUntilReelsStop();
    CoreMachine& core = *machine.CoreMachine();
    CoreNinelineReSpin game;
    game.Init(core);
    const NinelineSpinResult* respin = nullptr;
    // Draws whole games until one has a spin with both a multiplying symbol and other symbols that
    // land. The pointer leads into the game's own list, so don't calculate again while it is in
    // use.
    while (!respin) {
        game.CalculateAllRoundResult(core, 10'000);
        for (const NinelineSpinResult& spin : game.GameResult()) {
            if (spin.SeveralIndex >= 0 && !spin.StopIndex.empty())
                respin = &spin;
        }
    }
    const std::shared_ptr<CoreSpinResult> result = game.Roll(core, *respin);
    // The same bet as in the calculation above, since the worths below are taken from it.
    result->FeedBetAndWinAmount(10'000);
    machine.View()->SpinManager().StartNinelineReSpinReels(
        result, std::make_shared<NinelineSpinResult>(*respin), /*lastCount=*/3);
    PlayUntilReelsStop();

    EXPECT_EQ(AmountOf(respin->SeveralIndex), "2X");
    for (const int reel : respin->StopIndex) {
        // The ratio already includes the doubling. With a ratio of 4 the worth is 40,000: the
        // symbol lands with the text for 20,000 and shows 40,000 after RefreshBonus.
        const auto worth = static_cast<std::uint64_t>(respin->ReelResultDic[reel].BetRatio * 10'000);
        EXPECT_EQ(AmountOf(reel), StringUtility::FormatNumberWithKM(worth / 2));
        static_cast<NinelineReSpinPuzzleSymbol&>(OnLine(reel)).RefreshBonus();
        EXPECT_EQ(AmountOf(reel), StringUtility::FormatNumberWithKM(worth));
    }
}

// Volatile ones look different in each spin, and some of those looks win with an effect in their place.
TEST_F(SymbolScenes, AreSeenWhileTheyWinWhereOthersHadAnEffect) {
    Open("M70");
    machine.SpinButtonDown();
    PlayUntilReelsStop();
    int count = 0;
    for (const auto& reel : machine.View()->ReelList()) {
        for (int row = -1; row <= 1; ++row) {
            PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row);
            if (symbol.Symbol().Data->symbolType != SymbolType::Volatile)
                continue;
            ++count;
            const engine::Node& picture = *symbol.GetNode().Find("Image");
            for (const char* look : {"Ember", "Palm"}) {
                symbol.SwitchSymbolByName(look);
                symbol.ShowWin(WinType::Normal, /*shouldRespin=*/false);
                // The std::string makes this compare letters instead of pointers. Ember hides its
                // picture while it wins, and Palm keeps it.
                EXPECT_EQ(picture.IsActive(), look == std::string("Palm")) << look;
                symbol.HideWin();
                // The picture has to be back after either look, which also gives the next look a
                // fresh start.
                EXPECT_TRUE(picture.IsActive()) << look;
            }
        }
    }
    EXPECT_GT(count, 0);
}

TEST_F(SymbolScenes, LightTheBacksOfReelsThatABonusGameNames) {
    for (const char* name : {"M68", "M75"}) {
        Open(name);
        engine::Node& backs = *machine.View()->GetNode().FindDeep("ReelBacks");
        // Groups count from 0 but the nodes are named from 1, so {0, 4, 8} lights "1", "5" and
        // "9". All nine are checked, the dark ones too.
        const auto expectLit = [&](const std::vector<int>& groups) {
            TovrelEventManager::instance().Raise(ReelBackGroupEffectEvent{groups});
            for (int group = 0; group < 9; ++group) {
                const bool isLit = std::ranges::count(groups, group) == 1;
                EXPECT_EQ(backs.Find(std::to_string(group + 1))->IsActive(), isLit) << name << group;
            }
        };
        expectLit({0, 4, 8});
        // Follows {0, 4, 8} without a reset, so it shows that an event also puts out the groups it
        // doesn't name.
        expectLit({4});
        expectLit({});
    }
}

// A symbol by itself, as the reel beside the others will make it.
TEST_F(SymbolScenes, LockWhatTheExtraReelHasWonAndTellWhenItIsDone) {
    struct Listener : engine::Object {
        void OnEnd(const DemonHunterExtraSymbolAnimEnd& event) { ended.push_back(event.SymbolType); }
        std::vector<DemonHunterSymbolType> ended;
    } listener;
    TovrelEventManager::instance().AddListener(&listener, &Listener::OnEnd);
    Open("M87");
    const ReelConfig& reels = machine.MachineConfig().ReelConfig;
    // Takes the first stop of the extra reel that holds the symbol, so the name must be one that
    // lies on that reel: front() needs a stop to be there. Init comes before the setup for the
    // extra reel.
    const auto create = [&](const std::string& name) {
        const int symbol = machine.MachineConfig().SymbolConfig.GetSymbol(name);
        const int stop = reels.GetExtraReel().GetStopIndexes(symbol).front();
        engine::Node* node =
            UIUtility::CreateMachineAsset("Game/M87/ExtraSymbol", "M87", &machine.View()->GetNode());
        auto* view = node->Get<DemonHunterPuzzleSymbol>();
        view->Init(stop, reels.CreateCoreSymbol(reels.GetExtraReel(), stop), *machine.View()->ReelList()[0]);
        view->InitExtraReelPuzzleSymbol();
        return view;
    };
    DemonHunterPuzzleSymbol* purse = create("Purse");
    // The same purse is read after both bets, so its text has to follow a change of the bet and
    // not just the bet it was made with.
    for (const int bet : {1, 0}) {
        machine.SetBet(bet);
        EXPECT_EQ(
            purse->GetNode().GetBelow<engine::Text>()->text,
            StringUtility::FormatNumberWithKM(2 * machine.GameData().BetAmount()));
    }
    // Both effects start in the same moment and run side by side. None may have ended yet, and two
    // seconds later both have, the purse first.
    for (DemonHunterPuzzleSymbol* symbol : {purse, create("Ogre")})
        symbol->Start(symbol->StartExtraWinEffect());
    EXPECT_TRUE(listener.ended.empty());
    Play(2);
    EXPECT_EQ(
        listener.ended, (std::vector{DemonHunterSymbolType::TextSymbol, DemonHunterSymbolType::Special}));
}

} // namespace
