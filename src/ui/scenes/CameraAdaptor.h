#pragma once
#include "engine/core/Component.h"

// Leaves bars at the sides of very wide screens as long as its scene is shown, also when the player changes
// the window.
class CameraAdaptor : public engine::Component {
    COMPONENT(CameraAdaptor, engine::Component)
public:
    void OnFrame() override;
    void OnDisable() override { SetBorder(0); }

private:
    void SetBorder(float width);

    float _border = 0; // as last set
};
