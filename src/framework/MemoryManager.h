#pragma once
#include "framework/LogUtility.h"

namespace MemoryManager {

inline void MemoryWarning() {
    LogUtility::Log("MemoryWarning called");
}

} // namespace MemoryManager
