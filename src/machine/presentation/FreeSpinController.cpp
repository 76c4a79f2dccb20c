#include "machine/presentation/FreeSpinController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"

#include <string>

COMPONENT_TYPE(FreeSpinController, FIELD(_freeSpinCountText), FIELD(_wonText), FIELD(_effect))

namespace {

constexpr float kEndDelay = 2; // seconds

} // namespace

void FreeSpinController::SetCurrentAndTotalCount(int current, int total) {
    const std::string number = std::to_string(current + 1);
    _freeSpinCountText->text = total == 0 ? number : number + "  of  " + std::to_string(total);
    _wonText->text = total == 0 ? "" : std::to_string(total);
    const bool hasGrown = current > 0 && total > _totalCount;
    _effect->SetActive(false); // it begins anew each time
    _effect->SetActive(hasGrown);
    _totalCount = total;
}

float FreeSpinController::PlayEndFreespinEffect() {
    _effect->SetActive(false);
    _effect->SetActive(true);
    return kEndDelay;
}
