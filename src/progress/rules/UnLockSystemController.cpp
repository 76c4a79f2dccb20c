/*
 * Decides which feature's guide may run and remembers which were begun. Entrances register in the
 * queue, NextSystem picks from it, TryGuideSystem marks the feature on the device and starts, and
 * OnOpenGuideSystem ends the guide and tells listeners. When a player's data is loaded, the marks
 * are compared with his progress.
 */
#include "progress/rules/UnLockSystemController.h"

#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/SystemUnLockHandler.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "userdata/UserDeviceLocalData.h"

#include <algorithm>
#include <iterator>

namespace {

// The enum's number is the place of the bit, so number 3 gives 8. Numbers must stay below 64, and
// changing one would give a stored mark to another feature.
std::uint64_t BitOf(SystemType type) {
    return std::uint64_t{1} << static_cast<int>(type);
}

} // namespace

UnLockSystemController::UnLockSystemController() {
    TovrelEventManager::instance().AddListener(this, &UnLockSystemController::OnUserDataLoad);
}

void UnLockSystemController::RemoveGuideQueue(SystemType type) {
    // Takes out all entries of that type, also if it was added more than once.
    std::erase(_regiestedSystem, type);
    OnOpenGuideSystem(type);
}

bool UnLockSystemController::TryGuideSystem(SystemType type) {
    if (_guidingSystem != SystemType::None || NextSystem() != type)
        return false;
    _guidingSystem = type;
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // Once marked, the feature drops out of NextSystem, so it can't be chosen a second time.
    device.GuidedSystem = device.GuidedSystem | BitOf(type);
    return true;
}

void UnLockSystemController::OnOpenGuideSystem(SystemType type) {
    // With no guide running _guidingSystem is None, so None would match and has to be ruled out by
    // itself.
    if (type == SystemType::None || _guidingSystem != type)
        return;
    // Cleared before the event, so that a listener may begin the next guide at once.
    _guidingSystem = SystemType::None;
    OnSystemOpen.Raise(type);
}

bool UnLockSystemController::IsGuidedSystem(SystemType type) const {
    return (UserDeviceLocalData::Instance().GuidedSystem & BitOf(type)) != 0;
}

bool UnLockSystemController::ShouldUnlockSystem(SystemType type) const {
    const SystemUnlockHandleData* data = UnLockSystemConfig::Instance().GetData(type);
    // A feature without a row is never unlocked here, whatever the level.
    return data &&
        UnLockSystemHandlerFactory::CreateUnlockHandler(data->UnlockTypes, data->UnlockParams)
            ->ShouldUnlockSystem();
}

SystemType UnLockSystemController::NextSystem() const {
    std::vector<SystemType> waiting;
    std::ranges::copy_if(_regiestedSystem, std::back_inserter(waiting), [this](SystemType type) {
        return !IsGuidedSystem(type) && ShouldUnlockSystem(type);
    });
    const auto first = std::ranges::min_element(waiting, {}, [](SystemType type) {
        // The row is there, because ShouldUnlockSystem let no feature without one into the list.
        // The lowest order wins; of equal ones, the first in the queue.
        return UnLockSystemConfig::Instance().GetData(type)->UnlockOrder;
    });
    return first == waiting.end() ? SystemType::None : *first;
}

// Another player may have come, who is not as far. His features lock again, and so does one whose guide is
// running.
void UnLockSystemController::OnUserDataLoad(const UserDataLoadEvent&) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    std::uint64_t guided = device.GuidedSystem;
    for (int number = 1; number < static_cast<int>(SystemType::Count); ++number) {
        const auto type = static_cast<SystemType>(number);
        // Marks are only taken away. If features need level 5 and level 20, a player of level 7
        // keeps the first mark and loses the second. Those without a row keep theirs.
        if (UnLockSystemConfig::Instance().GetData(type) && !ShouldUnlockSystem(type))
            guided &= ~BitOf(type);
    }
    device.GuidedSystem = guided;
    if (!IsGuidedSystem(_guidingSystem))
        _guidingSystem = SystemType::None;
}
