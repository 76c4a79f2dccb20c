#include "core/spin/WheelConfig.h"

#include "framework/LogUtility.h"

WheelConfig::WheelConfig(std::shared_ptr<const WheelSheet> sheet) : _sheet(std::move(sheet)) {
    for (const WheelData& slot : DataArray())
        _probSum += slot.prob;
}

// The first slot whose sum reaches the value: 0 gives the first one whatever its weight, as wheels are tuned.
const WheelData* WheelConfig::GetFetchData(float value) const {
    float sum = 0;
    for (const WheelData& slot : DataArray()) {
        sum += slot.prob;
        if (value <= sum)
            return &slot;
    }
    CoreDebugUtility::LogError("no wheel data fetch can get , fetch is ", value);
    return nullptr;
}

int WheelConfig::GetLayerCount() const {
    return DataArray().empty() ? 0 : static_cast<int>(DataArray().front().ratio.size());
}
