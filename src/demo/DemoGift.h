#pragma once
#include "engine/core/Component.h"

#include <cstdint>

class SimpleCountDown;

// The player has taken the gift of the day.
struct DemoGiftTaken {
    int credits;
    engine::Ref<engine::Node> from;
};

// A gift that is there once a day, and shows how long the next one takes.
class DemoGift : public engine::Component {
    COMPONENT(DemoGift, engine::Component)
public:
    void OnCreate() override;

private:
    void OnTake();
    void OnStartOfDay();
    void SetReady(bool value);

    int _credits = 5000;
    engine::Ref<engine::Node> _ready, _waiting; // one of them is to be seen
    engine::Ref<SimpleCountDown> _nextGift;
};
