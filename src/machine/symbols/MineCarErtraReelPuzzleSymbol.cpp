/*
 * Shows one car: Init writes the amount on a Cherry symbol's purse, and RollTo moves the car and
 * turns its wheels to match.
 */
#include "machine/symbols/MineCarErtraReelPuzzleSymbol.h"

#include "core/features/CoreMineCar.h"
#include "engine/core/Node.h"
#include "machine/symbols/PurseSymbol.h"
#include "utility/StringUtility.h"

#include <numbers>

using namespace engine;

COMPONENT_TYPE(MineCarErtraReelPuzzleSymbol, FIELD(_purseSymbolText), FIELD(_details), FIELD(_wheels))

void MineCarErtraReelPuzzleSymbol::Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) {
    PuzzleSymbolBase::Init(stop, symbol, reel);
    if (symbol.Data->symbolType == SymbolType::Cherry)
        _purseSymbolText->Init(
            CoreMineCar::kCarRatio * symbol.Data->multiplier, &StringUtility::FormatNumberToKMB);
}

void MineCarErtraReelPuzzleSymbol::RollTo(float place) {
    GetNode().SetPosition({place, 0, 0});
    // The angle follows from the place alone, so repeated calls don't drift. A first wheel 40 high
    // on a car scaled by 0.5 has radius 10, and place 31.4 turns all wheels by about -180 degrees.
    const float radius = GetNode().GetPlace().scale.x * _wheels.front()->Size().y / 2;
    for (const auto& wheel : _wheels)
        wheel->SetRotation({0, 0, -place / radius * 180 / std::numbers::pi_v<float>});
}

void MineCarErtraReelPuzzleSymbol::PlayMoveEffect() {
    PlayAnimation("MineCar", "Move");
}

void MineCarErtraReelPuzzleSymbol::SetImageEnabled(bool value) {
    PuzzleSymbolBase::SetImageEnabled(value);
    _details->SetActive(value);
}
