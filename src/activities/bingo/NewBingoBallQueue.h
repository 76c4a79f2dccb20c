#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <cstdint>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class NewBingoCollectedBall : public engine::Component {
    COMPONENT(NewBingoCollectedBall, engine::Component)
public:
    void SetBall(int number);
    void FadeAway(); // and be gone

private:
    void FadeAwayAnimationEnd();

    engine::Ref<engine::Text> _number;
    engine::Ref<engine::Image> _ballImage;
    engine::Ref<engine::Animator> _animator;
};

// The last balls, the newest first. A new one pushes the others on.
class NewBingoBallQueue : public engine::Component {
    COMPONENT(NewBingoBallQueue, engine::Component)
public:
    void InitBallQueue(const std::vector<std::uint8_t>& collectedBingoes);
    engine::Step PushBall(int number); // until it lies in its place

private:
    NewBingoCollectedBall* CreateBall(int number);
    engine::Vec3 GetBallPosition(std::size_t index) const;

    engine::Ref<NewBingoCollectedBall> _ballTemplate; // hidden
    int _maxCount = 5;
    float _moveDuration = 0.5f; // seconds
    float _spacing = 0;         // from one ball to the next
    engine::Vec2 _startPos;     // of the newest one
    engine::Vec2 _createPos;    // where balls come in

    std::vector<engine::Ref<NewBingoCollectedBall>> _balls;
};
