/*
 * Lets a glow shine for 1.5 seconds on each entry. The effect is created once and reused, and the
 * old timer stops first, or it would hide the new glow too early.
 */
#include "lobby/MapMachineSelectEffect.h"

#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(MapMachineSelectEffect)

void MapMachineSelectEffect::OnEnter() {
    constexpr double kSeconds = 1.5;
    if (!currEffect)
        currEffect = UIUtility::CreateObj("Effect/Prefab/FX_MapMachineGlow", &GetNode());
    currCor.Stop();
    currEffect->SetActive(false); // so that it begins anew
    currEffect->SetActive(true);
    currCor = FrameTimer::Start(*this, kSeconds, [this] { currEffect->SetActive(false); });
}
