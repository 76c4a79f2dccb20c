#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Makes the node of a grid as wide as its cells need if the grid's rows are fixed, or as high if its columns
// are. There is always room for one cell.
class GridEx : public engine::Component {
    COMPONENT(GridEx, engine::Component)
public:
    bool AutoSize = true;
    int mLogicChildCount = 0; // only so many children count, from the first; 0 is all

    void OnLateFrame() override;

protected:
    virtual void UpdateSizeDelta(engine::Vec2 size);
};

// For grids that grow away from their first cell: it only resizes, and the cells stay where they are until
// the layout itself finds something to move.
class GridExUpToDown : public GridEx {
    COMPONENT(GridExUpToDown, GridEx)
protected:
    void UpdateSizeDelta(engine::Vec2 size) override;
};
