#pragma once
#include "engine/core/Component.h"

// The scene that the game begins with. It is small, so the window is there at once, and leads on to the
// loading screen.
class SplashScene : public engine::Component {
    COMPONENT(SplashScene, engine::Component)
public:
    void OnStart() override { Start(Leave()); }

private:
    engine::Step Leave();
};
