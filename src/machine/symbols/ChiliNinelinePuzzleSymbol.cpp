/*
 * Passes the state of a symbol on to the effect behind its reel, which is shown or hidden and
 * switched between clips. A reel tells all its symbols, so for hypes, landings and bonus games the
 * middle one acts for the whole reel. If the frame has no back group, these calls do nothing.
 */
#include "machine/symbols/ChiliNinelinePuzzleSymbol.h"

#include "core/spin/CoreMachine.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/symbols/PuzzleReelBackGroup.h"
#include "machine/symbols/PuzzleReelFrame.h"

using namespace engine;

COMPONENT_TYPE(ChiliNinelinePuzzleSymbol)

namespace {

PuzzleReelBackGroup* Backs() {
    return MachineController::Instance().View()->ReelFrame().ReelBackGroup();
}

} // namespace

// A reel tells all its symbols.
void ChiliNinelinePuzzleSymbol::ShowHype(bool isShown) {
    // In a bonus game the back stays as StateIn left it, so the end of a hype cannot hide it.
    if (!IsMidSymbol() ||
        MachineController::Instance().CoreMachine()->SmallGameState() != SmallGameState::None)
        return;
    ShowBack(isShown);
    if (IsBonusBet())
        SetBack(/*isSpining=*/false, /*isHyping=*/true);
}

void ChiliNinelinePuzzleSymbol::Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt) {
    NinelineReSpinPuzzleSymbol::Fresh(symbol, reelIndex, shouldHalt);
    // A symbol refreshed while the reel turns on asks for the spinning clip, one that is to halt
    // for the idle clip.
    SetBack(!shouldHalt, /*isHyping=*/false);
}

void ChiliNinelinePuzzleSymbol::StopRoll(int reelIndex) {
    NinelineReSpinPuzzleSymbol::StopRoll(reelIndex);
    // A bonus bet that lands in the middle puts the back into its hype clip.
    if (IsMidSymbol() && IsBonusBet())
        SetBack(/*isSpining=*/false, /*isHyping=*/true);
}

void ChiliNinelinePuzzleSymbol::StateIn(SmallGameState state) {
    NinelineReSpinPuzzleSymbol::StateIn(state);
    if (!IsMidSymbol())
        return;
    ShowBack(true);
    PlayBonusBetAnim("BonusLock");
}

void ChiliNinelinePuzzleSymbol::ShowBack(bool isShown) {
    if (PuzzleReelBackGroup* backs = Backs())
        backs->ShowBgsEffect(_reelIndex, isShown);
}

void ChiliNinelinePuzzleSymbol::SetBack(bool isSpining, bool isHyping) {
    if (PuzzleReelBackGroup* backs = Backs())
        backs->SetBgsAnimator(_reelIndex, isSpining, isHyping);
}
