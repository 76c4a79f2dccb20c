/*
 * Lets the winning chips flash one after the other, 0.1 seconds apart, before the result is shown.
 */
#include "machine/bonus_views/PuzzleTapChipController.h"

#include "machine/bonus_views/PuzzleTapChipChip.h"

using namespace engine;

COMPONENT_TYPE(PuzzleTapChipController)

namespace {

constexpr float kFlashInterval = 0.1f; // seconds

} // namespace

Step PuzzleTapChipController::EndPlay() {
    const PuzzleTapChipChip* last = nullptr;
    for (const auto& box : CharList()) {
        auto& chip = dynamic_cast<PuzzleTapChipChip&>(*box);
        if (!chip.HasWon())
            continue;
        chip.Flash();
        last = &chip;
        co_await Seconds(kFlashInterval);
    }
    // Flash has cleared the flag of the chip's first answer, so this waits for the flash itself.
    // Without a winner, last is null and the wait ends at once.
    co_await Until([last] { return !last || last->IsAnswered(); });
}
