#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// Shows testers what the player pays and plays, and the groups that follow from it.
class Test_ShowGroup : public engine::Component {
    COMPONENT(Test_ShowGroup, engine::Component)
public:
    static void Toggle(); // the one above all scenes, which the first call makes

    void OnFrame() override;

private:
    engine::Ref<engine::Text> GroupText;
};
