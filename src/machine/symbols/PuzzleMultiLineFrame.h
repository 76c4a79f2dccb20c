#pragma once
#include "engine/core/Component.h"

// What stays around the reels of a machine with several lines: a pale pointer at each row where one begins,
// and their numbers. Machines name its template in MultiFrameAsset. A line may lack either.
class PuzzleMultiLineFrame : public engine::Component {
    COMPONENT(PuzzleMultiLineFrame, engine::Component)
public:
    void Init();
};
