#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
}

// Lets light pass over a machine's entry now and then, as often as the machine's row says.
class MapMachineAnimatorController : public engine::Component {
    COMPONENT(MapMachineAnimatorController, engine::Component)
public:
    void StartPlay(const std::string& machine);
    void OnEnable() override; // the entry comes back into view

private:
    engine::Step Play();

    engine::Ref<engine::Animator> _machineAnimator;
    std::string _machineName;
};
