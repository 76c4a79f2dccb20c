/*
 * Turns the stage and the time spent in it into a speed, and that into the distance for one frame.
 */
#include "machine/reels/PuzzleMoveUtility.h"

#include "machine/reels/PuzzleReelSpinConfig.h"

#include <algorithm>

float PuzzleMoveUtility::GetCurMoveDelta(float seconds, bool isHyping) {
    _time += seconds;
    return GetCurrentV() * (isHyping ? _config.HypeFactor : 1) * seconds;
}

float PuzzleMoveUtility::GetCurrentV() const {
    const float top = _config.SpinConstantSpeed;
    if (_stage == ReelSpinStage::Faster)
        return std::clamp(_config.FasterAcc * _time, _config.MinSpeed, top);
    // Without the lower bound, long braking would bring the speed to 0 and below.
    if (_stage == ReelSpinStage::Slower)
        return std::clamp(top - _config.SlowerAcc * _time, _config.MinSpeed, top);
    return top;
}
