/*
 * Moves a copper along a curve to where it rests, and switches its ring on in a given colour or
 * off. Resetting also clears the ring, so that none is left over from the last game.
 */
#include "machine/bonus_views/CornucopiaSignalCopper.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "ui/effects/ObjectCurveMovement.h"

using namespace engine;

COMPONENT_TYPE(CornucopiaSignalCopper, FIELD(_idleEffectRing))

namespace {

constexpr float kPour = 0.45f; // seconds
constexpr ObjectCurveMovement::Bend kBend{.Curvature = 160, .FlyXOffset = 60, .FlyYOffset = 80};

} // namespace

void CornucopiaSignalCopper::Reset() {
    PuzzleTapChipChip::Reset();
    HideJackpotRing();
}

Step CornucopiaSignalCopper::Pour(Vec2 from) {
    // The copper's present position is the end of the way, so it must be read before the flight
    // moves the node.
    const Path way = ObjectCurveMovement::GetPath(from, GetNode().WorldPosition(), kBend);
    Enter();
    co_await MoveAlong(&GetNode(), way, kPour, Ease::InSine);
}

void CornucopiaSignalCopper::ShowJackpotRing(Color color) {
    _idleEffectRing->color = color;
    _idleEffectRing->GetNode().SetActive(true);
}

void CornucopiaSignalCopper::HideJackpotRing() {
    _idleEffectRing->GetNode().SetActive(false);
}
