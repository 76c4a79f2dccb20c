#include "machine/presentation/SpinButtonHandler.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"

COMPONENT_TYPE(
    SpinButtonHandler,
    FIELD(_normalSprite),
    FIELD(_pressedSprite),
    FIELD(_autoNormalSprite),
    FIELD(_autoPressedSprite))

void SpinButtonHandler::SetState(SpinMode state) {
    const bool isAuto = state == SpinMode::Auto;
    GetNode().Get<engine::Image>()->sprite = isAuto ? _autoNormalSprite : _normalSprite;
    GetNode().Get<engine::Button>()->pressedSprite = isAuto ? _autoPressedSprite : _pressedSprite;
}
