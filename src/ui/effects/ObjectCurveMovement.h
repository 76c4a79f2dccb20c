#pragma once
#include "engine/animation/Path.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

// Sends an object in an arc to its target and makes it smaller on the way; at the end it is back at the place
// and with the size that it had when this was created.
class ObjectCurveMovement : public engine::Component {
    COMPONENT(ObjectCurveMovement, engine::Component)
public:
    // How an arc is drawn aside in its middle, in units: up or down by the curvature and up to so much more,
    // and along the way.
    struct Bend {
        float Curvature = 100;
        int FlyXOffset = 200, FlyYOffset = 100;
    };
    static engine::Path GetPath(engine::Vec2 start, engine::Vec2 end, const Bend& bend); // new each time

    void OnCreate() override;
    void StartMove(); // a flight that is under way begins anew

    // At the end, or in every frame from the share of the flight on that TriggerCallbackPercentage names.
    engine::Event<> Callback;

private:
    engine::Step Fly();
    void BackToInit();

    engine::Ref<engine::Node> _moveObject, _target;
    float EffectFlyTime = 0.5f; // seconds
    float TriggerCallbackPercentage = 1;
    float Curvature = Bend().Curvature;
    int FlyXOffset = Bend().FlyXOffset, FlyYOffset = Bend().FlyYOffset;

    engine::Vec2 _originPos; // in the world
    engine::Vec3 _originScale;
    engine::StepHandle _flight, _shrinking;
};
