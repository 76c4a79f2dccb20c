#include "demo/DemoBonus.h"

#include "demo/DemoAmount.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    DemoBonus,
    FIELD(_seconds),
    FIELD(_animator),
    FIELD(_prize),
    FIELD(_clock),
    FIELD(_secondsLeft),
    FIELD(_tick),
    CLIP_EVENT(OnOpened),
    OPERATION(OnClose),
    CLIP_EVENT(OnClosed))

namespace {

constexpr int kTicks = 5; // the last seconds can be heard

} // namespace

Step DemoBonus::Show(int prize) {
    _clock->fill = 1;
    _secondsLeft->text = std::to_string(_seconds);
    GetNode().SetActive(true);
    _prize->CountTo(0, 0);
    _prize->CountTo(prize, 0.8f);
    co_await Until([this] { return !GetNode().IsActive(); });
}

void DemoBonus::OnOpened() {
    Start(CountDown());
}

Step DemoBonus::CountDown() {
    int shown = _seconds;
    const Clock& clock = World::Current().clock;
    for (double left = _seconds; left > 0; left -= clock.Delta()) {
        _clock->fill = static_cast<float>(left) / static_cast<float>(_seconds);
        const int seconds = static_cast<int>(std::ceil(left));
        if (seconds != shown && seconds <= kTicks)
            _tick->Play();
        shown = seconds;
        _secondsLeft->text = std::to_string(seconds);
        co_await NextFrame();
    }
    OnClose();
}

void DemoBonus::OnClose() {
    StopSteps();
    _animator->SetTrigger("close");
}

void DemoBonus::OnClosed() {
    GetNode().SetActive(false);
}
