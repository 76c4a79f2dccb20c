#pragma once
#include "utility/IRandomGenerator.h"

#include <algorithm>
#include <cassert>
#include <memory>
#include <span>
#include <vector>

// Draws by number, list and weight. Those "WithoutRandomGenerator" use a generator that belongs to no machine
// and begins anew with each run; all others can be repeated from the state of theirs.
namespace RandomUtility {

IRandomGenerator& SharedGenerator();
std::unique_ptr<IRandomGenerator> CreateRandomGenerator(); // for whoever needs one of its own
float UnseededFloat();                                     // in [0, 1], from no generator at all

// Lets a simulation repeat also what no machine's seed repeats.
void SeedAllOthers(std::uint32_t seed);

// From start up to, not including, end; end itself, without a draw, if they are the same.
inline int RollInt(IRandomGenerator& generator, int start, int end) {
    const int span = end - start;
    return span == 0 ? end : start + generator.NextInt() % span;
}
inline int RollInt(IRandomGenerator& generator, int end) {
    return RollInt(generator, 0, end);
}
inline int RollBinary(IRandomGenerator& generator) {
    return RollInt(generator, 2);
}

template <class List>
decltype(auto) RollSingleElement(IRandomGenerator& generator, const List& list) {
    assert(std::size(list) > 0);
    return list[RollInt(generator, static_cast<int>(std::size(list)))];
}

// So many different elements, in the order in which they were drawn.
template <class T>
std::vector<T> RollList(IRandomGenerator& generator, std::vector<T> list, int maxCount) {
    std::vector<T> drawn;
    for (const int count = std::min(maxCount, static_cast<int>(list.size())); std::ssize(drawn) < count;) {
        const auto element = list.begin() + RollInt(generator, static_cast<int>(list.size()));
        drawn.push_back(std::move(*element));
        list.erase(element);
    }
    return drawn;
}
template <class T>
std::vector<T> ShuffleList(IRandomGenerator& generator, std::vector<T> list) {
    const int count = static_cast<int>(list.size());
    return RollList(generator, std::move(list), count);
}
std::vector<int> RollIntList(IRandomGenerator& generator, int start, int end, int count);
inline std::vector<int> RollIntList(IRandomGenerator& generator, int end, int count) {
    return RollIntList(generator, 0, end, count);
}

// One of the allowed indexes of a list of ratios, drawn again until it is one of them. After very many draws
// it is the first of them, so that ratios which leave nothing to choose end too.
int RollSingleIntByRatios(
    IRandomGenerator& generator, std::span<const int> allowed, std::span<const float> ratios);

std::vector<float> InitProbList(std::span<const float> ratios); // sums so far

// -1 if all weights are 0.
int RandomIndexByWeight(IRandomGenerator& generator, std::span<const int> weights);

inline int RandomRangeWithoutRandomGenerator(int min, int max) {
    return RollInt(SharedGenerator(), min, max);
}
inline int RandomIndexByWeightWithoutRandomGenerator(std::span<const int> weights) {
    return RandomIndexByWeight(SharedGenerator(), weights);
}
template <class List>
decltype(auto) RandomIndexWithoutRandomGenerator(const List& list) { // an element, not its index
    return RollSingleElement(SharedGenerator(), list);
}
template <class T>
std::vector<T> RollListWithoutGenerator(std::vector<T> list, int maxCount) {
    return RollList(SharedGenerator(), std::move(list), maxCount);
}
inline float RandomFloatWithoutRandomGenerator() { // in steps of 0.0001, below 1
    return static_cast<float>(SharedGenerator().NextInt() % 10000) / 10000;
}

} // namespace RandomUtility
