#include "machine/GameScene.h"

#include "config/MapSettingConfig.h"
#include "engine/core/Node.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "utility/ListUtility.h"

using namespace engine;

COMPONENT_TYPE(
    GameScene,
    FIELD(_oldMachinePrefab),
    FIELD(_newMachinePrefab),
    FIELD(_themeMachinePrefab),
    FIELD(_puzzleMachineParent))

void GameScene::OnStart() {
    MachineController& machine = MachineController::Instance();
    const MapSettingConfig& settings = MapSettingConfig::Instance();
    const bool isNew = ListUtility::Contains(settings.GetNewMachineGamePanelList(), machine.Name());
    const bool isTheme = ListUtility::Contains(settings.GetThemeMachineGamePanelList(), machine.Name());
    const std::string& prefab = isNew ? _newMachinePrefab : isTheme ? _themeMachinePrefab : _oldMachinePrefab;
    Node* view = UIUtility::CreateObj(prefab, _puzzleMachineParent);
    machine.Init(view->Get<PuzzleMachine>(), isNew || isTheme);
}

void GameScene::OnDestroy() {
    MachineController::Instance().OnExitMachine();
}
