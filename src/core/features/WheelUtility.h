#pragma once
#include <cstdint>
#include <span>

class IRandomGenerator;
class WheelConfig;
struct WheelData;

// Where wheels stop, and what that is worth.
namespace WheelUtility {

// Null for a wheel without rows. The second one draws from a generator of its own.
const WheelData* RandomCreateWheelData(const WheelConfig& config, IRandomGenerator& generator);
const WheelData* RandomCreateWheelData(const WheelConfig& config);

// A row has a ratio for each ring of its wheel. All that is shown multiplies, in double precision: unlike
// other wins, those of wheels are defined by its rounding.
double GetTotalRatio(std::span<const WheelData* const> datas);
double GetSingleRatio(const WheelData& data); // 0 without any
std::uint64_t GetWinAmount(std::uint64_t bet, double totalRatio);
int GetRatioCount(const WheelData& data);

} // namespace WheelUtility
