#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"

namespace engine {
class Animator;
class Image;
class ParticleSystem;
class Text;
} // namespace engine

class PropsActivityController;
class SimpleCountDown;

ENUM(PropsProgressIconState, Disabled, Normal, Boost, DisabledButBoost)

// In machines: how far the bar is, dice or balls, and the Booster. It leads to the board.
class PropsProgressIcon : public engine::Component {
    COMPONENT(PropsProgressIcon, engine::Component)
public:
    void OnFrame() override { MoveBar(); }
    void OnDestroy() override;

    void UpdateView(PropsActivityController& controller);
    void Show(PropsProgressIconState state);
    void PlayCollectEffect();
    void OpenPrimaryView();

private:
    void MoveBar();
    engine::Step ShowBubble(); // says what the icon is for

    engine::Ref<engine::Image> _diceImg, _progressBarImg;
    engine::Ref<engine::Text> _progressBarText, _diceText;
    engine::Ref<SimpleCountDown> _boostCountDown;
    engine::Ref<engine::Node> _normalStateObj, _boostStateObj;
    engine::Ref<engine::Animator> _disableAnimator; // the padlock, with triggers "lock" and "unlock"
    engine::Ref<engine::Node> _box;
    engine::Ref<engine::ParticleSystem> _effect;

    PropsActivityController* _controller = nullptr; // there from the first view on
    bool _isLocked = false, _popedBox = false;
    float _bar = -1;   // as it is shown; below 0 before the first view
    float _barEnd = 0; // to which it moves
};
