/*
 * Ties the event to the lobby: it answers whether a machine may be shown there, keeps an icon
 * while the event's state is Lock, and opens the window with the tip. Init subscribes and then
 * calls FollowActivity, which fetches the open event and hooks into its state. A change of state,
 * a loaded scene and the opening or closing of the event all end in UpdateEntrance, which decides
 * anew from state and scene.
 */
#include "activities/pay_machine/PayMachineActivityController.h"

#include "activities/pay_machine/PayMachineViews.h"
#include "activities/pay_machine/rules/PayMachineActivity.h"
#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"

namespace {

// In the event's bundle.
constexpr const char *kEntrance = "Active_PayMachineActivityEntrance", *kTip = "Active_PayMachineTip";

} // namespace

void PayMachineActivityController::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PayMachineActivityController::OnActivityStateChange);
    events.AddListener(this, &PayMachineActivityController::OnLoadSceneFinished);
    MachineUnlockManager::Instance().RegisterMachineShouldShowHandler(
        MachineShouldShowHandlerType::PayMachine,
        [this](const std::string& machine, const std::string& param) {
            return CheckSpecialMachineShouldShow(machine, param);
        });
    // The event may have opened before the listeners were there, and then nothing would announce
    // it again.
    FollowActivity();
}

bool PayMachineActivityController::CheckSpecialMachineShouldShow(
    const std::string& machineName, const std::string& /*param*/) const {
    // GetActivityState gives -1 without an activity, so the test for more than 0 also guards the
    // pointer. At 0, which is Hide, no machine is shown either.
    const PayMachineInfo* machine =
        GetActivityState() > 0 ? _activity->GetPayMachineInfoByMachineName(machineName) : nullptr;
    // Asks the price and not the machine's own state, so a machine that is still locked is shown
    // too.
    return machine && UserBasicData::Instance().HasUserPaidOverDoller(machine->targetPrice);
}

int PayMachineActivityController::GetActivityState() const {
    return _activity ? static_cast<int>(_activity->ActivityState()) : -1;
}

void PayMachineActivityController::TryPopTips() {
    const auto* activity = ActivityManager::Opened<PayMachineActivity>();
    const engine::Node* window =
        activity ? PopWindowManager::Instance()->TryPopWindow(activity->PathOf(kTip)) : nullptr;
    if (window)
        window->Get<PopUpControler>()->Open();
}

void PayMachineActivityController::FollowActivity() {
    _activity = ActivityManager::Opened<PayMachineActivity>();
    if (_activity)
        _activity->onActivityStateChange = [this](PayMachineDisplayState) { UpdateEntrance(); };
    UpdateEntrance();
}

void PayMachineActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType::PayMachine)
        FollowActivity();
}

// Only in the lobby: the icons of other events take its place in machines.
void PayMachineActivityController::UpdateEntrance() {
    // The activity's state is the highest of all machines: with one at Lock and another at Unlock
    // it is Unlock, and the icon goes.
    const bool isLocked = _activity && _activity->ActivityState() == PayMachineDisplayState::Lock;
    if (!isLocked || ScenesController::GetCurrSceneName() != ScenesController::MainMapSceneName) {
        _entrance.Remove();
        return;
    }
    const ActivityData& data = _activity->ActivityData;
    _entrance.Show(_activity->PathOf(kEntrance), data.PriorityLevel);
    if (_entrance)
        _entrance->SetTimerEndTime(static_cast<std::uint64_t>(data.EndDate));
}
