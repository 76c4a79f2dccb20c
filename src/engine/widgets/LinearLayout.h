#pragma once
#include "engine/widgets/Layout.h"

namespace engine {

// Children in a row, or one below the other, each in its own size but for spacers.
class LinearLayout : public Layout {
    COMPONENT(LinearLayout, Layout)
public:
    bool vertical = false;
    float spacing = 0;

private:
    Vec2 Arrange(std::vector<Cell>& cells, Vec2 room) const override;
};

// Makes its node take the room that is left in a LinearLayout, or an equal share of it.
class Spacer : public Component {
    COMPONENT(Spacer, Component)
};

} // namespace engine
