#pragma once
#include "utility/DeviceUtility.h"

// Screens so wide that the game leaves bars at their sides.
namespace WideResolutionHelper {

inline constexpr float aspectRatioThreshold = 2; // width to height

// On each side, as a share of the screen's width; 0 without bars.
inline float GetBlackBorderWidth() {
    const float ratio = DeviceUtility::GetScreenWidthHeightRatio();
    return ratio < aspectRatioThreshold ? 0 : (1 - DeviceUtility::DesignRatio / ratio) / 2;
}

inline bool ShouldAdapt() {
    return GetBlackBorderWidth() > 0;
}

} // namespace WideResolutionHelper
