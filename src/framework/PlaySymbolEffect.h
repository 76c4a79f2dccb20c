#pragma once
#include "engine/core/Component.h"

// Plays the first animation of the Skeleton on its node, over and over, whenever the node is shown.
class PlaySymbolEffect : public engine::Component {
    COMPONENT(PlaySymbolEffect, engine::Component)
public:
    void OnEnable() override;
};
