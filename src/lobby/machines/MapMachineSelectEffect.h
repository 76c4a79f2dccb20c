#pragma once
#include "engine/view/TouchTarget.h"

// The entry of a machine glows for a while when a finger or the mouse comes over it.
class MapMachineSelectEffect : public engine::TouchTarget {
    COMPONENT(MapMachineSelectEffect, engine::TouchTarget)
public:
    void OnEnter() override;

private:
    engine::Ref<engine::Node> _currEffect; // made when it is first needed; hidden when its clip ends
};
