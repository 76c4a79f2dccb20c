#pragma once
#include "engine/core/Node.h"

#include <string>
#include <vector>

// What card, board and machine have in common.
namespace NewBingoBall {

// Each column of the card has a colour of its own.
inline std::string SelectBallSprite(int number) {
    return "Images/Props/ball_" + std::to_string(number > 0 ? (number - 1) / 15 + 1 : 1);
}

// Templates have the first of many equal parts; the others are copies of it.
template <class Part>
void CopyUpTo(std::size_t count, std::vector<engine::Ref<Part>>& parts) {
    while (parts.size() < count) {
        const engine::Node& first = parts.front()->GetNode();
        parts.push_back(first.Clone(first.Parent())->template Get<Part>());
    }
}

} // namespace NewBingoBall
