/*
 * Provides the steps from which a picking game is built. Choose opens a single choice by setting
 * _isChoosing and sleeps until OnTapped clears it and stores the touched thing in _chosen, which
 * Celebrate and Chosen then use. Enliven runs beside this from BeginChoices until EndChoices.
 */
#include "machine/bonus_views/PickGameView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "machine/bonus_views/PuzzleTapBoxChar.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PickGameView,
    FIELD(_playBoard),
    FIELD(_resultBoard),
    FIELD(_charList),
    FIELD(_scenery),
    FIELD(_prizeEffects))

namespace {

// Seconds between two that take their places, and the longest time in which none of them stirs.
constexpr float kEnter = 0.05f, kRest = 1.2f;

} // namespace

void PickGameView::OnCreate() {
    for (const auto& box : _charList)
        box->tapped.Add(this, &PickGameView::OnTapped);
}

void PickGameView::PrepareBoard(std::uint64_t beside) {
    _playBoard->Begin(beside);
    _resultBoard->Hide();
    for (const auto& box : _charList)
        box->Reset();
}

void PickGameView::BeginChoices() {
    _life = Start(Enliven());
}

Step PickGameView::Choose() {
    _isChoosing = true;
    co_await Until([this] { return !_isChoosing; });
}

void PickGameView::OnTapped(PuzzleTapBoxChar& tapped) {
    if (!_isChoosing || !tapped.CanClick())
        return;
    // Cleared with the first valid touch, so another one before the game goes on can't replace the
    // chosen thing.
    _isChoosing = false;
    _chosen = &tapped;
}

void PickGameView::Celebrate(float ratio) {
    _prizeEffects->Celebrate(ratio, _chosen->GetNode());
}

void PickGameView::EndChoices() {
    // Enliven loops without end, so it has to be stopped here.
    _life.Stop();
    _scenery->SetTrigger("End");
}

PuzzleTapBoxPlayBoard& PickGameView::Board() const {
    return *_playBoard;
}

PuzzleTapBoxResultBoard& PickGameView::Result() const {
    return *_resultBoard;
}

// They come one after the other. As long as the player thinks, now one of them stirs, now another.
Step PickGameView::Enliven() {
    for (const auto& box : _charList) {
        box->Enter();
        co_await Seconds(kEnter);
    }
    for (;;) {
        co_await Seconds(kRest * RandomUtility::UnseededFloat());
        const auto chosen =
            static_cast<std::size_t>(RandomUtility::UnseededFloat() * static_cast<float>(_charList.size()));
        // With 12 things, 0.99 gives 11.88 and so index 11. The limit catches a product that comes
        // out as 12. The list must not be empty.
        _charList[std::min(chosen, _charList.size() - 1)]->Beckon();
    }
}
