#pragma once
#include "core/spin/BasicSceneConfig.h"
#include "engine/core/Component.h"

#include <array>
#include <string>

namespace engine {
class Node;
} // namespace engine

class CoreMachine;

// What lights up behind the reels, on machines that have it: one effect that comes with good wins or bonus
// games, and one each for waiting, spinning and free spins.
class BackgroundEffects : public engine::Component {
    COMPONENT(BackgroundEffects, engine::Component)
public:
    void OnCreate() override;
    void ShowBackgroundEffect(bool isShown);
    void ShowBackgroundEffect(BackgroundType type); // Max shows none of them

private:
    void OnEnterMachine(const std::string& machine, CoreMachine&);
    void OnStartSpin();
    void OnEndSpin();
    void OnEndRound();
    engine::Step ShowDragon(); // on the second reel, before it turns again

    engine::Node* _effect = nullptr;
    std::array<engine::Node*, 3> _typedEffects{}; // by BackgroundType
    engine::StepHandle _start;
};
