#pragma once
#include "machine/reels/PuzzleReel.h"

class DemonHunterPuzzleSymbol;

// The reel of monsters in the tower. It turns slowly while nobody hunts them.
class DemonHunterExtraPuzzleReel : public PuzzleReel {
    COMPONENT(DemonHunterExtraPuzzleReel, PuzzleReel)
public:
    // Until it has halted where the result says. It slows down over the last part of its time.
    engine::Step SpinTo(std::shared_ptr<const CoreSpinResult> result, float seconds);
    DemonHunterPuzzleSymbol& StopSymbol() const;
    void ResetAllExtraSymbol(); // and turns on

    void OnFrame() override;

private:
    void InitAllSymbolList() override;
    int AreaSymbolCount() const override { return 5; } // the strip is short
    bool IsPreviousReelHaltOrReadyToHalt() const override { return true; }
    void SpinToLastSymbolCallback() override;

    std::string _symbolTemplate;
    float _delta = 6; // units in a sixtieth of a second, while it turns slowly
    bool _isStandby = true;
};
