/*
 * Settles in one of two ways: if the current spin triggers the lucky ratio, it only pauses for a
 * second and leaves the sum to that game; otherwise the base class settles as usual.
 */
#include "machine/bonus_views/PuzzleChiliNinelineView.h"

#include "core/features/CoreNinelineLuckyRatio.h"
#include "core/spin/CoreMachine.h"
#include "machine/MachineController.h"

using namespace engine;

COMPONENT_TYPE(PuzzleChiliNinelineView)

namespace {

constexpr float kBeforeLuckyRatio = 1;

bool IsCanLuckyRatio() {
    const MachineController& machine = MachineController::Instance();
    return CoreNinelineLuckyRatio::CheckTriggerNinelineLuckyRatio(
        *machine.CoreMachine(), *machine.GetCurSpinResult());
}

} // namespace

Step PuzzleChiliNinelineView::Settle() {
    if (IsCanLuckyRatio())
        co_await Seconds(kBeforeLuckyRatio);
    else
        co_await PuzzleNinelineReSpinView::Settle();
}
