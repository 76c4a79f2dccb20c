#pragma once
#include "framework/Callback.h"

#include <utility>

// Calls back once, when all that has begun has ended.
class CallbackCount {
public:
    explicit CallbackCount(Callback<> callback) : _callback(std::move(callback)) {}
    void IncreaseCount() { ++_count; }
    void DecreaseCount() {
        if (--_count == 0 && _callback)
            std::exchange(_callback, nullptr)();
    }

private:
    Callback<> _callback; // empty once it was called
    int _count = 0;
};
