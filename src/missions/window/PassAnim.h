#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <array>
#include <map>

// Lets items of a row begin their idle animations a little apart, and neighbours never together.
class PassAnim : public SimpleSingleton<PassAnim> {
public:
    static constexpr int kCommonItem = 8, kPassItem = 0, kLock = 1; // seeds: each kind has delays of its own

    engine::Wait Delay(int index, int seed) { return engine::Seconds(Random(index, seed)); }
    double Random(int index, int seed); // seconds, up to 0.4

private:
    using Delays = std::array<int, 50>; // tenths of a second
    static Delays Generate();

    std::map<int, Delays> _delays; // by seed, the same for the whole run
};
