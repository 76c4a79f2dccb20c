#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Shows one cell of a sheet of pictures on the mesh of its node. Clips animate the cell; between whole
// numbers the last one stays.
class ShaderOffsetSet : public engine::Component {
    COMPONENT(ShaderOffsetSet, engine::Component)
public:
    void OnEnable() override { OnLateFrame(); }
    void OnLateFrame() override;
    void Check(std::vector<std::string>& problems) override;

private:
    float offset_X = 0, offset_Y = 0; // column and row, from the upper left
    int Width = 1, Height = 1;        // columns and rows of the sheet
    engine::Vec2 _last{-1, -1};
};
