#pragma once
#include "engine/core/Geometry.h"

#include <string>

enum class PressKind { Tap, Drag };

// Where a finger reaches a node, which a script names by its name or by a path that may leave parents out:
// "Close", "Bonus/Close", "Buy[2]" for the second of several. Throws std::runtime_error with the reason if
// there is no such node, or a player could not press it either.
engine::Vec2 FindPressSpot(const std::string& name, PressKind kind);
