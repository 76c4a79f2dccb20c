#pragma once
#include "engine/core/World.h"

namespace GameTimer {

// Whole seconds of play since the game was started.
inline std::int64_t gameTimeSpan() {
    return static_cast<std::int64_t>(engine::World::Current().clock.Time());
}

} // namespace GameTimer
