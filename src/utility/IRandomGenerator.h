#pragma once
#include <cstdint>

// Where random numbers come from. Each call draws once.
class IRandomGenerator {
public:
    virtual ~IRandomGenerator() = default;
    virtual std::uint32_t NextUInt() = 0;
    virtual std::uint32_t NextUInt(std::uint32_t maxValue) = 0; // below that; any number for 0
    virtual int NextInt() = 0;                                  // never negative
    virtual double NextDouble() = 0;                            // in [0, 1)
    virtual float NextFloat() = 0;                              // in [0, 1], where 1 is very rare
    virtual float NextFloat(float min, float max) = 0;
};
