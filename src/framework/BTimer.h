#pragma once
#include "framework/Callback.h"
#include "utility/DateTime.h"

#include <mutex>
#include <string>
#include <vector>

enum class TimeUnit { // in milliseconds
    Millisecound = 1,
    Secound = 1000,
    Minute = 60'000,
    Hour = 3'600'000,
    Day = 86'400'000
};

// Numbered tasks. Tick calls those whose delay has passed: as often as their count says, one delay apart, or
// for ever if it is 0. One that has fallen behind is called once a tick until it has caught up. Delays go on
// while the player is away.
//
// A tick calls time tasks before frame tasks; one that another of its kind adds waits for the next tick. One
// that is deleted goes at the end of the next tick and may be called once more until then, so what a callback
// uses must be held by Ref.
//
// Tasks may be added, replaced and deleted from any thread.
class BTimer {
public:
    // These return the id of the task, from 1 upwards; the callback is given it too.
    int AddTimerTask(Callback<int> callback, double delay, int count, TimeUnit unit = TimeUnit::Secound);
    int AddFrameTask(Callback<int> callback, int delay, int count); // a delay of 0 is called in every tick

    // The task begins anew with these values, even if it was deleted since the last tick. False if there is
    // none.
    bool ReplaceTimeTask(
        int id, Callback<int> callback, double delay, int count, TimeUnit unit = TimeUnit::Secound);
    bool ReplaceFrameTask(int id, Callback<int> callback, int delay, int count);

    void DeleteTimeTask(int id);
    void DeleteFrameTask(int id) { DeleteTimeTask(id); }
    bool CheckTaskInUse(int id) const;

    void Tick();
    void ResetTimer(); // forgets all tasks and gives ids from 1 again

    // Takes the tasks that are due, in place of their being called. For before the first tick.
    using TaskHandle = std::function<void(const Callback<int>& callback, int id)>;
    void SetHandle(TaskHandle handle) { _taskHandle = std::move(handle); }

    // The device's clock.
    double GetMillisecondsTime() const; // since 1970, UTC
    DateTime GetLocalDateTime() const;
    int GetYear() const;
    int GetMonth() const;
    int GetDay() const;
    int GetWeek() const;                 // day of the week; 0 is Sunday
    std::string GetLocalTimeStr() const; // "08:05:00"

private:
    enum class TaskType { TimeTask, FrameTask };
    struct Task {
        int id;
        TaskType type;
        double delay, due; // milliseconds of real time, or ticks
        Callback<int> callBack;
        int count;             // calls that are left; 0 for ever
        bool hasEnded = false; // goes at the end of the tick
    };

    int Add(TaskType type, Callback<int> callback, double delay, int count);
    bool Replace(int id, TaskType type, Callback<int> callback, double delay, int count);
    double Now(TaskType type) const;
    Task* Find(int id);
    void CallDue(TaskType type);
    void Call(const Callback<int>& callback, int id) const;

    // Guards what follows it. It is free while callbacks are called or destroyed: those may use the timer.
    mutable std::mutex _mutex;
    std::vector<Task> _tasks; // in the order in which they were added
    int _id = 0;              // the last one given
    int _sinceframeCount = 0; // ticks

    TaskHandle _taskHandle;
};
