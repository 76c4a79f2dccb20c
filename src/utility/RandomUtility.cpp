#include "utility/RandomUtility.h"

#include "utility/LCG.h"
#include "utility/ListUtility.h"

#include <numeric>
#include <optional>
#include <random>

namespace {

// Far more than any share that is meant to be drawn needs.
constexpr int kMostDraws = 100'000;

std::mt19937& Unseeded() {
    static std::mt19937 source(std::random_device{}());
    return source;
}

std::optional<LCG> shared;

} // namespace

IRandomGenerator& RandomUtility::SharedGenerator() {
    if (!shared)
        shared.emplace(static_cast<std::uint32_t>(Unseeded()()));
    return *shared;
}

void RandomUtility::SeedAllOthers(std::uint32_t seed) {
    Unseeded().seed(seed);
    shared.emplace(seed);
}

std::unique_ptr<IRandomGenerator> RandomUtility::CreateRandomGenerator() {
    return std::make_unique<LCG>(static_cast<std::uint32_t>(Unseeded()() >> 1));
}

float RandomUtility::UnseededFloat() {
    return static_cast<float>(Unseeded()()) * 0x1p-32f;
}

std::vector<int> RandomUtility::RollIntList(IRandomGenerator& generator, int start, int end, int count) {
    return RollList(generator, ListUtility::CreateIntList(start, end), count);
}

int RandomUtility::RollSingleIntByRatios(
    IRandomGenerator& generator, std::span<const int> allowed, std::span<const float> ratios) {
    for (int draw = 0; draw < kMostDraws; ++draw) {
        const float number = generator.NextFloat();
        float sum = 0;
        const auto found = std::ranges::find_if(ratios, [&](float ratio) { return number < (sum += ratio); });
        const int index = static_cast<int>(found - ratios.begin());
        if (found != ratios.end() && std::ranges::find(allowed, index) != allowed.end())
            return index;
    }
    return allowed.front();
}

std::vector<float> RandomUtility::InitProbList(std::span<const float> ratios) {
    std::vector<float> sums;
    std::partial_sum(ratios.begin(), ratios.end(), std::back_inserter(sums));
    return sums;
}

int RandomUtility::RandomIndexByWeight(IRandomGenerator& generator, std::span<const int> weights) {
    return RandomIndexByWeight(generator, weights, std::accumulate(weights.begin(), weights.end(), 0));
}

int RandomUtility::RandomIndexByWeight(IRandomGenerator& generator, std::span<const int> weights, int total) {
    int rest = RollInt(generator, total);
    for (std::size_t i = 0; i < weights.size(); ++i) {
        if (rest < weights[i])
            return static_cast<int>(i);
        rest -= weights[i];
    }
    return -1;
}
