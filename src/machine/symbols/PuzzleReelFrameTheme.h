#pragma once
#include "machine/symbols/PuzzleReelFrame.h"

// The frame of a themed machine, with a place above it for what a bonus game adds: a reel, or its counter.
class PuzzleReelFrameTheme : public PuzzleReelFrame {
    COMPONENT(PuzzleReelFrameTheme, PuzzleReelFrame)
public:
    engine::Ref<engine::Node> ExtraPosition;
};
