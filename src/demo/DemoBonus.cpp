#include "demo/DemoBonus.h"

#include "demo/DemoAmount.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(
    DemoBonus,
    FIELD(_seconds),
    FIELD(_animator),
    FIELD(_prize),
    FIELD(_countLabel),
    CLIP_EVENT(OnOpened),
    OPERATION(OnClose),
    CLIP_EVENT(OnClosed))

Step DemoBonus::Show(int prize) {
    _countLabel->text = std::to_string(_seconds);
    GetNode().SetActive(true);
    _prize->CountTo(0, 0);
    _prize->CountTo(prize, 0.8f);
    co_await Until([this] { return !GetNode().IsActive(); });
}

void DemoBonus::OnOpened() {
    Start(CountDown());
}

Step DemoBonus::CountDown() {
    for (int left = _seconds; left > 0; --left) {
        _countLabel->text = std::to_string(left);
        co_await Seconds(1);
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
