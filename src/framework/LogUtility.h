#pragma once
#include "engine/core/Log.h"

// Notes on the way that only developers read. They are on in tests; off, not even their text is put together.
namespace LogUtility {

inline bool isOn = false;

template <class... Parts>
void Log(const Parts&... parts) {
    if (isOn)
        engine::LogInfo(parts...);
}
template <class... Parts>
void LogError(const Parts&... parts) {
    if (isOn)
        engine::LogError(parts...);
}

} // namespace LogUtility

// The same for the spin engine.
namespace CoreDebugUtility {

using LogUtility::Log;
using LogUtility::LogError;

template <class... Parts>
void Assert(bool condition, const Parts&... parts) {
    if (!condition)
        LogUtility::LogError("assertion failed: ", parts...);
}

} // namespace CoreDebugUtility
