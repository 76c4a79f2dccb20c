/*
 * Shows a running total beside a second number, and lets an effect fly from each found prize to
 * the total. Add first completes the flight before, so two never share the effect. Its handle is
 * kept, so that IsAdding can tell when the last one is through.
 */
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleTapBoxPlayBoard, FIELD(_betText), FIELD(_ratioText), FIELD(_ratioEffect), FIELD(_flyEffect))

namespace {

constexpr float kFlight = 0.5f; // seconds

} // namespace

void PuzzleTapBoxPlayBoard::Begin(std::uint64_t beside) {
    SetBeside(beside);
    _ratioText->text = "0";
    _flyEffect->SetActive(false);
}

void PuzzleTapBoxPlayBoard::SetBeside(std::uint64_t number) {
    _betText->text = StringUtility::FormatNumberStringWithComma(number);
}

void PuzzleTapBoxPlayBoard::Add(Node& from, std::string total) {
    _flight.Complete(); // a quick player has found the next one before the last has arrived
    _flight = Start(Fly(from.WorldPosition(), std::move(total)));
}

Step PuzzleTapBoxPlayBoard::Fly(Vec2 from, std::string total) {
    Node& number = _ratioText->GetNode();
    _flyEffect->SetActive(true);
    const Path way = Path::Through({from, number.WorldPosition()});
    co_await MoveAlong(_flyEffect, way, kFlight, Ease::OutSine);
    _flyEffect->SetActive(false);
    // The text changes on arrival. It is given the whole total, not a sum to add, so it needs
    // nothing from earlier flights.
    _ratioText->text = total;
    _ratioEffect->Play();
    // The flight counts as running until the number is back at its size: 0.5 + 0.08 + 0.35, about
    // 0.93 seconds.
    co_await ScaleTo(&number, {1.45f, 1.45f, 1}, 0.08f);
    co_await ScaleTo(&number, {1, 1, 1}, 0.35f, Ease::OutBack);
}
