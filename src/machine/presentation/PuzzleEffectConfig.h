#pragma once
#include <string>

namespace engine {
class Node;
} // namespace engine

// Effects that machines bring along, by fixed names: FX_M1_Idle_ReelLight in Effect/Prefab/M1. Those without
// share FX_Idle_ReelLight in Effect/Prefab, if it exists.
namespace PuzzleEffectConfig {

// As of "Idle_ReelLight", for the machine that is open. Only a machine's own effects have variants.
std::string GetPath(const std::string& effect, const std::string& variant = "");

// Hidden, in the middle of its parent. Null if there is no such template.
engine::Node* Create(engine::Node* parent, const std::string& path);

} // namespace PuzzleEffectConfig
