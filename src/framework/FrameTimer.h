#pragma once
#include "framework/Callback.h"
#include "framework/Singleton.h"

#include <map>

// Calls back after some seconds or frames of the game; at the soonest in the next frame.
//
//   FrameTimer::Start(*this, 0.5, [this] { Close(); });              // not if this is hidden or gone by then
//   FrameTimer::Instance().StartTimer(3, [view = Ref(this)] {        // whatever happens meanwhile
//       if (view) view->Close();
//   });
class FrameTimer : public Singleton<FrameTimer> {
    COMPONENT(FrameTimer, Singleton<FrameTimer>)
public:
    static engine::StepHandle Start(engine::Component& owner, double seconds, Callback<> action);
    static void WaitForFrame(engine::Component& owner, Callback<> action);
    void StartTimer(double seconds, Callback<> action);
    void WaitForFrame(Callback<> action);

    // These return an id from 1 upwards to stop the wait by. It names the wait only until the action has
    // returned; then another wait may get it. With no frames to wait for the action is called at once.
    int StartTimerInPID(double seconds, Callback<> action);
    int WaitForFrameInPID(int n, Callback<> action);
    void Stop(int pid);

    void StopALL();
    void Clear(); // forgets ids that are not in use
    void ClearALL();

private:
    int StartInPID(engine::Step wait);

    std::map<int, engine::StepHost> _slots; // by id
};
