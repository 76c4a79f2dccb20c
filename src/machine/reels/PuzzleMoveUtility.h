#pragma once

class PuzzleReelSpinConfig;

enum class ReelSpinStage { Faster, Constant, Slower };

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
    ReelSpinStage _stage = ReelSpinStage::Faster;
    float _time = 0; // in this stage, seconds
};
