#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

#include <string>

namespace engine {
class Node;
}

enum class PressKind { Tap, Drag };

struct PressSpot {
    engine::Ref<engine::Node> node;
    engine::Vec2 place; // on the node, in its own units
};

// Where a finger reaches a node, which a script names by its name or by a path that may leave parents out:
// "Close", "Bonus/Close", "Buy[2]" for the second of several. Throws std::runtime_error with the reason if
// there is no such node, or a player could not press it either.
PressSpot FindPressSpot(const std::string& name, PressKind kind);
