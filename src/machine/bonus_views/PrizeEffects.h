#pragma once
#include "engine/core/Component.h"

#include <vector>

class ScreenShake;

// What a prize of a bonus game sets off where it was found. Greater ones do more.
class PrizeEffects : public engine::Component {
    COMPONENT(PrizeEffects, engine::Component)
public:
    void Celebrate(float ratio, const engine::Node& found);

private:
    std::vector<engine::Ref<engine::Node>> _effects; // each adds to those before it
    engine::Ref<ScreenShake> _shake;
};
