#include "lobby/machines/MapMachineSelectEffect.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(MapMachineSelectEffect)

void MapMachineSelectEffect::OnEnter() {
    if (!currEffect) {
        currEffect = UIUtility::CreateObj("Effect/Prefab/FX_MapMachineGlow", &GetNode());
        currEffect->Get<engine::Animator>()->onEnd.Add(
            this, [this](const std::string&) { currEffect->SetActive(false); });
    }
    currEffect->SetActive(false); // so that it begins anew
    currEffect->SetActive(true);
}
