#pragma once
#include "machine/bonus_views/PuzzleNinelineReSpinView.h"

// On the machine whose full reels pay once more in the game that follows. That game adds them up.
class PuzzleChiliNinelineView : public PuzzleNinelineReSpinView {
    COMPONENT(PuzzleChiliNinelineView, PuzzleNinelineReSpinView)
protected:
    engine::Step Settle() override;
};
