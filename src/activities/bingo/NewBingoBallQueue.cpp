/*
 * Keeps a short row of the latest balls, with the newest at index 0. InitBallQueue rebuilds the
 * row at once from the record, while PushBall slides a new ball in and the others one place on.
 * CreateBall clones the hidden template for both, and GetBallPosition turns an index into a place.
 */
#include "activities/bingo/NewBingoBallQueue.h"

#include "activities/bingo/NewBingoBall.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(
    NewBingoCollectedBall,
    FIELD(_number),
    FIELD(_ballImage),
    FIELD(_animator),
    CLIP_EVENT(FadeAwayAnimationEnd))
COMPONENT_TYPE(
    NewBingoBallQueue,
    FIELD(_ballTemplate),
    FIELD(_maxCount),
    FIELD(_moveDuration),
    FIELD(_spacing),
    FIELD(_startPos),
    FIELD(_createPos))

void NewBingoCollectedBall::SetBall(int number) {
    _number->text = std::to_string(number);
    _ballImage->sprite = NewBingoBall::SelectBallSprite(number);
}

void NewBingoCollectedBall::FadeAway() {
    _animator->SetTrigger("fade");
}

void NewBingoCollectedBall::FadeAwayAnimationEnd() {
    GetNode().Destroy();
}

void NewBingoBallQueue::InitBallQueue(const std::vector<std::uint8_t>& collectedBingoes) {
    for (NewBingoCollectedBall* ball : _balls)
        ball->GetNode().Destroy();
    _balls.clear();
    // The record has its newest ball last, so it is read from the end until the row is full.
    for (auto number = collectedBingoes.rbegin(); number != collectedBingoes.rend(); ++number) {
        if (*number == 0 || std::cmp_equal(_balls.size(), _maxCount)) // the free cell is the first one
            break;
        NewBingoCollectedBall* ball = CreateBall(*number);
        // The size before the push is the index that this ball is about to get.
        ball->GetNode().SetPosition(GetBallPosition(_balls.size()));
        _balls.push_back(ball);
    }
}

Step NewBingoBallQueue::PushBall(int number) {
    AudioManager::PlaySound(AudioType::PushBingo, /*loop=*/false, 1);
    _balls.insert(_balls.begin(), CreateBall(number));
    // With a maximum of 5, the sixth ball fades while it still slides to index 5. It leaves the
    // list after the loop has started that move, and its node destroys itself when the fade clip
    // ends.
    if (std::cmp_greater(_balls.size(), _maxCount))
        _balls.back()->FadeAway();
    // The newest ball is left out here; its own move, of equal length, is what the caller waits
    // for.
    for (std::size_t i = 1; i < _balls.size(); ++i)
        Start(MoveTo(&_balls[i]->GetNode(), GetBallPosition(i), _moveDuration));
    if (std::cmp_greater(_balls.size(), _maxCount))
        _balls.pop_back();
    co_await MoveTo(&_balls.front()->GetNode(), GetBallPosition(0), _moveDuration);
}

NewBingoCollectedBall* NewBingoBallQueue::CreateBall(int number) {
    Node* node = _ballTemplate->GetNode().Clone(&GetNode());
    node->SetPosition({_createPos.x, _createPos.y, 0});
    node->SetActive(true);
    auto* ball = node->Get<NewBingoCollectedBall>();
    ball->SetBall(number);
    return ball;
}

Vec3 NewBingoBallQueue::GetBallPosition(std::size_t index) const {
    return {_startPos.x + _spacing * static_cast<float>(index), _startPos.y, 0};
}
