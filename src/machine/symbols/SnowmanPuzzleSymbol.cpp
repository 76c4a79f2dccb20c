#include "machine/symbols/SnowmanPuzzleSymbol.h"

#include "core/features/CorePlayModule.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"

COMPONENT_TYPE(SnowmanPuzzleSymbol)

void SnowmanPuzzleSymbol::StartRoll() {
    PuzzleSymbolBase::StartRoll();
    if (IsMidSymbol())
        ShowFrost(false);
}

void SnowmanPuzzleSymbol::StopRoll(int reelIndex) {
    PuzzleSymbolBase::StopRoll(reelIndex);
    if (IsMidSymbol())
        ShowFrost(true);
}

void SnowmanPuzzleSymbol::ShowFrost(bool isShown) {
    if (!CorePlayModuleHelper::IsMatchFixWildSymbol(MachineController::Instance().MachineConfig(), Symbol()))
        return;
    if (engine::Node* frost = BonusBetEffect())
        frost->SetActive(isShown);
}
