#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Component.h"

#include <vector>

// One of several things in a row that a wave passes.
class WaveCell : public engine::Component {
    COMPONENT(WaveCell, engine::Component)
public:
    virtual void UpdatePercent(float value) = 0;
    virtual void Quiet() = 0; // the wave is elsewhere
};

// A pulse that runs from one cell outwards to both ends of the row, again and again. It begins anew whenever
// the row is shown.
class LoopWaveGen : public engine::Component {
    COMPONENT(LoopWaveGen, engine::Component)
public:
    void OnEnable() override { ResetPlayParam(); }
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void ResetPlayParam();
    void Advance();
    void UpdateCell(int index);

    // In seconds.
    float Duration = 1;             // of the pulse in a cell; 0: all stays as it is
    float Delay = 0, LoopDelay = 0; // before the first pulse, and after each
    float CellInterval = 0;         // from cell to cell
    double _passedTime = 0;

    int Loop = 0; // pulses of each cell; 0 for endless ones
    int StartIndex = 0;
    engine::Curve Curve; // over the pulse: what the cells are told
    std::vector<engine::Ref<WaveCell>> Cells;
    bool FixedTime = false; // goes on late in each frame, after all that moves by itself
    bool ScaledTime = true; // by the game's time rather than the real one
};
