#include "activities/snakes/NewSnakeLadderChess.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    NewSnakeLadderChess,
    FIELD(_anim),
    FIELD(jumpDurationPerStep),
    FIELD(waitToJumpTime),
    FIELD(jumpAudio),
    FIELD(ladderAudio),
    FIELD(snakeAudio))

namespace {

constexpr float kSlide = 2; // seconds

} // namespace

Step NewSnakeLadderChess::Hop(Vec2 to) {
    _anim->SetTrigger("jump");
    co_await Seconds(waitToJumpTime);
    AudioManager::PlaySound(jumpAudio);
    co_await MoveTo(&GetNode(), {to.x, to.y, 0}, jumpDurationPerStep, Ease::Linear);
}

// The longer the ladder, the longer it takes.
Step NewSnakeLadderChess::Climb(Vec2 to) {
    _anim->SetBool("climbs", true);
    co_await Seconds(waitToJumpTime);
    AudioManager::PlaySound(ladderAudio);
    const Vec3 from = GetNode().GetPlace().position;
    const float seconds = (std::hypot(to.x - from.x, to.y - from.y) - 100) / 100 * 0.5f;
    co_await MoveTo(&GetNode(), {to.x, to.y, 0}, seconds, Ease::InOutSine);
    _anim->SetBool("climbs", false);
}

Step NewSnakeLadderChess::Slide(std::vector<Vec2> curve) {
    _anim->SetBool("slides", true);
    co_await Seconds(waitToJumpTime);
    AudioManager::PlaySound(snakeAudio);
    _slide = Path::Through(std::move(curve));
    co_await Tween(kSlide, Ease::InOutSine, [this](float share) { SetPlace(_slide.At(share)); });
    _anim->SetBool("slides", false);
}

void NewSnakeLadderChess::SetPlace(Vec2 place) {
    GetNode().SetPosition({place.x, place.y, 0});
}
