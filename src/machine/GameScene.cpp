#include "machine/GameScene.h"

#include "engine/core/Node.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"

using namespace engine;

COMPONENT_TYPE(GameScene, FIELD(_machineTemplate), FIELD(_puzzleMachineParent))

void GameScene::OnStart() {
    Node* view = UIUtility::CreateObj(_machineTemplate, _puzzleMachineParent);
    MachineController::Instance().Init(*view->Get<PuzzleMachine>());
}

void GameScene::OnDestroy() {
    MachineController::Instance().OnExitMachine();
}
