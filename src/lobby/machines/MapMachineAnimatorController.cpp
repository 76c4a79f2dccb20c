/*
 * Fires the animator's Play trigger after the machine's start delay, then repeats it for as long
 * as the step runs. Between two triggers lie the length of the Idle clip and the machine's own
 * pause.
 */
#include "lobby/machines/MapMachineAnimatorController.h"

#include "config/MachineUnlockSettingConfig.h"
#include "engine/animation/Animator.h"

using namespace engine;

COMPONENT_TYPE(MapMachineAnimatorController, FIELD(_machineAnimator))

void MapMachineAnimatorController::StartPlay(const std::string& machine) {
    _machineName = machine;
    // Ends an earlier loop, or two would fire the same trigger.
    StopSteps();
    Start(Play());
}

void MapMachineAnimatorController::OnEnable() {
    if (!_machineName.empty())
        Start(Play());
}

Step MapMachineAnimatorController::Play() {
    const MachineUnlockSettingConfig& machines = MachineUnlockSettingConfig::Instance();
    co_await Seconds(machines.GetMachineStartDelay(_machineName));
    for (;;) {
        _machineAnimator->SetTrigger("Play");
        co_await Seconds(
            _machineAnimator->LengthOf("Idle") + machines.GetMachinePlayAgainDelay(_machineName));
    }
}
