#pragma once
#include "engine/core/World.h"

// What all requests to the game server have in common.
namespace NetWorkHelper {

inline bool NetworkCanReach() {
    return engine::World::Current().application.isOnline;
}

} // namespace NetWorkHelper
