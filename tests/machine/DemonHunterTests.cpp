/*
 * Compares what players see and hear on machine M87 with the results of the core. One test follows
 * the DemonHunter game until its view closes: a listener collects the stops of the tower from
 * events, while the loop polls the cage and the total. Another watches the mask and the reels
 * frame by frame until that view opens. The last raises a win event with a result made by hand and
 * asks whether the jackpot sounds.
 */
#include "core/features/CoreDemonHunter.h"
#include "core/features/CoreSmallGameController.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/bonus_views/DemonHunterCage.h"
#include "machine/bonus_views/PuzzleDemonHunterExtraReel.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/skins/PuzzleMachineThemeSkin.h"
#include "machine/symbols/DemonHunterPuzzleSymbol.h"
#include "tests/LongRun.h"
#include "tests/PopViews.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

using namespace engine;

namespace {

constexpr SmallGameState kState = SmallGameState::DemonHunter;

struct DemonHunts : TestMachine {
    // What the core has decided.
    struct Game {
        std::vector<std::string> stops; // of the tower
        std::uint64_t paid = 0;
    };
    // The cast is unchecked, so this may be called only once a DemonHunter game has been played;
    // the test waits for its view to open first.
    static Game ReadCore() {
        const auto& core =
            static_cast<const CoreDemonHunter&>(*CoreSmallGameController::Instance().PlayedSmallGame());
        Game game;
        for (std::size_t spin = 0; spin < core.DemonHunterFreeSpinResults().size(); ++spin) {
            // Both the free spins and the extra turns within them pay, so both go into the sum.
            // The stops are listed turn by turn within each free spin, the order in which the
            // tower is expected to show them.
            game.paid += core.DemonHunterFreeSpinResults()[spin].SpinResult->WinAmount;
            for (const DemonHunterRoundResult& turn :
                 core.DemonHunterExtaReelResultsInFreeSpin(static_cast<int>(spin))) {
                game.paid += turn.SpinResult->WinAmount;
                game.stops.push_back(turn.SpinResult->SymbolList[0].Data->name);
            }
        }
        return game;
    }
};

// What has been locked in the tower, as players see it.
struct Tower : Object {
    explicit Tower(const PuzzleDemonHunterExtraReel& reel) : reel(reel) {
        TovrelEventManager::instance().AddListener(this, &Tower::OnLocked);
    }
    void OnLocked(const DemonHunterExtraSymbolAnimEnd&) {
        // The name is copied at the moment of the event, because the reel shows another symbol
        // after its next turn.
        stops.push_back(reel.StopSymbol().Symbol().Data->name);
    }
    const PuzzleDemonHunterExtraReel& reel;
    std::vector<std::string> stops;
};

TEST_F(DemonHunts, ShowWhatTheyPay) {
    world.content.SetReader(ReadMachine("M87"));
    int monsters = 0;
    for (const FoundRound& round :
         FindRounds({"M87", kState, 1, SmallGameState::None, "FreeSpin:"}, TimesOr("GAMES", 6))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, "M87", *this);
        const Node& scene = machine.View()->GetNode();
        Node& view = machine.View()->Views().Find(kState)->GetNode();
        // The listener has to exist before the spin starts, or the first stops could go unheard.
        const Tower tower(*scene.GetBelow<PuzzleDemonHunterExtraReel>());
        const Node& cage = view.GetBelow<DemonHunterCage>()->GetNode();
        machine.SpinButtonDown();
        while (!view.IsActive())
            Play(0.05, 0.05);
        const Game game = ReadCore();
        int cages = 0;
        std::string total;
        for (bool wasCaged = false; view.IsActive(); Play(0.05, 0.05)) {
            // Counts only the change from hidden to shown, so a cage that stays for many frames
            // counts once. Two cages in a row are told apart only if a frame without one lies
            // between them.
            cages += cage.IsActive() && !wasCaged;
            wasCaged = cage.IsActive();
            // Overwritten while it is visible, so the last text before the view closes is the one
            // compared.
            if (view.Find("Total")->IsActive())
                total = view.Find("Total/Sum/Amount")->Get<Text>()->text;
        }
        EXPECT_EQ(tower.stops, game.stops);
        // A purse or a ghost opens no cage; any other stop must have opened one.
        EXPECT_EQ(cages, std::ranges::count_if(game.stops, [](const std::string& name) {
                      return name != "Purse" && name != "Ghost";
                  }));
        EXPECT_EQ(total, StringUtility::FormatNumberStringWithComma(game.paid));
        monsters += cages;
    }
    EXPECT_GT(monsters, 0);
}

// From the reel that raises the hopes on, what may start free spins stands out. The light comes back for
// lines that have won, and for nothing else.
TEST_F(DemonHunts, HopeForTheLastMoonInTheDark) {
    world.content.SetReader(ReadMachine("M87"));
    for (const FoundRound& round :
         FindRounds({"M87", kState, 1, SmallGameState::None, "FreeSpin:"}, TimesOr("GAMES", 4))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, "M87", *this);
        const Node& mask = *dynamic_cast<PuzzleMachineThemeSkin&>(*machine.View()).GlobalMask;
        const Node& view = machine.View()->Views().Find(kState)->GetNode();
        bool isDark = false, wasDarkBefore = false;
        for (machine.SpinButtonDown(); !view.IsActive(); Play(0.02, 0.02)) {
            const auto& reels = machine.View()->ReelList();
            isDark = mask.IsActive();
            // Checked before the flag below is updated: after a dark frame with the last reel
            // still spinning, a bright one is allowed only if the spin has won on its lines.
            EXPECT_TRUE(isDark || !wasDarkBefore || machine.GetCurSpinResult()->WinAmount > 0);
            wasDarkBefore |= isDark && reels.back()->IsSpinning();
            for (const auto& reel : reels) {
                for (const int row : {-1, 0, 1}) {
                    const PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row);
                    // Reels that still spin are left out, as their symbols are only passing by. On
                    // a stopped one, a moon in the three middle rows needs a layer of its own to
                    // stand out from the mask.
                    if (isDark && !reel->IsSpinning() && symbol.Symbol().Data->name == "Moon") {
                        EXPECT_TRUE(symbol.GetNode().hasLayer) << reel->ReelIndex();
                    }
                }
            }
        }
        EXPECT_TRUE(wasDarkBefore);
        // The flag still holds the last frame before the view opened: dark without a line win,
        // bright with one.
        EXPECT_EQ(isDark, machine.GetCurSpinResult()->WinAmount == 0);
    }
}

TEST_F(DemonHunts, SoundTheJackpotForNineHunters) {
    world.content.SetReader(ReadMachine("M87"));
    BringPopViews(world); // with sounds
    Enter("M87");
    const SymbolConfig& symbols = machine.MachineConfig().SymbolConfig;
    const auto result = std::make_shared<CoreSpinResult>(
        SpinResultType::Win, *machine.CoreMachine(), std::make_shared<CoreSpinInput>(100, 5));
    // Nine comes last because its sound may go on playing, which would spoil the check of a count
    // that followed.
    for (const int hunters : {8, 10, 9}) {
        result->FinalSymbolList.assign(hunters, {.Data = symbols.GetSymbolData("Crossbow")});
        // The bat makes the list one longer than the number of hunters. With 8 hunters the list
        // has 9 entries and must stay silent, so counting entries instead of hunters would fail.
        result->FinalSymbolList.push_back({.Data = symbols.GetSymbolData("Bat")});
        TovrelEventManager::instance().Raise(ShowSymbolWinEffectEvent{result});
        EXPECT_EQ(AudioManager::IsPlayingSound(AudioType::M87_Jackpot), hunters == 9);
    }
}

} // namespace
