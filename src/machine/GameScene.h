#pragma once
#include "engine/core/Component.h"

#include <string>

// The scene in which a machine is played: it makes the view of the machine that was chosen. Machines with a
// face of their own need a template of their own; the settings list them.
class GameScene : public engine::Component {
    COMPONENT(GameScene, engine::Component)
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    std::string _oldMachinePrefab;
    std::string _newMachinePrefab;   // of PuzzleMachineChangeSkin
    std::string _themeMachinePrefab; // of PuzzleMachineThemeSkin
    engine::Ref<engine::Node> _puzzleMachineParent;
};
