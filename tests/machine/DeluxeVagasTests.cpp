/*
 * Checks the respin game of machine M81 on two levels: a respin grid that is fed results straight
 * from the core, and whole spins of the machine. The first fixture spins the core until a game
 * opens with a respin, then hands the results of its rounds to the grid in turn and compares
 * pictures, locks and durations with them. For each round the roll comes first and the locking
 * second. The other tests read the amounts written on symbols and badges and compare them with
 * bets and credits.
 */
#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/M81Utility.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/deluxe_vagas/M81MachineDirector.h"
#include "machine/deluxe_vagas/NewPuzzleRandomSymbol.h"
#include "machine/deluxe_vagas/PuzzleDeluxeVagasDecorator.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "utility/StringUtility.h"

#include <ranges>

using namespace engine;

namespace {

// Machine M81, once a spin has won respins.
struct DeluxeVagas : TestMachine {
    DeluxeVagas() {
        Open("M81");
        CoreMachine& core = *machine.CoreMachine();
        CoreSmallGameController& games = CoreSmallGameController::Instance();
        do {
            trigger = core.Spin(core.MakeSpinInput(10'000));
            games.EndRound();
            core.CheckSwitchSmallGameState(*trigger, SmallGameMomentType::Front);
            game = dynamic_cast<const CoreDeluxeVagas*>(games.TryNextSmallGameStage(core));
            // A game that opens with anything but a respin is played to its end before the loop
            // spins again, so the controller is done with it when the next spin asks for a game.
            if (game && !IsRespin(0))
                games.PlayOut(core, const_cast<CoreDeluxeVagas&>(*game));
        } while (!game || !IsRespin(0));
        grid = Instantiate("Game/M81/RespinGrid.json", &machine.View()->ReelFrame().GetNode())
                   ->Get<M81MachineDirector>();
        grid->Init(*machine.View());
        machine.View()->SetAllReelActive(false);
    }

    const DeluxeVagasRoundResult* Round(int i) const { return game->GetDeluxeVagasRoundResult(i); }
    // A null round counts as no respin, so the test can count upwards and stop at the first index
    // that has none.
    bool IsRespin(int i) const { return Round(i) && Round(i)->SpinType == DeluxeVagasSpinType::ReSpin; }

    double Await(Step step) { // the seconds that it has taken
        // Time passes in whole frames of a sixtieth of a second. A step that ends within Start
        // lets no frame pass and gives exactly 0, which the check on locking relies on.
        const double start = world.clock.Time();
        for (const StepHandle running = grid->Start(std::move(step)); running.IsRunning();)
            world.Frame(1 / 60.0);
        return world.clock.Time() - start;
    }

    // The picture in the middle of a cell; none while it rolls.
    std::string Shown(int cell) const {
        const Node& reel = *grid->GetNode().Find("Cells")->Children()[cell];
        for (const Node* child : reel.Children()) {
            // The comparison is exact on purpose: a symbol that is merely near the middle is still
            // rolling and yields no picture.
            if (child->Get<NewPuzzleRandomSymbol>() && child->GetPlace().position.y == 0)
                return child->GetBelow<Image>()->sprite;
        }
        return "";
    }
    void ExpectToRestOn(const CoreSpinResult& result) const {
        for (const CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
            const int cell =
                M81Utility::GetIndexByReelIndexAndSymbolIndex(symbol.ReelIndex(), symbol.SymbolOffset);
            EXPECT_EQ(Shown(cell), "Images/Symbols/" + symbol.Data->artAsset) << "cell " << cell;
        }
    }
    int CountLocked() const {
        return static_cast<int>(
            std::ranges::count_if(grid->GetNode().Find("Decorations")->Children(), &Node::IsActiveSelf));
    }
    // What holds a cell is a bonus or a wild, so this is the number of badges that a result should
    // leave locked.
    static int CountHeld(const CoreSpinResult& result) {
        return static_cast<int>(
            std::ranges::count_if(std::views::join(result.ReelSymbolList), M81Utility::IsMatchBonusOrWild));
    }

    std::shared_ptr<CoreSpinResult> trigger;
    const CoreDeluxeVagas* game = nullptr;
    Ref<M81MachineDirector> grid;
};

TEST_F(DeluxeVagas, RespinsComeToRestOnEachResultAndLockWhatTheyHold) {
    grid->ResetReelSymbol(*trigger);
    ExpectToRestOn(*trigger);
    Await(grid->GenerateDecorators(trigger));
    EXPECT_EQ(CountLocked(), CountHeld(*trigger));

    int locked = CountLocked(), i = 0;
    for (; IsRespin(i); ++i) {
        const std::shared_ptr<const CoreSpinResult> result = Round(i)->SpinResult;
        const double rolling = Await(grid->StartRoll(result));
        // Locked cells do not roll, so the least duration depends on the count from before this
        // roll. With 5 free cells it must exceed 1.2 + 0.25 * 4 = 2.2 seconds; with none it must
        // merely be above 0.
        const int free = M81Utility::Cells - locked;
        EXPECT_GT(rolling, free == 0 ? 0 : 1.2 + 0.25 * (free - 1)) << "the cells stop one by one";
        ExpectToRestOn(*result);
        const double locking = Await(grid->GenerateDecorators(result));
        // Badges from earlier rounds stay, so a result that holds no more than before must finish
        // without a single frame.
        EXPECT_EQ(locking > 0, CountHeld(*result) > locked) << "only new ones take time";
        locked = CountLocked();
        EXPECT_EQ(locked, CountHeld(*result));
    }
    EXPECT_GE(i, 3);
    // Half a second for each lock and one half more, with a tolerance that grows with the locks: 6
    // locked cells give 3.5 seconds, give or take 0.6.
    EXPECT_NEAR(Await(grid->PlayPost()), 0.5 * (locked + 1), 0.1 * locked);

    grid->ResetReelSymbol(*trigger); // for the next series
    EXPECT_EQ(CountLocked(), 0);
}

struct DeluxeVagasSymbols : TestMachine {
    // What is written on a symbol that has landed; empty if nothing is.
    std::string Written(const CoreSymbol& cell) const {
        const PuzzleReel& reel = *machine.View()->ReelList()[cell.ReelIndex()];
        // The core counts rows from the top of its list, the reel from its middle: offset 1
        // becomes 0, the middle row.
        Node* label = reel.GetOffsetMidAreaSymbol(cell.SymbolOffset - 1).GetNode().Find("Image/BonusBet");
        if (!label)
            return "";
        std::vector<Text*> texts;
        label->GetAllBelow(texts);
        // The label can hold several texts, so the first active one is taken as what the player
        // reads.
        const auto shown =
            std::ranges::find_if(texts, [](const Text* text) { return text->GetNode().IsActive(); });
        return shown == texts.end() ? "" : (*shown)->text;
    }
};

TEST_F(DeluxeVagasSymbols, TellWhatTheyWouldPay) {
    Open("M81");
    int bets = 0;
    const auto expectAmounts = [&] {
        for (const CoreSymbol& cell : std::views::join(machine.GetCurSpinResult()->ReelSymbolList)) {
            const bool isBet = M81Utility::IsMatchBonusOrWild(cell);
            bets += isBet;
            // For a jackpot it is enough that something is written; other bets must match the
            // formatted amount exactly, and symbols that are no bets must stay blank.
            if (cell.BetType == BonusBetType::Jackpot && isBet)
                EXPECT_NE(Written(cell), "");
            else
                EXPECT_EQ(
                    Written(cell),
                    isBet ? StringUtility::FormatNumberWithKM(
                                M81Utility::GetBonusBet(cell, machine.GameData().BetAmount()))
                          : "");
        }
    };
    while (bets < 10) {
        machine.SpinButtonDown();
        while (machine.State != MachineState::Idle)
            Play(0.1);
        expectAmounts();
    }
    // The landed symbols stay as they are while the bet changes. The amounts expected are computed
    // from the new bet, so the labels must have been rewritten without another spin.
    machine.GameData().SetBetNumber(100'000);
    machine.ChangeBetAmountHandle.Raise();
    expectAmounts();
}

// Credits that a badge names; none for a jackpot.
std::optional<std::uint64_t> ReadBet(const Node& decorator) {
    std::vector<Text*> texts;
    decorator.GetAllBelow(texts);
    // Hidden texts go first, since the one left at the front decides. A badge without a visible
    // text makes at(0) throw.
    std::erase_if(texts, [](const Text* text) { return !text->GetNode().IsActive(); });
    const std::string& written = texts.at(0)->text;
    if (!std::isdigit(static_cast<unsigned char>(written[0])))
        return std::nullopt;
    // The number is read up to its suffix and then scaled: "25K" gives 25 * 1,000 = 25,000.
    const std::uint64_t unit = written.ends_with('K') ? 1'000 : written.ends_with('M') ? 1'000'000 : 1;
    return std::stoull(written) * unit;
}

TEST_F(TestMachine, HeldBetsTellWhatARespinPays) {
    const BonusTrigger respins{"M81", SmallGameState::DeluxeVegas, 1, SmallGameState::None, "", "FreeSpin:"};
    world.content.SetReader(ReadMachine(respins.machine));
    int compared = 0;
    for (const FoundRound& round : FindRounds(respins, TimesOr("GAMES", 8))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, respins.machine, *this);
        FillJackpots();
        machine.SpinButtonDown();
        const Node& held = *machine.View()->GetNode().FindDeep("Decorations");
        std::optional<std::uint64_t> written;
        while (machine.State != MachineState::PostSpin) {
            if (held.IsActive()) {
                // The sum starts afresh at each look, so what remains after the loop is the last
                // picture before the spin was settled. Inactive badges add 0; one jackpot empties
                // the sum, and the badges after it cannot fill it again.
                written = 0;
                for (const Node* decorator : held.Children()) {
                    const auto bet = decorator->IsActiveSelf() ? ReadBet(*decorator) : 0;
                    written = written && bet ? std::optional(*written + *bet) : std::nullopt;
                }
            }
            Play(0.1);
        }
        if (!written)
            continue; // it has won a jackpot
        EXPECT_EQ(machine.GameData().WinAmount(), *written);
        ++compared;
    }
    // Rounds without a sum are skipped, so this keeps the test from passing with nothing compared.
    EXPECT_GT(compared, 0);
}

} // namespace
