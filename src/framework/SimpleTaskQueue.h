#pragma once
#include "engine/core/Log.h"

#include <exception>
#include <functional>
#include <memory>
#include <queue>
#include <utility>

// Tasks that run one at a time, one in each Update. A task answers whether it is done; until then it is tried
// again and the others wait. With removeAlways each has a single try.
class SimpleTaskQueue {
public:
    using Task = std::function<bool()>;

    explicit SimpleTaskQueue(bool removeAlways) : _removeAlways(removeAlways) {}

    void AddTask(Task task) { _taskQueue.push(std::make_shared<Task>(std::move(task))); }
    void Clear() { _taskQueue = {}; }

    void Update() {
        if (!_taskQueue.empty() && (RunNextTask() || _removeAlways))
            PopTask();
    }

    bool RunNextTask() { // a task that throws isn't done
        if (_taskQueue.empty() || !*_taskQueue.front())
            return false;
        try {
            const std::shared_ptr<Task> task = _taskQueue.front(); // it may clear the queue
            return (*task)();
        } catch (const std::exception& error) {
            engine::LogError("a task failed: ", error.what());
            return false;
        }
    }

    void PopTask() {
        if (!_taskQueue.empty())
            _taskQueue.pop();
    }

private:
    std::queue<std::shared_ptr<Task>> _taskQueue;
    bool _removeAlways;
};
