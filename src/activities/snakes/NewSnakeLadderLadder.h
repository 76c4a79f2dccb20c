#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// A ladder between two cells. Its node stands on its lower end and is as wide as it is; the rungs are a
// little askew, each time in another way.
class NewSnakeLadderLadder : public engine::Component {
    COMPONENT(NewSnakeLadderLadder, engine::Component)
public:
    void SetLadder(engine::Vec2 start, engine::Vec2 destination);

private:
    void SetHoriSticks(engine::Vec2 size);

    engine::Ref<engine::Node> _horiStick; // hidden, to be copied
    float horiStickPadding = 20, horiStickSpacing = 40, horiStickOffset = 4, horiStickheight = 20;
};
