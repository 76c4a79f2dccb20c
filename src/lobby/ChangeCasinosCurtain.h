#pragma once
#include "engine/core/Component.h"

namespace engine {
class Skeleton;
}

// Falls over the machines while the lobby changes its room. As long as it can be seen, nothing in the lobby
// takes touches, the bars included.
class ChangeCasinosCurtain : public engine::Component {
    COMPONENT(ChangeCasinosCurtain, engine::Component)
public:
    engine::Step CloseCurtain(); // until it hides all machines
    engine::Step OpenCurtain();  // until it has gone

private:
    engine::Ref<engine::Skeleton> CurtainBehaviour;
};
