#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <memory>
#include <vector>

// Names one timer of the time service.
enum class TimerHandle : std::int64_t { None };

// Calls back after a delay, at an interval or in each frame; in milliseconds of the game, or of real time,
// which also passes while the player is away. Whoever falls behind is called once a frame until he has caught
// up.
class TimeService : public SimpleSingleton<TimeService> {
public:
    ~TimeService() override { _update.Stop(); }
    void Init(); // after that of RoutineUtil; timers may be started before

    // Fires repeatCount times; below 0 means for ever, 0 starts nothing. The first time comes after delayMS,
    // or after one interval if that is below 0.
    TimerHandle StartTimer(
        std::int64_t intervalMS,
        int repeatCount,
        Callback<> callback,
        bool useRealTime = false,
        std::int64_t delayMS = -1);
    TimerHandle StartFrameTimer(int repeatCount, Callback<> callback, bool useRealTime = false);
    TimerHandle StartEndlessFrameTimer(Callback<> callback, bool useRealTime = false);
    TimerHandle Delay(double second, Callback<> callback, bool useRealTime = false);

    // Clears the handle if its timer was still running. Timers that are due in the same frame are called all
    // the same, so what a callback uses must be held by Ref.
    void StopTimer(TimerHandle& handle);

private:
    struct TimerData {
        TimerHandle handle;
        std::int64_t interval, targetTime; // milliseconds
        int repeatCount;                   // that are left; below 0 for ever
        bool useRealTime;
        Callback<> func;
    };
    engine::Step Update();
    void CallDue();

    std::map<TimerHandle, std::shared_ptr<TimerData>> _timereDict;
    std::vector<std::shared_ptr<TimerData>> _triggerList; // due in this frame; kept for its memory
    std::int64_t _lastHandle = 0;
    engine::StepHandle _update;
};
