#include "machine/bonus_views/WheelTongue.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "machine/bonus_views/WheelController.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(WheelTongue, FIELD(_wheel), FIELD(_sound))

namespace {

constexpr float kMostBent = 34;     // degrees
constexpr float kTouch = 0.2f;      // share of a cell before a peg, from which on that pushes
constexpr double kSnap = 16;        // a second
constexpr double kTickApart = 0.04; // seconds; faster ones would be a buzz

float AngleOf(const WheelController& wheel) {
    return wheel.GetNode().GetPlace().rotation.z;
}

} // namespace

void WheelTongue::OnEnable() {
    _angle = AngleOf(*_wheel);
    _bent = 0;
}

void WheelTongue::OnLateFrame() {
    const float angle = AngleOf(*_wheel), cell = _wheel->CellAngle();
    const float way = std::remainder(angle - std::exchange(_angle, angle), 360.0f);
    _bent *= static_cast<float>(std::exp(-kSnap * World::Current().clock.Delta()));
    if (way != 0) {
        // From peg to peg, in the direction in which the wheel turns.
        const float place = std::copysign(1.0f, way) * angle / cell + 0.5f;
        const float before = place - std::abs(way) / cell, toNext = std::ceil(place) - place;
        const bool hasPassed = std::floor(place) != std::floor(before);
        const float push = hasPassed ? 1 : std::max(0.0f, 1 - toNext / kTouch);
        _bent = std::copysign(std::max(std::abs(_bent), push * kMostBent), -way);
        if (hasPassed)
            Tick();
    }
    GetNode().SetRotation({0, 0, _bent});
}

void WheelTongue::Tick() {
    const double now = World::Current().clock.Time();
    if (now < _nextTick || !AudioManager::IsSoundOn())
        return;
    _nextTick = now + kTickApart;
    _sound->Play();
}
