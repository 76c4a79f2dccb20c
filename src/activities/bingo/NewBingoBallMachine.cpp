/*
 * Simulates the balls in the globe and plays the machine's roll. NewBingoGlobe spreads its balls
 * once in OnCreate; then OnFrame cuts the frame into small steps, lets Move push, separate and
 * bounce the balls, and copies the outcome to the images. NewBingoBallMachine draws counts and
 * boosts from the user data, and PlayAnimation starts a clip and waits until the clip's event
 * clears _isRolling. The roll button stays off after that, until the caller turns it on.
 */
#include "activities/bingo/NewBingoBallMachine.h"

#include "activities/bingo/NewBingoBall.h"
#include "activities/bingo/rules/NewBingoUserData.h"
#include "engine/animation/Animator.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "ui/audio/AudioManager.h"
#include "utility/TimeUtility.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(NewBingoGlobe, FIELD(_ballImages), FIELD(_count), FIELD(_radius), FIELD(_wind))
COMPONENT_TYPE(
    NewBingoBallMachine,
    FIELD(_stateGobs),
    FIELD(_superBallsText),
    FIELD(_ballsText),
    FIELD(_boardAnimator),
    FIELD(_doubleBallCountDown),
    FIELD(_doubleBallCountDownGob),
    FIELD(_arrowGob),
    FIELD(_ballImage),
    FIELD(_ballImage2),
    FIELD(_animator),
    FIELD(_rollButton),
    CLIP_EVENT(OnAnimationEnd))

namespace {

constexpr float kLongestFrame = 0.05f, kStep = 1 / 120.0f;    // seconds
constexpr float kGravity = 2400, kLift = 9000, kSwirl = 4200; // units per second²; the last two at full wind
constexpr float kJet = 90;                                    // half the width of the stream of air
constexpr float kBounce = 0.6f;                               // the share of the speed that stays
constexpr float kDrag = 0.6f;                                 // per second
constexpr float kTurn = 2.4f;                                 // from one ball to the next, as in a sunflower

float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}

} // namespace

void NewBingoGlobe::OnCreate() {
    NewBingoBall::CopyUpTo(static_cast<std::size_t>(_count), _ballImages);
    for (int i = 0; i < _count; ++i) { // all over the globe, from where they fall
        // Takes the first number of a column, which ColumnOf maps back to that column, so the
        // colours take turns.
        _ballImages[static_cast<std::size_t>(i)]->sprite = NewBingoBall::SelectBallSprite(
            NewBingoUserData::kNumbersOfColumn * (i % NewBingoUserData::kColumns) + 1);
        // The root spreads the balls evenly over the area: with 4 balls and a radius of 100, the
        // first lies 35 from the middle and the last 70.
        const float angle = kTurn * static_cast<float>(i);
        const float distance =
            0.7f * _radius * std::sqrt(static_cast<float>(i + 1) / static_cast<float>(_count));
        _balls.push_back({.place = {distance * std::cos(angle), distance * std::sin(angle)}});
    }
}

void NewBingoGlobe::OnFrame() {
    // A long frame is cut off, so the balls slow down rather than leap through each other. A frame
    // of 0.02 s makes 3 steps; one of 0 s makes none, and nothing is divided.
    const float frame = std::min(static_cast<float>(World::Current().clock.Delta()), kLongestFrame);
    const int steps = static_cast<int>(std::ceil(frame / kStep));
    for (int i = 0; i < steps; ++i)
        Move(frame / static_cast<float>(steps));
    for (std::size_t i = 0; i < _balls.size(); ++i) {
        Node& node = _ballImages[i]->GetNode();
        node.SetPosition({_balls[i].place.x, _balls[i].place.y, 0});
        node.SetRotation({0, 0, _balls[i].turn});
    }
}

void NewBingoGlobe::Move(float seconds) {
    _time += seconds;
    // Half a ball's width, and how far its centre may be from the middle of the globe.
    const float size = _ballImages.front()->GetNode().Size().x / 2, room = _radius - size;
    for (std::size_t i = 0; i < _balls.size(); ++i) {
        Ball& ball = _balls[i];
        // A stream of air in the middle, which swirls.
        const float jet = std::exp(-ball.place.x * ball.place.x / (kJet * kJet));
        const float swirl = std::sin(9 * _time + kTurn * static_cast<float>(i));
        // The lift weakens with height. At full wind in mid-stream it beats gravity by 8850 at the
        // bottom (1.25 × 9000 - 2400) but falls 150 short at the top, so balls sink again.
        const Vec2 push{
            _wind * kSwirl * swirl, _wind * kLift * jet * (0.75f - ball.place.y / _radius / 2) - kGravity};
        ball.speed = (ball.speed + push * seconds) * (1 - kDrag * seconds);
        ball.place = ball.place + ball.speed * seconds;

        // Looks at earlier balls alone, so a pair is handled once a step.
        for (std::size_t j = 0; j < i; ++j) {
            Ball& other = _balls[j];
            const Vec2 way = ball.place - other.place;
            const float distance = std::sqrt(Dot(way, way));
            // Two balls in the same place have no direction to part in, and dividing by 0 would
            // spoil their places for good.
            if (distance >= 2 * size || distance == 0)
                continue;
            // Both give way by half the overlap: with a size of 20 and a distance of 30, by 5.
            const Vec2 normal = way * (1 / distance), apart = normal * (size - distance / 2);
            ball.place = ball.place + apart;
            other.place = other.place - apart;
            const float impact = Dot(ball.speed - other.speed, normal);
            if (impact < 0) {
                // Balls that meet at 100 part at 60: the impact of -100 changes the speed of both
                // by 80, in opposite directions.
                const Vec2 change = normal * (impact * (1 + kBounce) / 2);
                ball.speed = ball.speed - change;
                other.speed = other.speed + change;
            }
        }

        // Comes after the pairs, since they may have pushed this ball through the wall.
        const float distance = std::sqrt(Dot(ball.place, ball.place));
        if (distance > room) {
            const Vec2 normal = ball.place * (1 / distance);
            ball.place = normal * room;
            const float impact = Dot(ball.speed, normal);
            if (impact > 0)
                ball.speed = ball.speed - normal * (impact * (1 + kBounce));
        }
        // Rolls without slipping: way divided by radius is the angle in radians, here turned into
        // degrees.
        ball.turn -= ball.speed.x * seconds / size * 180 / std::numbers::pi_v<float>;
    }
}

void NewBingoBallMachine::UpdateView(const NewBingoUserData& data) {
    const bool isSuper = data.PropBValue > 0;
    const bool isDouble = TimeUtility::CountdownOfDateFromNowOn(data.PropCValue) > 0;
    // Gives the index of the enum: 1 for super balls, 2 for double balls, 3 for both.
    const std::size_t state = (isSuper ? 1 : 0) + (isDouble ? 2 : 0);
    for (std::size_t i = 0; i < _stateGobs.size(); ++i)
        _stateGobs[i]->SetActive(i == state);
    _superBallsText->text = std::to_string(data.PropBValue);
    _ballsText->text = std::to_string(data.DiceNum);
    _boardAnimator->SetBool("isShown", isSuper);
    _doubleBallCountDownGob->SetActive(isDouble);
    _doubleBallCountDown->Init(data.PropCValue);
}

// Needs at least one ball. With a single one, front and back are the same, and the second image is
// switched off.
Step NewBingoBallMachine::PlayAnimation(std::vector<int> bingoes) {
    SetButtonState(false);
    _arrowGob->SetActive(false);
    _ballImage->sprite = NewBingoBall::SelectBallSprite(bingoes.front());
    _ballImage2->sprite = NewBingoBall::SelectBallSprite(bingoes.back());
    _ballImage2->SetEnabled(bingoes.size() > 1);
    // Set before the trigger, so that the clip's end can't be overwritten, which would leave the
    // wait below hanging.
    _isRolling = true;
    _animator->SetTrigger("roll1");
    AudioManager::PlaySound(AudioType::RollBingoes, /*loop=*/false, 1);
    co_await Until([this] { return !_isRolling; });
}

void NewBingoBallMachine::SetButtonState(bool interactable) {
    _rollButton->interactable = interactable;
}
