#pragma once
#include "engine/core/Step.h"

#include <string>

// What steps and texts all over the game need again and again.
namespace CacheUtility {

inline const std::string EmptyString, NullString = "null";

inline engine::Wait EndOfFrameWait() {
    return engine::EndOfFrame();
}
inline engine::Wait WaitFor1Second() {
    return engine::Seconds(1);
}

} // namespace CacheUtility
