#pragma once
#include "engine/core/Log.h"

// Faults that the log always tells.
namespace GameDebug {

void LogStackTrace();

template <class... Parts>
void LogError(const Parts&... parts) {
    engine::LogError(parts...);
}

template <class... Parts>
void Assert(bool condition, const Parts&... parts) {
    if (condition)
        return;
    if constexpr (sizeof...(parts) > 0)
        engine::LogError(parts...);
    LogStackTrace();
}

template <class... Parts>
void Warning(bool condition, const Parts&... parts) {
    if (!condition)
        engine::LogWarning(parts...);
}

} // namespace GameDebug
