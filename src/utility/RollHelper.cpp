#include "utility/RollHelper.h"

RollHelper::RollHelper(std::span<const float> weights) : _sums(RandomUtility::InitProbList(weights)) {}

RollHelper RollHelper::Normalized(std::span<const float> weights) {
    RollHelper roller(weights);
    if (roller.GetTotalProb() > 0)
        roller.NormalizeProbs();
    return roller;
}

void RollHelper::NormalizeProbs() {
    if (_sums.empty())
        return;
    const float total = _sums.back();
    const float factor = 1 / total;
    // Entries without weight at the end have the total as their sum, as the last one with a weight does. The
    // product can be just below 1, which would leave them a chance.
    for (float& sum : _sums)
        sum = sum == total ? 1 : sum * factor;
}

int RollHelper::FetchAnyIndex(float number) const {
    int index = FetchIndex(number);
    if (index < 0) {
        // The first of the sums that reach the end.
        index = static_cast<int>(std::ranges::lower_bound(_sums, GetTotalProb()) - _sums.begin());
    }
    return GetTotalProb() > 0 ? index : -1;
}

bool RollHelper::RollSingleResult(float rate) {
    return RandomUtility::UnseededFloat() < rate;
}
