#pragma once
#include <span>

class IRandomGenerator;
class WheelConfig;
struct WheelData;

// Where wheels stop, and what that is worth.
namespace WheelUtility {

// Null for a wheel without rows. The second one draws from a generator of its own.
const WheelData* RandomCreateWheelData(const WheelConfig& config, IRandomGenerator& generator);
const WheelData* RandomCreateWheelData(const WheelConfig& config);

// A row has a ratio for each ring of its wheel. All that is shown multiplies.
float GetTotalRatio(std::span<const WheelData* const> datas);
float GetSingleRatio(const WheelData& data); // 0 without any
int GetRatioCount(const WheelData& data);

} // namespace WheelUtility
