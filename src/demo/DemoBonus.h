#pragma once
#include "engine/core/Component.h"

class DemoAmount;

namespace engine {
class Animator;
class AudioSource;
class Image;
class Text;
} // namespace engine

// The window that hands over a prize. It closes when the player takes it, or when its time is up.
class DemoBonus : public engine::Component {
    COMPONENT(DemoBonus, engine::Component)
public:
    engine::Step Show(int prize); // ends when the window has closed

private:
    void OnOpened();
    void OnClose();
    void OnClosed();
    engine::Step CountDown();

    int _seconds = 10;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<DemoAmount> _prize;
    engine::Ref<engine::Image> _clock; // becomes emptier
    engine::Ref<engine::Text> _secondsLeft;
    engine::Ref<engine::AudioSource> _tick;
};
