/*
 * Passes due tasks from a timer thread to whoever calls DealTask, through a queue under a mutex.
 * Init must come before StartTimer, which does nothing without an interval.
 */
#include "framework/ServerTimerSystem.h"

#include <condition_variable>

void ServerTimerSystem::Init(int interval, bool dealInMain) {
    _interval = std::chrono::milliseconds(interval);
    _dealInMain = dealInMain;
    if (!dealInMain)
        return;
    SetHandle([this](const Callback<int>& callback, int id) {
        const std::lock_guard lock(_queueMutex);
        _tpQue.push({id, callback});
    });
}

void ServerTimerSystem::StartTimer() {
    if (!_dealInMain || _interval.count() == 0)
        return;
    _serTime = std::jthread([this](const std::stop_token& stop) {
        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any stopped;
        // A timeout gives false and leads to a Tick; a stop request ends the wait early.
        while (!stopped.wait_for(lock, stop, _interval, [&] { return stop.stop_requested(); }))
            Tick();
    });
}

void ServerTimerSystem::DealTask() {
    for (;;) {
        std::unique_lock lock(_queueMutex);
        if (_tpQue.empty())
            return;
        const TaskPack pack = std::move(_tpQue.front());
        _tpQue.pop();
        // Unlocked before the call, so that the timer thread can queue more meanwhile.
        lock.unlock();
        pack.callBack(pack.id);
    }
}

void ServerTimerSystem::ResetTimer() {
    // Replacing the thread stops and joins it, so it no longer ticks during the base's reset.
    _serTime = {};
    BTimer::ResetTimer();
}
