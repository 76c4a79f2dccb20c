/*
 * Raises the brightness of the blur image at Init for symbols listed in the machine's
 * HighLightSymbols, and switches the bonus bet effect on or off when asked.
 */
#include "machine/symbols/RedHotPuzzleSymbol.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"
#include "utility/ListUtility.h"

COMPONENT_TYPE(RedHotPuzzleSymbol)

namespace {

constexpr float kGlow = 1.35f; // brightness

} // namespace

void RedHotPuzzleSymbol::Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) {
    PuzzleSymbolBase::Init(stop, symbol, reel);
    const std::vector<std::string>& glowing = MachineController::Instance().BasicConfig().HighLightSymbols;
    // The match is by the name in the symbol's data. Symbols that aren't listed keep the
    // brightness they have.
    if (ListUtility::Contains(glowing, symbol.Data->name))
        _blurImage->GetNode().brightness = kGlow;
}

void RedHotPuzzleSymbol::ShowSpecialRollEffect(bool isShown) {
    if (engine::Node* fire = BonusBetEffect())
        fire->SetActive(isShown);
}
