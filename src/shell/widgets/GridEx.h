#pragma once
#include "engine/core/Component.h"

// Makes the node of a grid as wide as its cells need if the grid's rows are fixed, or as high if its columns
// are. There is always room for one cell.
class GridEx : public engine::Component {
    COMPONENT(GridEx, engine::Component)
public:
    bool AutoSize = true;
    int mLogicChildCount = 0; // only so many children count, from the first; 0 is all

    void OnLateFrame() override;
};
