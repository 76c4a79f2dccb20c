#include "core/features/WheelUtility.h"

#include "core/spin/WheelConfig.h"
#include "framework/LogUtility.h"
#include "utility/RandomUtility.h"

#include <functional>
#include <numeric>

const WheelData* WheelUtility::RandomCreateWheelData(const WheelConfig& config, IRandomGenerator& generator) {
    const int number = RandomUtility::RollInt(generator, static_cast<int>(config.ProbSum()));
    LogUtility::Log("Random wheel data num is", number);
    return config.GetFetchData(static_cast<float>(number));
}

const WheelData* WheelUtility::RandomCreateWheelData(const WheelConfig& config) {
    return RandomCreateWheelData(config, *RandomUtility::CreateRandomGenerator());
}

float WheelUtility::GetTotalRatio(std::span<const WheelData* const> datas) {
    float ratio = 1;
    for (const WheelData* data : datas)
        ratio *= GetSingleRatio(*data);
    return ratio;
}

float WheelUtility::GetSingleRatio(const WheelData& data) {
    return data.ratio.empty()
        ? 0
        : std::accumulate(data.ratio.begin(), data.ratio.end(), 1.0f, std::multiplies());
}

int WheelUtility::GetRatioCount(const WheelData& data) {
    return static_cast<int>(data.ratio.size());
}
