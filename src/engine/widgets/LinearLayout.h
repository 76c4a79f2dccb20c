#pragma once
#include "engine/widgets/Layout.h"

namespace engine {

// Children in a row, or one below the other, each in its own size.
class LinearLayout : public Layout {
    COMPONENT(LinearLayout, Layout)
public:
    bool vertical = false;
    float spacing = 0;

private:
    Vec2 Arrange(std::vector<Cell>& cells, Vec2 room) const override;
};

} // namespace engine
