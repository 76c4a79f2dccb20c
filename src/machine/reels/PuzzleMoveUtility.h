#pragma once
#include "engine/core/Enum.h"

class PuzzleReelSpinConfig;

ENUM(ReelSpinStage, None, Faster, Constant, Slower, Neighbor, StandbyRotate)

// How far a reel moves in a frame, stage by stage.
class PuzzleMoveUtility {
public:
    explicit PuzzleMoveUtility(const PuzzleReelSpinConfig& config) : _config(config) {}

    ReelSpinStage Stage() const { return _stage; }
    void Enter(ReelSpinStage stage) {
        _stage = stage;
        _time = 0;
    }
    float GetCurMoveDelta(float seconds, bool isHyping); // never below 0

private:
    float GetCurrentV() const;

    const PuzzleReelSpinConfig& _config;
    ReelSpinStage _stage = ReelSpinStage::None;
    float _time = 0; // in this stage, seconds
};
