#include "utility/RollHelper.h"

#include "utility/RandomUtility.h"

RollHelper::RollHelper(std::span<const float> weights) : _sums(RandomUtility::InitProbList(weights)) {}

void RollHelper::NormalizeProbs() {
    const float factor = 1 / _sums.back();
    for (float& sum : _sums)
        sum *= factor;
    _sums.back() = 1;
}

int RollHelper::RollAnyIndex(IRandomGenerator& generator) const {
    int index = FetchIndex(generator.NextFloat(0, GetTotalProb()));
    if (index < 0) {
        // The first of the sums that reach the end.
        index = static_cast<int>(std::ranges::lower_bound(_sums, GetTotalProb()) - _sums.begin());
    }
    return GetTotalProb() > 0 ? index : -1;
}

bool RollHelper::RollSingleResult(float rate) {
    return RandomUtility::UnseededFloat() < rate;
}
