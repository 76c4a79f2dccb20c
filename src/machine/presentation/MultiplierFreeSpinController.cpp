#include "machine/presentation/MultiplierFreeSpinController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "utility/NumberText.h"

using namespace engine;

COMPONENT_TYPE(MultiplierFreeSpinController, FIELD(_multiplier), FIELD(_effect))

void MultiplierFreeSpinController::SetMultiplier(float multiplier) {
    _multiplier->text = "X " + NumberText::Write(multiplier);
    _effect->SetActive(false); // it begins anew each time
    _effect->SetActive(multiplier > 1);
}
