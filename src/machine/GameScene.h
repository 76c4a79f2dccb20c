#pragma once
#include "engine/core/Component.h"

#include <string>

// The scene in which a machine is played: it makes the view of the machine that was chosen. Machines of newer
// kinds can have a template of their own.
class GameScene : public engine::Component {
    COMPONENT(GameScene, engine::Component)
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    std::string _oldMachinePrefab;
    std::string _newMachinePrefab, _themeMachinePrefab; // of the machines that the settings list for them
    engine::Ref<engine::Node> _puzzleMachineParent;
};
