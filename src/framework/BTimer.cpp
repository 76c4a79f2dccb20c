/*
 * Keeps time tasks and frame tasks in one list, each with the moment at which it is next due. Tick
 * goes through the list once for each kind, then counts the tick and removes the tasks that have
 * ended. Deleting a task and starting its last call only mark it, so outside ResetTimer the list
 * shrinks at the end of Tick alone. The mutex is released around each callback, which may
 * therefore add, replace or delete tasks itself.
 */
#include "framework/BTimer.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "utility/TimeUtility.h"

#include <exception>
#include <iterator>
#include <limits>

using namespace engine;

namespace {

std::chrono::year_month_day Today(const BTimer& timer) {
    return std::chrono::year_month_day(DayOf(timer.GetLocalDateTime()));
}

} // namespace

int BTimer::AddTimerTask(Callback<int> callback, double delay, int count, TimeUnit unit) {
    // The unit's value is its length in milliseconds: a delay of 1.5 with Secound becomes 1500.
    return Add(TaskType::TimeTask, std::move(callback), delay * static_cast<int>(unit), count);
}

int BTimer::AddFrameTask(Callback<int> callback, int delay, int count) {
    return Add(TaskType::FrameTask, std::move(callback), delay, count);
}

bool BTimer::ReplaceTimeTask(int id, Callback<int> callback, double delay, int count, TimeUnit unit) {
    return Replace(id, TaskType::TimeTask, std::move(callback), delay * static_cast<int>(unit), count);
}

bool BTimer::ReplaceFrameTask(int id, Callback<int> callback, int delay, int count) {
    return Replace(id, TaskType::FrameTask, std::move(callback), delay, count);
}

void BTimer::DeleteTimeTask(int id) {
    const std::lock_guard lock(_mutex);
    if (Task* task = Find(id))
        task->hasEnded = true;
}

bool BTimer::CheckTaskInUse(int id) const {
    const std::lock_guard lock(_mutex);
    // A task marked as ended still counts as in use until Tick removes it.
    return std::ranges::find(_tasks, id, &Task::id) != _tasks.end();
}

void BTimer::Tick() {
    CallDue(TaskType::TimeTask);
    CallDue(TaskType::FrameTask);

    // Must stay declared above the lock, since locals are destroyed in reverse order. A destructor
    // of something captured that used the timer would otherwise lock the mutex twice.
    std::vector<Task> ended; // destroyed after the lock
    const std::lock_guard lock(_mutex);
    // Counted after the calls: at a count of 5, a new frame task with delay 0 is due at 5 and
    // called in the next tick, one with delay 2 in the third.
    ++_sinceframeCount;
    // Stable, so that the remaining tasks keep the order in which they were added.
    const auto rest = std::ranges::stable_partition(_tasks, std::logical_not(), &Task::hasEnded);
    ended.assign(std::move_iterator(rest.begin()), std::move_iterator(rest.end()));
    _tasks.erase(rest.begin(), rest.end());
}

void BTimer::ResetTimer() {
    std::vector<Task> ended; // destroyed after the lock
    const std::lock_guard lock(_mutex);
    ended.swap(_tasks);
    _id = 0;
}

double BTimer::GetMillisecondsTime() const {
    return World::Current().clock.Utc();
}

DateTime BTimer::GetLocalDateTime() const {
    const std::int64_t utc = World::Current().clock.Utc();
    return DateTime(std::chrono::milliseconds(utc + Clock::ZoneOffset(utc)));
}

int BTimer::GetYear() const {
    return static_cast<int>(Today(*this).year());
}

int BTimer::GetMonth() const {
    return static_cast<unsigned>(Today(*this).month());
}

int BTimer::GetDay() const {
    return static_cast<unsigned>(Today(*this).day());
}

int BTimer::GetWeek() const {
    return std::chrono::weekday(DayOf(GetLocalDateTime())).c_encoding();
}

std::string BTimer::GetLocalTimeStr() const {
    // The size of the literal includes its closing zero, so it is 11: ten characters of date and
    // the one before the time.
    return TimeUtility::ConvertDateTime2String(GetLocalDateTime()).substr(std::size("2027-01-15"));
}

int BTimer::Add(TaskType type, Callback<int> callback, double delay, int count) {
    const std::lock_guard lock(_mutex);
    do {
        // After the largest int the remainder is 0 and the ids begin again at 1, without overflow;
        // ids still in the list are passed over.
        _id = _id % std::numeric_limits<int>::max() + 1;
    } while (Find(_id));
    _tasks.push_back({_id, type, delay, Now(type) + delay, std::move(callback), count});
    return _id;
}

bool BTimer::Replace(int id, TaskType type, Callback<int> callback, double delay, int count) {
    const std::lock_guard lock(_mutex);
    Task* task = Find(id);
    // The kind must match, because delays of the two kinds are measured in different units.
    if (!task || task->type != type)
        return false;
    callback.swap(task->callBack); // the old one is destroyed after the lock
    task->delay = delay;
    task->due = Now(type) + delay;
    task->count = count;
    task->hasEnded = false;
    return true;
}

double BTimer::Now(TaskType type) const {
    return type == TaskType::TimeTask ? World::Current().clock.RealTime() * 1000 : _sinceframeCount;
}

BTimer::Task* BTimer::Find(int id) {
    const auto found = std::ranges::find(_tasks, id, &Task::id);
    return found == _tasks.end() ? nullptr : &*found;
}

void BTimer::CallDue(TaskType type) {
    std::unique_lock lock(_mutex);
    const double now = Now(type);
    // Tasks added by callbacks go behind this count and so wait for a later tick.
    const std::size_t count = _tasks.size();
    for (std::size_t i = 0; i < std::min(count, _tasks.size()); ++i) { // a callback may reset the timer
        Task& task = _tasks[i];
        if (task.type != type || task.due > now)
            continue;
        // Before the call, which may replace the task.
        if (task.count == 1)
            task.hasEnded = true;
        else if (task.count > 1)
            --task.count;
        // Reckoned from the last due time, not from now, so that late ticks cause no drift: due at
        // 5000 with a delay of 1000, a call at 5300 is followed by one at 6000.
        task.due += task.delay;
        // Callback and id are copied while the lock is held. Once it is released, the list may be
        // reallocated and the reference to the task may dangle.
        const Callback<int> callback = task.callBack;
        const int id = task.id;
        lock.unlock();
        if (callback)
            Call(callback, id);
        lock.lock();
    }
}

void BTimer::Call(const Callback<int>& callback, int id) const {
    try {
        if (_taskHandle)
            _taskHandle(callback, id);
        else
            callback(id);
    } catch (const std::exception& error) { // the other tasks go on
        LogError("timer task ", id, " has failed: ", error.what());
    }
}
