/*
 * Keeps timers in a map by handle and calls those that are due once a frame. Init starts Update,
 * which runs CallDue and waits for the next frame; the other ways to start a timer all go through
 * StartTimer. CallDue gathers the due timers before it calls any, so callbacks may start and stop
 * timers without disturbing the walk through the map.
 */
#include "framework/TimeService.h"

#include "engine/core/World.h"
#include "framework/RoutineUtil.h"

using namespace engine;

namespace {

std::int64_t Now(bool useRealTime) {
    const Clock& clock = World::Current().clock;
    return static_cast<std::int64_t>((useRealTime ? clock.RealTime() : clock.Time()) * 1000);
}

} // namespace

void TimeService::Init() {
    _update = RoutineUtil::StartRoutine(Update());
}

TimerHandle TimeService::StartTimer(
    std::int64_t intervalMS, int repeatCount, Callback<> callback, bool useRealTime, std::int64_t delayMS) {
    if (repeatCount == 0)
        return TimerHandle::None;
    const TimerHandle handle{++_lastHandle};
    // At 2000 with an interval of 500, a delay of -1 gives 2500 as the first target, and a delay
    // of 0 gives 2000.
    const std::int64_t target = Now(useRealTime) + (delayMS >= 0 ? delayMS : intervalMS);
    _timereDict[handle] = std::make_shared<TimerData>(
        TimerData{handle, intervalMS, target, repeatCount, useRealTime, std::move(callback)});
    return handle;
}

TimerHandle TimeService::StartFrameTimer(int repeatCount, Callback<> callback, bool useRealTime) {
    return StartTimer(0, repeatCount, std::move(callback), useRealTime);
}

TimerHandle TimeService::StartEndlessFrameTimer(Callback<> callback, bool useRealTime) {
    return StartTimer(0, -1, std::move(callback), useRealTime);
}

TimerHandle TimeService::Delay(double second, Callback<> callback, bool useRealTime) {
    return StartTimer(static_cast<std::int64_t>(second * 1000), 1, std::move(callback), useRealTime);
}

void TimeService::StopTimer(TimerHandle& handle) {
    if (_timereDict.erase(handle) > 0)
        handle = TimerHandle::None;
}

Step TimeService::Update() {
    for (;;) {
        CallDue();
        co_await NextFrame();
    }
}

void TimeService::CallDue() {
    // Cleared here and not after the calls, so finished timers and what their callbacks hold live
    // on until the next frame.
    _triggerList.clear();
    for (const auto& [handle, timer] : _timereDict) {
        if (Now(timer->useRealTime) >= timer->targetTime)
            _triggerList.push_back(timer);
    }
    // The latest first.
    std::ranges::stable_sort(
        _triggerList, std::greater(), [](const auto& timer) { return timer->targetTime; });
    for (const auto& timer : _triggerList) {
        // Erased before its last call, so a StopTimer from within that callback finds nothing and
        // leaves the handle as it is.
        if (timer->repeatCount > 0 && --timer->repeatCount == 0)
            _timereDict.erase(timer->handle);
        // Counted from the old target, so lateness does not add up: due at 1000 and called at
        // 1030, an interval of 100 leads to 1100. An interval of 0 keeps the timer due in each
        // frame.
        timer->targetTime += timer->interval;
        if (timer->func)
            timer->func();
    }
}
