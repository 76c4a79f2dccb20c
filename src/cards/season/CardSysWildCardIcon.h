#pragma once
#include "engine/core/Component.h"

class CardSeasonActivity;
class SimpleCountDown;

// The way to the player's wild cards: the best of them, and the time until the first is over. Hidden without
// any.
class CardSysWildCardIcon : public engine::Component {
    COMPONENT(CardSysWildCardIcon, engine::Component)
public:
    void UpdateView(const CardSeasonActivity& season);

private:
    std::vector<engine::Ref<engine::Node>> gobs; // by ZvsCardRarity
    engine::Ref<SimpleCountDown> countDown;
    engine::Ref<engine::Node> cardsRoot;
};
