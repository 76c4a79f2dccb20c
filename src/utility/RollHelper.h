#pragma once
#include "utility/RandomUtility.h"

#include <span>
#include <vector>

// Turns weights into an index: drawn numbers fall into the sums of the weights so far. Sums are of single
// precision, and odds are tuned with them.
class RollHelper {
public:
    RollHelper() = default;
    explicit RollHelper(std::span<const float> weights);
    // With a sum of exactly 1, or 0 where nothing has a weight.
    static RollHelper Normalized(std::span<const float> weights);

    // The first index whose sum lies above the number; -1 if there is none.
    int FetchIndex(float number) const { return RandomUtility::FetchIndex(number, _sums); }
    // Takes the weights for probabilities: what they leave below 1 gives -1.
    int RollIndex(IRandomGenerator& generator) const { return FetchIndex(generator.NextFloat()); }
    void NormalizeProbs(); // so that their sum is exactly 1

    // The same for weights that always select something: a draw at the very end counts for the last index
    // that has a weight. -1 only if none has.
    int FetchAnyIndex(float number) const;
    int RollAnyIndex(IRandomGenerator& generator) const {
        return FetchAnyIndex(generator.NextFloat(0, GetTotalProb()));
    }

    float GetTotalProb() const { return _sums.empty() ? 0 : _sums.back(); }

    // One draw that no seed repeats.
    static bool RollSingleResult(float rate);

private:
    std::vector<float> _sums;
};
