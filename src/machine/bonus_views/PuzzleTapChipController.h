#pragma once
#include "machine/bonus_views/PuzzleTapBoxController.h"

// Chips on a table. At the end those that have won flash, in the order in which they lie.
class PuzzleTapChipController : public PuzzleTapBoxController {
    COMPONENT(PuzzleTapChipController, PuzzleTapBoxController)
protected:
    engine::Step EndPlay() override;
};
