#include "machine/bonus_views/PuzzleTapChipChip.h"

#include "engine/view/Image.h"
#include "utility/NumberText.h"

COMPONENT_TYPE(PuzzleTapChipChip, FIELD(_frontObject), FIELD(_faces))

void PuzzleTapChipChip::Reset() {
    PuzzleTapBoxChar::Reset();
    _state = TapChipChipState::Back;
    _hasWon = false;
}

void PuzzleTapChipChip::Open(float ratio) {
    _state = TapChipChipState::Front;
    _hasWon = ratio > 0;
    _frontObject->sprite = _faces + NumberText::Write(ratio);
    PuzzleTapBoxChar::Open(ratio);
}

bool PuzzleTapChipChip::CanClick() const {
    return PuzzleTapBoxChar::CanClick() && _state == TapChipChipState::Back;
}

void PuzzleTapChipChip::Flash() {
    Play("Flash");
}
