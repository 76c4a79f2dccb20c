#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

class PurseSymbol;

// A car of the queue above the mine's reels. It may carry a purse, and rattles as the queue moves on.
class MineCarErtraReelPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(MineCarErtraReelPuzzleSymbol, PuzzleSymbolBase)
public:
    void Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) override;
    void Fresh(const CoreSymbol&, int /*reelIndex*/, bool /*shouldHalt*/) override {} // slow enough to see

    void PlayMoveEffect();
    void HideEffect() { EndAnimation(); }

private:
    engine::Ref<PurseSymbol> _purseSymbolText;
};
