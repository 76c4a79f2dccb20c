/*
 * Adds 100 degrees a second to the y angle that the node starts with, a full turn in 3.6 seconds.
 */
#include "ui/effects/Rotate.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

using namespace engine;

COMPONENT_TYPE(Rotate)

void Rotate::OnStart() {
    _angle = GetNode().GetPlace().rotation;
}

void Rotate::OnFrame() {
    constexpr double kSpeed = 100; // degrees a second
    _angle.y += static_cast<float>(kSpeed * World::Current().clock.Delta());
    GetNode().SetRotation(_angle);
}
