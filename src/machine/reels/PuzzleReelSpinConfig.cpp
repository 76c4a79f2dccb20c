/*
 * Registers the settings for the movement of reels and reports values with which a reel could not
 * land.
 */
#include "machine/reels/PuzzleReelSpinConfig.h"

COMPONENT_TYPE(
    PuzzleReelSpinConfig,
    FIELD(SpinConstantSpeed),
    FIELD(FasterAcc),
    FIELD(SlowerAcc),
    FIELD(MinSpeed),
    FIELD(BlurStayTime),
    FIELD(HypeFactor),
    FIELD(FasterSpeedFactors),
    FIELD(EndSpinOffsetFactors),
    FIELD(EndSpinTimes),
    FIELD(slideReelInterval),
    FIELD(spinNeighorTime))

void PuzzleReelSpinConfig::Check(std::vector<std::string>& problems) {
    if (SpinConstantSpeed < MinSpeed || MinSpeed <= 0)
        problems.emplace_back("a reel never arrives unless SpinConstantSpeed >= MinSpeed > 0");
    // Tested apart from the speeds, so one call can report both problems. The defaults, two
    // offsets and two times, pass.
    if (EndSpinOffsetFactors.empty() || EndSpinTimes.size() != EndSpinOffsetFactors.size())
        problems.emplace_back(
            "EndSpinTimes has one entry for each of EndSpinOffsetFactors, and there is at least one");
}
