#pragma once
#include "engine/core/Component.h"

// What stays around the reels of a machine with several lines: a pale pointer at each row where one begins,
// and their numbers. Machines name its template in MultiFrameAsset. A line may lack either, and the first has
// its pointer in the frame.
class PuzzleMultiLineFrame : public engine::Component {
    COMPONENT(PuzzleMultiLineFrame, engine::Component)
public:
    void Init(const engine::Node& payLine); // the frame's
};
