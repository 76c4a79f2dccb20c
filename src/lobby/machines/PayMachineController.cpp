/*
 * Adds a second lock to the entry of a pay machine, driven by a state kept in UserBasicData.
 * ShowMachine does the usual work and then hands the state to PayMachineLock. When the unlocking
 * has played, the callback records Open, saves it and updates the view again.
 */
#include "lobby/machines/PayMachineController.h"

#include "activities/pay_machine/PayMachineActivityController.h"
#include "activities/pay_machine/rules/PayMachineActivity.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Graphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"

using namespace engine;

COMPONENT_TYPE(PayMachineLock, FIELD(_animator), CLIP_EVENT(OnUnlockEnd))
COMPONENT_TYPE(PayMachineController, FIELD(_payMachineLock), FIELD(_grayImages))

namespace {

constexpr Color kGray{128, 128, 128}, kWhite{255, 255, 255};

} // namespace

void PayMachineLock::UpdateView(PayMachineDisplayState state, Callback<> onUnlockEnd) {
    _onUnlockEnd = std::move(onUnlockEnd);
    _animator->SetInt("state", static_cast<int>(state));
    // Advancing by no time makes the animator take up the new state now and not at its next
    // update.
    _animator->Advance(0); // a machine that is open never shows a lock
}

void PayMachineController::ShowMachine() {
    MapMachineController::ShowMachine();
    InitMachineLockBehaviour();
}

void PayMachineController::OnClick() {
    // Asks for the recorded state, not the one on view: a machine whose unlocking is still held
    // back behind a window already takes taps like any other.
    if (State() != PayMachineDisplayState::Lock) {
        MapMachineController::OnClick();
        return;
    }
    AudioManager::PlaySound(AudioType::Click);
    PayMachineActivityController::TryPopTips();
}

void PayMachineController::InitMachineLockBehaviour() {
    PayMachineDisplayState state = State();
    // Only the view is held back and the record stays at Unlock. When all windows have closed, the
    // base class calls ShowMachine again and the lock can fall.
    if (state == PayMachineDisplayState::Unlock && WindowManager::Instance().IsThereOpeningWindow())
        state = PayMachineDisplayState::Lock; // the store covers it; the player is to see the lock fall
    _payMachineLock->UpdateView(state, [this] {
        UserBasicData& records = UserBasicData::Instance();
        (*records.PayMachineLockStateDic)[MachineName()] = static_cast<int>(PayMachineDisplayState::Open);
        records.Save();
        InitMachineLockBehaviour();
    });
    // Follows the state on view, so the pictures stay grey as long as the lock is shown closed.
    for (const auto& image : _grayImages)
        image->color = state == PayMachineDisplayState::Lock ? kGray : kWhite;
}

PayMachineDisplayState PayMachineController::State() const {
    const auto& states = UserBasicData::Instance().PayMachineLockStateDic.Get();
    const auto found = states.find(MachineName());
    // A machine without a record counts as Hide, so OnClick treats it as an ordinary one.
    return found == states.end() ? PayMachineDisplayState::Hide
                                 : static_cast<PayMachineDisplayState>(found->second);
}
