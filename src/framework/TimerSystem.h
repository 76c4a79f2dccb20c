#pragma once
#include "framework/BTimer.h"
#include "framework/Singleton.h"

// The tasks of the game, called in each frame.
//
//   _task = TimerSystem::Instance().AddTimerTask([view = Ref(this)](int) {
//       if (view) view->ShowTimeLeft();
//   }, 1, 0);                                                    // every second
//   TimerSystem::Instance().DeleteTimeTask(_task);
class TimerSystem : public Singleton<TimerSystem>, public BTimer {
    COMPONENT(TimerSystem, Singleton<TimerSystem>)
public:
    void OnFrame() override { Tick(); }
    bool TimeTaskInUse(int id) const { return CheckTaskInUse(id); }
};
