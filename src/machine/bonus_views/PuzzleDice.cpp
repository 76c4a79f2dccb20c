/*
 * Shows one die by playing animator clips around a cube whose top face is set beforehand. Wait and
 * Roll both begin with Show, which clears what the previous use left behind, and the clips call
 * back to slow the last turn and to end the roll. Collect then moves the die away by tweens.
 */
#include "machine/bonus_views/PuzzleDice.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "ui/effects/DiceCube.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDice,
    FIELD(_animator),
    FIELD(_dice),
    FIELD(_shadow),
    FIELD(_fire),
    FIELD(_collectTime),
    FIELD(_finalScale),
    CLIP_EVENT(OnLastTurn),
    CLIP_EVENT(RollEnd))

namespace {

constexpr float kSlow = 0.35f;
constexpr float kLean = 26; // degrees

} // namespace

// This face is random and has no bearing on the throw, as Roll sets its own.
void PuzzleDice::Wait(int side) {
    Show(RandomUtility::RandomRangeWithoutRandomGenerator(1, 7), "Ready" + std::to_string(side));
}

Step PuzzleDice::Roll(int face, int way, bool isSlow) {
    _isSlow = isSlow;
    Show(face, "Throw" + std::to_string(way));
    co_await _animator->NextEvent("RollEnd");
}

// Undoes Collect, which leaves the die moved, shrunk, leaning and without a shadow, and resets the
// speed that OnLastTurn may have lowered.
void PuzzleDice::Show(int face, const std::string& clip) {
    Node& dice = _dice->GetNode();
    dice.SetPosition({});
    dice.SetScale({1, 1, 1});
    _dice->Show(face);
    _dice->lean = 0;
    _shadow->SetActive(true);
    Burn(false);
    _animator->speed = 1;
    _animator->Play(clip);
}

void PuzzleDice::OnLastTurn() {
    if (_isSlow)
        _animator->speed = kSlow;
}

// Each way ends with the die askew; on its way to the others it turns straight, and its top to the player.
Step PuzzleDice::Collect(Vec2 place) {
    _shadow->SetActive(false);
    Burn(false);
    Node& dice = _dice->GetNode();
    // Only the tumble about y is taken out: a rotation of 70 with a tumble.y of 30 ends at 40.
    const Vec3 from = _dice->rotation, to = from - Vec3{0, _dice->tumble.y, 0};
    const Path way = Path::Through({dice.WorldPosition(), place});
    Start(MoveAlong(&dice, way, _collectTime, Ease::InOutSine));
    Start(ScaleTo(&dice, {_finalScale, _finalScale, 1}, _collectTime));
    co_await Tween(_collectTime, Ease::InOutSine, [this, from, to](float share) {
        _dice->rotation = from + (to - from) * share;
        _dice->lean = kLean * share;
    });
}

void PuzzleDice::Burn(bool isBurning) {
    _fire->SetActive(isBurning);
}
