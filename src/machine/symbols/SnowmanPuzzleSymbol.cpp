/*
 * Switches the bonus bet effect on when a wild that fits IsMatchFixWildSymbol stops as the middle
 * symbol, and hides it when the next roll starts. Other symbols leave StopRoll with the base
 * behaviour only.
 */
#include "machine/symbols/SnowmanPuzzleSymbol.h"

#include "core/features/CorePlayModule.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"

COMPONENT_TYPE(SnowmanPuzzleSymbol)

void SnowmanPuzzleSymbol::StartRoll() {
    HideBonusBetEffect();
    PuzzleSymbolBase::StartRoll();
}

void SnowmanPuzzleSymbol::StopRoll(int reelIndex) {
    PuzzleSymbolBase::StopRoll(reelIndex);
    const MachineConfig& machine = MachineController::Instance().MachineConfig();
    if (!IsMidSymbol() || !CorePlayModuleHelper::IsMatchFixWildSymbol(machine, Symbol()))
        return;
    if (engine::Node* frost = BonusBetEffect())
        frost->SetActive(true);
}
