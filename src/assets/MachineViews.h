#pragma once
#include <string>

namespace engine {
class Node;
}

namespace UIUtility {

// As CreateObj in framework/UIUtility.h, from a machine whose bundle may still have to be loaded.
engine::Node* CreateMachineAsset(
    const std::string& assetPath,
    const std::string& machine,
    engine::Node* parent = nullptr,
    bool resetPosition = false,
    bool resetRotation = false,
    bool resetScale = false);

} // namespace UIUtility
