#pragma once
#include "framework/LogUtility.h"

// Faults that the log always tells, and notes like those of LogUtility.
namespace GameDebug {

using LogUtility::Log;

template <class... Parts>
void LogWarning(const Parts&... parts) {
    if (LogUtility::isOn)
        engine::LogWarning(parts...);
}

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
