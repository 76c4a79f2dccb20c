/*
 * Adds up the time since the row was shown and works out from it, anew in each frame, where every
 * cell stands in its pulse. Cells inside a pulse get the value of the curve, the others are told
 * to be quiet. FixedTime only decides which of the two frame calls advances the time.
 */
#include "ui/effects/LoopWaveGen.h"

#include "engine/core/World.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(WaveCell)
COMPONENT_TYPE(
    LoopWaveGen,
    FIELD(Duration),
    FIELD(Loop),
    FIELD(Delay),
    FIELD(LoopDelay),
    FIELD(Curve),
    FIELD(Cells),
    FIELD(CellInterval),
    FIELD(FixedTime),
    FIELD(ScaledTime),
    FIELD(StartIndex))

void LoopWaveGen::ResetPlayParam() {
    _passedTime = 0;
    for (const auto& cell : Cells)
        cell->Quiet();
}

void LoopWaveGen::OnFrame() {
    if (!FixedTime)
        Advance();
}

void LoopWaveGen::OnLateFrame() {
    if (FixedTime)
        Advance();
}

void LoopWaveGen::Advance() {
    if (Duration == 0)
        return;
    const Clock& clock = World::Current().clock;
    _passedTime += ScaledTime ? clock.Delta() : clock.UnscaledDelta();
    for (int i = 0; i < std::ssize(Cells); ++i)
        UpdateCell(i);
}

void LoopWaveGen::UpdateCell(int index) {
    const double period = Duration + LoopDelay;
    const double time =
        _passedTime - Delay - CellInterval * std::abs(index - StartIndex); // since it came here
    // The pause after the last pulse doesn't count: two pulses of 1 second with a LoopDelay of 0.5
    // are over at 2.5.
    const bool isOver = Loop > 0 && time > period * Loop - LoopDelay;
    // With a period of 1.5, a time of 1.7 is 0.2 into the second pulse.
    const double inPulse = time - period * (std::ceil(time / period) - 1); // above 0, up to the whole period
    if (time < 0 || isOver || inPulse > Duration)
        Cells[index]->Quiet();
    else
        Cells[index]->UpdatePercent(Curve.At(static_cast<float>(inPulse / Duration)));
}
