/*
 * Shows or hides one picture together with the decoration that Init creates for it, or the picture
 * alone where there is no decoration.
 */
#include "machine/collecting/CompassSymbol.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

COMPONENT_TYPE(CompassSymbol, FIELD(_compass))

void CompassSymbol::Init(const std::string& effect) {
    _effect = PuzzleEffectConfig::Create(&GetNode(), effect);
}

void CompassSymbol::Show(bool isShown) {
    _compass->GetNode().SetActive(isShown);
    if (_effect)
        _effect->SetActive(isShown);
}
