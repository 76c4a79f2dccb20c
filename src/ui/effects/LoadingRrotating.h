#pragma once
#include "engine/core/Component.h"

// The wheel that turns, step by step, while something loads.
class LoadingRrotating : public engine::Component {
    COMPONENT(LoadingRrotating, engine::Component)
public:
    void OnEnable() override;

private:
    engine::Step Turn();

    engine::Ref<engine::Node> _RotateObject;
    float RotateSpeed = 10; // degrees each step
};
