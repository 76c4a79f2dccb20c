#pragma once
#include "framework/BTimer.h"
#include "framework/SimpleSingleton.h"

#include <chrono>
#include <queue>
#include <thread>

// Tasks that a thread of their own finds due, however long the frames are.
class ServerTimerSystem : public SimpleSingleton<ServerTimerSystem>, public BTimer {
public:
    // With dealInMain the owner starts the thread and calls DealTask on the main thread, which calls what is
    // due. Otherwise there is no thread, and the owner calls Tick.
    void Init(int interval, bool dealInMain); // milliseconds
    void StartTimer();
    void DealTask();
    void ResetTimer(); // ends the thread too

private:
    struct TaskPack {
        int id;
        Callback<int> callBack;
    };

    std::mutex _queueMutex;
    std::queue<TaskPack> _tpQue;
    std::chrono::milliseconds _interval{};
    bool _dealInMain = false;
    std::jthread _serTime; // last: it ends before what it uses
};
