#pragma once
#include "utility/IRandomGenerator.h"

// A generator whose state is one number. Saved games hold that number, so the sequence must never change,
// with all its roundings.
class LCG final : public IRandomGenerator {
public:
    // Every new state is written to the place that saves it, if there is one.
    explicit LCG(std::uint32_t seed, std::uint32_t* savedState = nullptr)
        : Seed(seed), _lastValue(seed), _savedState(savedState) {}
    LCG(const LCG&) = delete;
    LCG& operator=(const LCG&) = delete;

    const std::uint32_t Seed; // what it began with
    std::uint32_t LastValue() const { return _lastValue; }
    void SetLastValue(std::uint32_t value) { // as if it had just been drawn
        _lastValue = value;
        TrySaveSeed(value);
    }

    std::uint32_t NextUInt() override {
        const std::uint32_t next = _lastValue * 1103515245u + 12345u;
        _lastValue = next == 4294967295u ? 0 : next;
        TrySaveSeed(_lastValue);
        return _lastValue;
    }
    std::uint32_t NextUInt(std::uint32_t maxValue) override {
        const std::uint32_t value = NextUInt();
        return maxValue == 0 ? value : value % maxValue;
    }
    int NextInt() override { return static_cast<int>(NextUInt() % 2147483647u); }
    double NextDouble() override { return NextUInt() / 4294967295.0; }
    float NextFloat() override { return static_cast<float>(NextUInt()) * 0x1p-32f; }
    float NextFloat(float min, float max) override {
        const float span = max - min;
        return span * NextFloat() + min;
    }

    void TrySaveSeed(std::uint32_t seed) {
        if (_savedState)
            *_savedState = seed;
    }

private:
    std::uint32_t _lastValue;
    std::uint32_t* _savedState; // null if nobody saves it
};
