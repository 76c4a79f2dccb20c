/*
 * Creates the effects that the machine's config names, then shows, hides or moves them on request.
 * Init has to run first, since the pointers are null until then. They stay null for effects
 * without a name, and calls for those do nothing.
 */
#include "machine/collecting/CollectEffectController.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

COMPONENT_TYPE(CollectEffectController)

void CollectEffectController::Init() {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const auto create = [this](const std::string& name) {
        return name.empty() ? nullptr : PuzzleEffectConfig::Create(&GetNode(), "Effect/Prefab/" + name);
    };
    // Not kept in a field, since nothing here switches it again once it is on.
    if (Node* always = create(basic.CollectAlwaysEffect))
        always->SetActive(true);
    _completeEffect = create(basic.CollectCompleteEffect);
    _hintEffect = create(basic.CollectHintEffect);
    _collectEffect = create(basic.CollectEffect);
}

void CollectEffectController::ShowCollectEffect(Vec2 place) {
    if (!_collectEffect)
        return;
    _collectEffect->SetWorldPosition(place);
    // Switching it off and on makes it start afresh at the new place, where a second
    // SetActive(true) alone would change nothing.
    _collectEffect->SetActive(false); // it may still show the one before
    _collectEffect->SetActive(true);
}

void CollectEffectController::ShowCompleteEffect(bool isShown) {
    if (_completeEffect)
        _completeEffect->SetActive(isShown);
}

void CollectEffectController::ShowCollectHintEffect(bool isShown) {
    if (_hintEffect)
        _hintEffect->SetActive(isShown);
}

// Only moves the hint; whether it is seen is up to ShowCollectHintEffect.
void CollectEffectController::UpdateCollectHintEffect(Vec2 place) {
    if (_hintEffect)
        _hintEffect->SetWorldPosition(place);
}
