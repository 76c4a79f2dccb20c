/*
 * Gives one event entrance a place in the bar and shows a default object while there is none.
 * TryRegisterActivity moves the entrance into the container, UnRegisterActivity hands it over to
 * TempParent, and OnLateFrame sets the default object by whether _registedObj still has a node.
 * ShowTips gives the reason why a running event is locked, or else shows a tip for a short time.
 */
#include "lobby/BottomBarActivity.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UserLevelSystem.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(
    BottomBarActivity,
    FIELD(_activityContainer),
    FIELD(_defaultObject),
    FIELD(_defaultEntranceTips),
    FIELD(_showTipsTime),
    OPERATION(ShowTips))

namespace {

// What is said of an event that runs now, but not for players of this level. Empty without one.
std::string WhyLocked() {
    constexpr std::pair<ActivityType, SystemType> kEvents[] = {
        {ActivityType::NewBingo, SystemType::UnlockBingo},
        {ActivityType::NewSnakeLadder, SystemType::UnlockTreasure},
    };
    // The order decides: if both events are due and locked, only the description of the first is
    // given.
    for (const auto& [event, system] : kEvents) {
        const std::optional<ActivityData> due = ActivityManager::Instance().GetDueActivity(event);
        const SystemUnlockHandleData* row = UnLockSystemConfig::Instance().GetData(system);
        // With a limit of 10, level 9 is locked and level 10 is not. An event without a row is
        // passed over.
        if (due && row && UserLevelSystem::Instance().Level() < due->LevelLimit)
            return row->UnLockDescription;
    }
    return "";
}

} // namespace

bool BottomBarActivity::TryRegisterActivity(engine::Node* entrance) {
    if (!entrance || _registedObj)
        return false;
    _registedObj = entrance;
    entrance->SetParent(_activityContainer);
    // Only after the change of parent, so that position and scale are those within the container.
    UIUtility::ResetUIObject(entrance);
    return true;
}

void BottomBarActivity::UnRegisterActivity(engine::Node* entrance) {
    if (!entrance || entrance != _registedObj.Get())
        return;
    TempParent::Instance().StorageObject(entrance);
    _registedObj = nullptr;
}

// An entrance can also go by itself.
void BottomBarActivity::OnLateFrame() {
    _defaultObject->SetActive(!_registedObj);
}

void BottomBarActivity::ShowTips() {
    AudioManager::PlaySound(AudioType::Click);
    if (const std::string reason = WhyLocked(); !reason.empty()) {
        CommonTipsController::Instance().ShowTips(reason);
        return;
    }
    // A click while the tip is showing starts no second timer, so the tip keeps to its time from
    // the first click.
    if (_defaultEntranceTips->IsActiveSelf())
        return;
    _defaultEntranceTips->SetActive(true);
    FrameTimer::Start(*this, _showTipsTime, [this] { _defaultEntranceTips->SetActive(false); });
}
