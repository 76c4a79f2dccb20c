#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Lets a window pop up each time it is shown: it grows from small to a little too large, and settles.
class PopUpPopAnim : public engine::Component {
    COMPONENT(PopUpPopAnim, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Step Pop();

    engine::Ref<engine::Node> TargetTransform;              // what grows
    float LargenDuringTime = 0.1f, ResetDuringTime = 0.05f; // seconds
    float InitScaleFactor = 0.1f;                           // of its own scale
    float LargeScaleFactor = 1.05f;                         // the scale at its largest
    engine::Vec3 _origScale;
};
