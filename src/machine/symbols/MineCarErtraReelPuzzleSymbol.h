#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

class PurseSymbol;

// A car of the queue above the mine's reels. It may carry a purse, and rattles as the queue moves on. Blown
// up, it is a wreck until then.
class MineCarErtraReelPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(MineCarErtraReelPuzzleSymbol, PuzzleSymbolBase)
public:
    void Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) override;
    void Fresh(const CoreSymbol&, int /*reelIndex*/, bool /*shouldHalt*/) override {} // slow enough to see

    void RollTo(float place); // along the rails
    void PlayMoveEffect();
    void BlowUp() { ShowWinEffect(true); }
    void HideEffect() { ShowWinEffect(false); }

private:
    void SetImageEnabled(bool value) override;

    engine::Ref<PurseSymbol> _purseSymbolText;
    engine::Ref<engine::Node> _details;             // what the picture of the symbol lacks
    std::vector<engine::Ref<engine::Node>> _wheels; // among them
};
