#pragma once
#include "engine/core/Component.h"

// The way to the card season, in the lobby and in machines.
class CardCollectionEntrance : public engine::Component {
    COMPONENT(CardCollectionEntrance, engine::Component)
public:
    void OnCollectionButtonDown();
};
