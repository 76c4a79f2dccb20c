#pragma once
#include "engine/view/Graphic.h"

// Keeps touches from what lies below, and is not to be seen.
class BlockInput : public engine::Graphic {
    COMPONENT(BlockInput, engine::Graphic)
public:
    void Draw(engine::Painter& /*painter*/) override {}
};
