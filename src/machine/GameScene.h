#pragma once
#include "engine/core/Component.h"

#include <string>

// The scene in which a machine is played: it makes the view of the machine that was chosen.
class GameScene : public engine::Component {
    COMPONENT(GameScene, engine::Component)
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    std::string _machineTemplate;
    engine::Ref<engine::Node> _puzzleMachineParent;
};
