#include "framework/FrameTimer.h"

using namespace engine;

COMPONENT_TYPE(FrameTimer)

namespace {

Step CallAfterSeconds(double seconds, Callback<> action) {
    co_await Seconds(seconds);
    action();
}

Step CallAfterFrames(int n, Callback<> action) {
    for (int i = 0; i < n; ++i)
        co_await NextFrame();
    action();
}

} // namespace

StepHandle FrameTimer::Start(Component& owner, double seconds, Callback<> action) {
    return owner.Start(CallAfterSeconds(seconds, std::move(action)));
}

void FrameTimer::WaitForFrame(Component& owner, Callback<> action) {
    owner.Start(CallAfterFrames(1, std::move(action)));
}

void FrameTimer::StartTimer(double seconds, Callback<> action) {
    Start(*this, seconds, std::move(action));
}

void FrameTimer::WaitForFrame(Callback<> action) {
    WaitForFrame(*this, std::move(action));
}

int FrameTimer::StartTimerInPID(double seconds, Callback<> action) {
    return StartInPID(CallAfterSeconds(seconds, std::move(action)));
}

int FrameTimer::WaitForFrameInPID(int n, Callback<> action) {
    return StartInPID(CallAfterFrames(n, std::move(action)));
}

int FrameTimer::StartInPID(Step wait) {
    auto slot = std::ranges::find_if(_slots, [](const auto& entry) { return entry.second.IsIdle(); });
    if (slot == _slots.end())
        slot = _slots.try_emplace(_slots.empty() ? 1 : _slots.rbegin()->first + 1).first;
    const int pid = slot->first; // the action may clear the slots
    slot->second.Start(std::move(wait));
    return pid;
}

void FrameTimer::Stop(int pid) {
    if (const auto slot = _slots.find(pid); slot != _slots.end())
        slot->second.StopAll();
}

void FrameTimer::StopALL() {
    StopSteps();
    for (auto& [pid, steps] : _slots)
        steps.StopAll();
}

void FrameTimer::Clear() {
    std::erase_if(_slots, [](const auto& entry) { return entry.second.IsIdle(); });
}

void FrameTimer::ClearALL() {
    _slots.clear();
}
