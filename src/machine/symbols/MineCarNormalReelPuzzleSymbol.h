#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of the mine's own reels: the bonus game lights its TNT, which blows up and stays burnt until the reels
// turn.
class MineCarNormalReelPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(MineCarNormalReelPuzzleSymbol, PuzzleSymbolBase)
public:
    void StartRoll() override;

    // For the bonus game.
    void PlayBonusEnterAnim();
    engine::Step PlayBonusAnim(); // until it blows up
};
