#pragma once
#include "engine/core/Component.h"

namespace engine {
class Skeleton;
}

// Falls over one place and rises on another: the rooms of the lobby, the bonus games of machines. As long as it
// can be seen, nothing in its scene takes touches, the bars included.
class ChangeCasinosCurtain : public engine::Component {
    COMPONENT(ChangeCasinosCurtain, engine::Component)
public:
    engine::Step CloseCurtain(); // until it hides all
    engine::Step OpenCurtain();  // until it has gone

private:
    engine::Ref<engine::Skeleton> CurtainBehaviour;
};
