#pragma once
#include "activities/bingo/rules/NewBingoUserData.h"
#include "engine/core/Node.h"

#include <algorithm>
#include <string>
#include <vector>

// What card, board and machine have in common.
namespace NewBingoBall {

// Of the card, from 0 on. The free cell counts as one of the first.
inline int ColumnOf(int number) {
    return std::max(number - 1, 0) / NewBingoUserData::kNumbersOfColumn;
}

// Each column has a colour of its own.
inline std::string SelectBallSprite(int number) {
    return "Images/Props/ball_" + std::to_string(ColumnOf(number) + 1);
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
