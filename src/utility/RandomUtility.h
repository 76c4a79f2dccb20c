#pragma once
#include "utility/IRandomGenerator.h"

#include <algorithm>
#include <cassert>
#include <memory>
#include <span>
#include <vector>

// Draws by number, list and weight. Those "WithoutRandomGenerator" use a generator that belongs to no
// machine: nobody can tell with what it begins. All others can be repeated from the state of theirs.
namespace RandomUtility {

IRandomGenerator& SharedGenerator();
std::unique_ptr<IRandomGenerator> CreateRandomGenerator(); // for whoever needs one of its own
float UnseededFloat();                                     // in [0, 1], from no generator at all

// Lets tests and simulations repeat also what no machine's seed repeats.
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
int RollSingleElementIndex(IRandomGenerator& generator, const List& list) {
    assert(std::size(list) > 0);
    return RollInt(generator, static_cast<int>(std::size(list)));
}
template <class List>
decltype(auto) RollSingleElement(IRandomGenerator& generator, const List& list) {
    return list[RollSingleElementIndex(generator, list)];
}

// So many different elements, in the order in which they were drawn.
template <class T>
std::vector<T> RollList(IRandomGenerator& generator, std::vector<T> list, int maxCount) {
    const int size = static_cast<int>(list.size());
    const int count = std::clamp(maxCount, 0, size);
    for (int i = 0; i < count; ++i) { // the drawn ones come first, the others keep their order
        const auto drawn = list.begin() + i + RollInt(generator, size - i);
        std::rotate(list.begin() + i, drawn, drawn + 1);
    }
    list.erase(list.begin() + count, list.end());
    return list;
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
inline int FetchIndex(float number, std::span<const float> sums) {
    const auto found = std::ranges::find_if(sums, [number](float sum) { return number < sum; });
    return found == sums.end() ? -1 : static_cast<int>(found - sums.begin());
}

// -1 if all weights are 0, or if the draw lies in what the total has more than they have.
int RandomIndexByWeight(IRandomGenerator& generator, std::span<const int> weights);
int RandomIndexByWeight(IRandomGenerator& generator, std::span<const int> weights, int total);

inline int RandomRangeWithoutRandomGenerator(int min, int max) {
    return RollInt(SharedGenerator(), min, max);
}
inline int RandomIndexByWeightWithoutRandomGenerator(std::span<const int> weights) {
    return RandomIndexByWeight(SharedGenerator(), weights);
}
inline int RandomIndexByWeightWithoutRandomGenerator(std::span<const int> weights, int total) {
    return RandomIndexByWeight(SharedGenerator(), weights, total);
}
template <class List>
decltype(auto) RandomIndexWithoutRandomGenerator(const List& list) { // an element, not its index
    return RollSingleElement(SharedGenerator(), list);
}
template <class T>
std::vector<T> RollListWithoutGenerator(std::vector<T> list, int maxCount) {
    return RollList(SharedGenerator(), std::move(list), maxCount);
}

} // namespace RandomUtility
