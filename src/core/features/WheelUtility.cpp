/*
 * Picks a wheel's outcome by weight and turns the ratios of one or more outcomes into a win.
 */
#include "core/features/WheelUtility.h"

#include "core/spin/WheelConfig.h"
#include "framework/LogUtility.h"
#include "utility/RandomUtility.h"

#include <functional>
#include <numeric>

const WheelData* WheelUtility::RandomCreateWheelData(const WheelConfig& config, IRandomGenerator& generator) {
    // The cast drops any fraction of the sum: weights that add up to 99.5 are rolled as 99.
    const int number = RandomUtility::RollInt(generator, static_cast<int>(config.ProbSum()));
    LogUtility::Log("Random wheel data num is", number);
    return config.GetFetchData(static_cast<float>(number));
}

const WheelData* WheelUtility::RandomCreateWheelData(const WheelConfig& config) {
    return RandomCreateWheelData(config, *RandomUtility::CreateRandomGenerator());
}

// Wheels multiply: ratios {2, 3} and {5} give 30. One outcome without ratios makes the total 0,
// while no outcomes at all give 1.
double WheelUtility::GetTotalRatio(std::span<const WheelData* const> datas) {
    double ratio = 1;
    for (const WheelData* data : datas)
        ratio *= GetSingleRatio(*data);
    return ratio;
}

double WheelUtility::GetSingleRatio(const WheelData& data) {
    // An empty product would be 1 and pay back the bet, so no ratios count as 0.
    return data.ratio.empty() ? 0
                              : std::accumulate(data.ratio.begin(), data.ratio.end(), 1.0, std::multiplies());
}

// Fractions of a credit are dropped: 15 at 0.5 wins 7.
std::uint64_t WheelUtility::GetWinAmount(std::uint64_t bet, double totalRatio) {
    return static_cast<std::uint64_t>(static_cast<double>(bet) * totalRatio);
}

int WheelUtility::GetRatioCount(const WheelData& data) {
    return static_cast<int>(data.ratio.size());
}
