/*
 * Plays the clips of one touchable item and passes its touches on through an event. Triggers start
 * clips, and clips that answer a touch call back OnPrize and OnAnswered while they run. These only
 * raise flags, which the controllers wait for.
 */
#include "machine/bonus_views/PuzzleTapBoxChar.h"

#include "engine/animation/Animator.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "utility/NumberText.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleTapBoxChar,
    FIELD(_animator),
    FIELD(_button),
    OPTIONAL(_ratioText),
    CLIP_EVENT(OnPrize),
    CLIP_EVENT(OnAnswered))

void PuzzleTapBoxChar::OnCreate() {
    _button->clicked.Add(this, [this] { tapped.Raise(*this); });
}

void PuzzleTapBoxChar::Reset() {
    _hasEntered = _isSpent = _isPrizeShown = _isAnswered = false;
}

void PuzzleTapBoxChar::Enter() {
    _hasEntered = true;
    Play("Enter");
}

void PuzzleTapBoxChar::Beckon() {
    if (_animator->Playing() == "Idle")
        Play("Shake");
}

void PuzzleTapBoxChar::Open(float ratio) {
    _ratioText->text = "X" + NumberText::Write(ratio);
    Answer(ratio > 0);
}

void PuzzleTapBoxChar::Answer(bool hasWon) {
    PlayToEnd(hasWon ? "Success" : "Fail");
}

void PuzzleTapBoxChar::PlayToEnd(const std::string& trigger) {
    // Cleared before the new clip starts, or a wait for this answer would end at once on the flags
    // of the one before.
    _isPrizeShown = _isAnswered = false;
    Play(trigger);
}

// Players see the answer in the frame of their touch.
void PuzzleTapBoxChar::Play(const std::string& trigger) {
    _animator->SetTrigger(trigger);
    _animator->Advance(0);
}
