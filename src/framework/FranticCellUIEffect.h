#pragma once
#include "engine/core/Component.h"

// Stays upright on the screen however its parents turn in the plane, as a cabin does on a big wheel.
class FranticCellUIEffect : public engine::Component {
    COMPONENT(FranticCellUIEffect, engine::Component)
public:
    void OnLateFrame() override; // when the parents have turned
};
