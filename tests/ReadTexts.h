#pragma once
#include "engine/core/Node.h"
#include "engine/view/Text.h"

// What players can read on a node, each text with a | behind it.
inline std::string ReadTexts(const engine::Node& node) {
    std::string all;
    if (!node.IsActive())
        return all;
    if (const engine::Text* text = node.Get<engine::Text>())
        all = text->text + "|";
    for (const engine::Node* child : node.Children())
        all += ReadTexts(*child);
    return all;
}
