#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// Stands in machines before missions are open to the player, and says when or where they will be.
class FakeMissionWidget : public engine::Component {
    COMPONENT(FakeMissionWidget, engine::Component)
public:
    void ItemOnClick();

private:
    engine::Step ShowBubble();

    engine::Ref<engine::Node> bubble;
    engine::Ref<engine::Text> TipsText;
};
