/*
 * Plays a glow over the entry, creating it on the first touch and using the same object again
 * afterwards.
 */
#include "lobby/machines/MapMachineSelectEffect.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(MapMachineSelectEffect)

void MapMachineSelectEffect::OnEnter() {
    if (!_currEffect) {
        // The end handler is added only here, so repeated touches don't pile up handlers.
        _currEffect = UIUtility::CreateObj("Effect/Prefab/FX_MapMachineGlow", &GetNode());
        _currEffect->Get<engine::Animator>()->onEnd.Add(
            this, [this](const std::string&) { _currEffect->SetActive(false); });
    }
    _currEffect->SetActive(false); // so that it begins anew
    _currEffect->SetActive(true);
}
