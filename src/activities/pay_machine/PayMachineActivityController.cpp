#include "activities/pay_machine/PayMachineActivityController.h"

#include "activities/pay_machine/PayMachineViews.h"
#include "activities/pay_machine/rules/PayMachineActivity.h"
#include "activities/rules/ActivityManager.h"
#include "events/ActivityEvents.h"
#include "events/SceneEvents.h"
#include "framework/TempParent.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"

namespace {

// In the event's bundle.
constexpr const char *kEntrance = "Active_PayMachineActivityEntrance", *kTip = "Active_PayMachineTip";

PayMachineActivity* OpenedActivity() {
    return ActivityManager::Instance().GetOpenedActivity<PayMachineActivity>(ActivityType::PayMachine);
}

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
    ActivityOpen();
}

bool PayMachineActivityController::CheckSpecialMachineShouldShow(
    const std::string& machineName, const std::string& /*param*/) const {
    const PayMachineInfo* machine =
        GetActivityState() > 0 ? _activity->GetPayMachineInfoByMachineName(machineName) : nullptr;
    return machine && UserBasicData::Instance().HasUserPaidOverDoller(machine->targetPrice);
}

int PayMachineActivityController::GetActivityState() const {
    return _activity ? static_cast<int>(_activity->ActivityState()) : -1;
}

void PayMachineActivityController::TryPopTips() {
    const PayMachineActivity* activity = OpenedActivity();
    const engine::Node* window =
        activity ? PopWindowManager::Instance()->TryPopWindow(activity->PathOf(kTip)) : nullptr;
    if (window)
        window->Get<PopUpControler>()->Open();
}

void PayMachineActivityController::ActivityOpen() {
    _activity = OpenedActivity();
    if (!_activity)
        return;
    TryShowEntrance();
    _activity->onActivityStateChange = [this](PayMachineDisplayState state) {
        OnPayMachineActivityStateChange(state);
    };
}

void PayMachineActivityController::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType != ActivityType::PayMachine)
        return;
    _activity = nullptr;
    HideEntrance();
    if (event.IsOpening)
        ActivityOpen();
}

void PayMachineActivityController::OnPayMachineActivityStateChange(PayMachineDisplayState state) {
    if (state == PayMachineDisplayState::Lock)
        TryShowEntrance();
    else
        HideEntrance();
}

void PayMachineActivityController::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    PlaceEntrance(event.SceneName);
}

void PayMachineActivityController::TryShowEntrance() {
    if (_entrance || _activity->ActivityState() != PayMachineDisplayState::Lock)
        return;
    _entrance = UIUtility::CreateObj(_activity->PathOf(kEntrance));
    if (!_entrance)
        return;
    _entrance->Get<PayMachineActivityEntrance>()->SetTimerEndTime(
        static_cast<std::uint64_t>(_activity->ActivityData.EndDate));
    TempParent::Instance().StorageObject(_entrance);
    PlaceEntrance(ScenesController::GetCurrSceneName());
}

// Only in the lobby: the icons of other events take its place in machines.
void PayMachineActivityController::PlaceEntrance(const std::string& scene) {
    if (!_entrance)
        return;
    if (scene == ScenesController::MainMapSceneName)
        PopWindowManager::Instance()->RegisteActivityEntranceObject(
            _entrance, _activity->ActivityData.PriorityLevel);
    else
        PopWindowManager::Instance()->UnregisteActivityEntranceObject(_entrance);
}

void PayMachineActivityController::HideEntrance() {
    if (!_entrance)
        return;
    PopWindowManager::Instance()->UnregisteActivityEntranceObject(_entrance);
    _entrance->Destroy();
    _entrance = nullptr;
}
