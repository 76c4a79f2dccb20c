#include "framework/RandomWaitTimePlay.h"

#include "engine/animation/Animator.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(RandomWaitTimePlay, FIELD(_RandomWaitSecond))

void RandomWaitTimePlay::OnStateEnter() {
    StopSteps();
    Start(Wait(_RandomWaitSecond * RandomUtility::UnseededFloat()));
}

void RandomWaitTimePlay::Resume() {
    StopSteps();
    if (_animator) // it may be destroyed first
        _animator->speed = 1;
}

Step RandomWaitTimePlay::Wait(float seconds) {
    _animator->speed = 0;
    co_await Seconds(seconds);
    Resume();
}
