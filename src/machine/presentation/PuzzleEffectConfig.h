#pragma once
#include <string>

namespace engine {
class Node;
} // namespace engine

// Effects that machines bring along, by fixed names: FX_M1_Idle_ReelLight in Effect/Prefab/M1. A machine may
// lack any of them.
namespace PuzzleEffectConfig {

std::string GetPath(const std::string& effect); // of the machine that is open, as of "Idle_ReelLight"

// Hidden, in the middle of its parent. Null if there is no such template.
engine::Node* Create(engine::Node* parent, const std::string& path);

} // namespace PuzzleEffectConfig
