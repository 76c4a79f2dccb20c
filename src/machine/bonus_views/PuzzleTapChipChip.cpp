/*
 * Puts the picture of the prize on the chip before its clip starts, spends the chip until the next
 * Reset, and remembers a win for the flash at the end.
 */
#include "machine/bonus_views/PuzzleTapChipChip.h"

#include "engine/view/Image.h"
#include "utility/NumberText.h"

COMPONENT_TYPE(PuzzleTapChipChip, FIELD(_frontObject), FIELD(_faces))

void PuzzleTapChipChip::Reset() {
    PuzzleTapBoxChar::Reset();
    _hasWon = false;
}

void PuzzleTapChipChip::Open(float ratio) {
    Turn(NumberText::Write(ratio), ratio > 0);
}

void PuzzleTapChipChip::Turn(const std::string& face, bool hasWon) {
    Spend();
    _hasWon = hasWon;
    _frontObject->sprite = _faces + face;
    Answer(hasWon);
}

void PuzzleTapChipChip::Flash() {
    PlayToEnd("Flash");
}
