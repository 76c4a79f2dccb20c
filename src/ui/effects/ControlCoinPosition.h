#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Component.h"

#include <vector>

// A shower of coins: whenever it is shown, its children fly from here to the target, each on a way and at a
// time of its own. They stay there until it is hidden.
class ControlCoinPosition : public engine::Component {
    COMPONENT(ControlCoinPosition, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    float GetAnimationDuration() const; // seconds until the last coin has certainly arrived

private:
    std::vector<engine::Vec2> StandardPath() const;
    engine::Vec2 Target() const;
    engine::Step Fly(engine::Ref<engine::Node> coin, std::vector<engine::Vec2> points);

    engine::Ref<engine::Node> targetpoint; // none: the player's credits, wherever the scene shows them
    float delayMin = 0, delayMax = 1;      // seconds
    engine::Curve curve = engine::Ease::Linear;
    std::vector<engine::Vec2> bezierControlPosition; // in the world; the way is drawn towards them
    float posRandom = 0; // units by which a coin may stray to the right and upwards
    float initScale = 0; // of a coin that has not left yet

    std::vector<engine::Vec3> _oriPosition; // of each child
};
