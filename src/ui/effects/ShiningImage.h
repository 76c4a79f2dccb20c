#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/view/Image.h"

// An image that flashes through a gradient while it grows and turns: once, some times or for ever. It begins
// whenever it is shown, and can't be seen before and between its passes.
class ShiningImage : public engine::Image {
    COMPONENT(ShiningImage, engine::Image)
public:
    float Duration = 1;             // seconds of a pass; 0 switches it off
    int Loop = 0;                   // passes; 0 is for ever
    float Delay = 0, LoopDelay = 0; // seconds before the first pass, and before each later one
    bool FixedTime = false;         // moves late in the frame
    bool ScaledTime = true;         // on the game's clock, which may stand still

    // Over a pass.
    engine::Curve Curve; // the place in the gradient
    engine::Gradient ColorGradient;
    engine::Vec3 StartScale{1, 1, 1}, EndScale{1, 1, 1};
    engine::Curve ScaleCurve;
    bool EditableRotation = false; // it turns, too
    engine::Vec3 StartRotation, EndRotation;
    engine::Curve RotationCurve;

    engine::Event<> EndCallback; // of the last pass, whose end stays

    void StartPlay();
    void StopPlay();
    void ResetPlayParam(); // from the beginning, if it plays
    void AddPassTimes(float seconds) { _passTimes += seconds; }

    void OnEnable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Play();
    int CountPasses() const; // that are over
    void Show(float percent);
    void Hide();

    bool _playing = false;
    float _passTimes = 0; // seconds played
};
