#pragma once
#include "engine/core/Enum.h"

ENUM(MultiRowArrangeType, Type_Horizontal, Type_Vertical) // row by row, or column by column

// What a bonus game tells the reels and symbols that show one of its spins, beside the result.
class PuzzleSpinResultBase {
public:
    virtual ~PuzzleSpinResultBase() = default;
    // In which order suspense moves from reel to reel.
    virtual MultiRowArrangeType GetMultiRowArrangeType() const {
        return MultiRowArrangeType::Type_Horizontal;
    }
};
