#pragma once
#include <random>

namespace engine {
class World;
}

// Hands that play whatever bonus game waits for them. They are hasty or slow by turns, touch twice, or two
// things at once, and also touch while nothing waits.
class BonusHands {
public:
    void Play(engine::World& world); // before each frame

private:
    std::mt19937 _random{7};
    double _next = 0; // touch, in game time
};
