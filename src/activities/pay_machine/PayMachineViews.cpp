/*
 * An icon with a countdown and a billboard, which both pass a click on to the controller's static
 * TryPopTips and so need not know whether the event is still open.
 */
#include "activities/pay_machine/PayMachineViews.h"

#include "activities/pay_machine/PayMachineActivityController.h"
#include "framework/SimpleCountDown.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(PayMachineActivityEntrance, FIELD(_countDown), OPERATION(OnClick))
COMPONENT_TYPE(PayMachineBillboard)

void PayMachineActivityEntrance::SetTimerEndTime(std::uint64_t endTime) {
    _countDown->Init(endTime);
}

void PayMachineActivityEntrance::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    PayMachineActivityController::TryPopTips();
}

void PayMachineBillboard::OnBoardClick() {
    PayMachineActivityController::TryPopTips();
}
