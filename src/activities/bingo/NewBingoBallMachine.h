#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"

namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

class SimpleCountDown;
struct NewBingoUserData;

ENUM(NewBingoBallMachineStateType, Normal, SuperBall, DoubleBalls, DoubleSuperBalls)

// The balls in the machine's globe. They lie at its bottom, and fly about as hard as its clips blow.
class NewBingoGlobe : public engine::Component {
    COMPONENT(NewBingoGlobe, engine::Component)
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Ball {
        engine::Vec2 place{}, speed{};
        float turn = 0; // degrees
    };
    void Move(float seconds);

    std::vector<engine::Ref<engine::Image>> _ballImages; // the first one, which the others are copies of
    int _count = 1;
    float _radius = 100;
    float _wind = 0; // from 0 to 1

    std::vector<Ball> _balls;
    float _time = 0;
};

// Rolls balls out of the globe.
class NewBingoBallMachine : public engine::Component {
    COMPONENT(NewBingoBallMachine, engine::Component)
public:
    void UpdateView(const NewBingoUserData& data);
    engine::Step PlayAnimation(std::vector<int> bingoes); // until they have left the machine
    void SetButtonState(bool interactable);

private:
    void OnAnimationEnd() { _isRolling = false; }

    std::vector<engine::Ref<engine::Node>> _stateGobs; // by NewBingoBallMachineStateType
    engine::Ref<engine::Text> _superBallsText, _ballsText;
    engine::Ref<engine::Animator> _boardAnimator; // of the board for super balls
    engine::Ref<SimpleCountDown> _doubleBallCountDown;
    engine::Ref<engine::Node> _doubleBallCountDownGob, _arrowGob;
    engine::Ref<engine::Image> _ballImage, _ballImage2;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Button> _rollButton;
    bool _isRolling = false;
};
