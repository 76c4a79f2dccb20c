#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// A cell of a SubsectionScrollView. A range is the left and the right end of what is meant, measured from the
// beginning of the content.
class SubsectionScrollCell : public engine::Component {
    COMPONENT(SubsectionScrollCell, engine::Component)
public:
    virtual int GetCellSize() const; // its width
    virtual engine::Vec2 GetSizeInViewPort() const;

    virtual void OnShow() {} // it comes into view; once more whenever the whole list is shown again
    virtual void OnHide() {} // it leaves the view, or begins outside of it
    virtual void OnScroll(engine::Vec2 /*visibleRange*/) {} // after each move, as long as it is in view
};
