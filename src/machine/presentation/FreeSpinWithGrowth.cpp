/*
 * Extends the counter by a row of nodes, of which ShowIndex activates one after a delay.
 */
#include "machine/presentation/FreeSpinWithGrowth.h"

#include "engine/core/Node.h"
#include "framework/FrameTimer.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(FreeSpinWithGrowth, FIELD(FreeSpinIndexObjects), FIELD(CountUpdateDelayTime))

Step FreeSpinWithGrowth::SetCurrentAndTotalCount(int current, int total) {
    // Runs beside the base step, which doesn't wait for it.
    FrameTimer::Start(*this, CountUpdateDelayTime, [this, current] { ShowIndex(current); });
    co_await FreeSpinController::SetCurrentAndTotalCount(current, total);
}

void FreeSpinWithGrowth::ShowIndex(int index) {
    const int last = static_cast<int>(FreeSpinIndexObjects.size()) - 1;
    // With 4 marks, index 2 activates the third and index 6 the last.
    for (int i = 0; const auto& marker : FreeSpinIndexObjects)
        marker->SetActive(i++ == std::min(index, last));
}
