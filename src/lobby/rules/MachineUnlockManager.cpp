#include "lobby/rules/MachineUnlockManager.h"

#include "config/LocalizationConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/MapSettingConfig.h"
#include "core/spin/CoreDefine.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <algorithm>
#include <bit>

namespace {

constexpr int kReasonCount = 31;
// From this state on a machine of the event for paying players is open. The next one only says that the
// player has seen its lock fall.
constexpr int kReleased = 2;

int UnlockLevelOf(const std::string& machine) {
    return MachineUnlockSettingConfig::Instance().GetUnlockLevel(
        machine, UserBasicData::Instance().RegisterVersion.Get());
}

bool IsVip(const std::string& machine) {
    return MachineUnlockSettingConfig::Instance().IsVipMachine(machine);
}

std::uint32_t Find(const std::map<std::string, std::uint32_t>& reasons, const std::string& machine) {
    const auto found = reasons.find(machine);
    return found == reasons.end() ? 0 : found->second;
}

void Set(
    std::map<std::string, std::uint32_t>& reasons,
    const std::vector<std::string>& machines,
    MachineUnlockReason reason,
    bool value) {
    const std::uint32_t bit = 1u << static_cast<int>(reason);
    for (const std::string& machine : machines) {
        std::uint32_t& bits = reasons[machine];
        bits = value ? bits | bit : bits & ~bit;
    }
}

bool IsSpecial(MachineUnlockReason reason) {
    return static_cast<int>(reason) >= 0 && static_cast<int>(reason) < kReasonCount;
}

} // namespace

void MachineUnlockManager::Init() {
    TovrelEventManager::instance().AddListener(this, &MachineUnlockManager::HandleUnlock);
    InitMapMachineDic();
}

bool MachineUnlockManager::CheckMachineUnlock(const std::string& machine) const {
    const UserBasicData& player = UserBasicData::Instance();
    const auto state = player.PayMachineLockStateDic->find(machine);
    if (state != player.PayMachineLockStateDic->end() && state->second < kReleased)
        return false;
    return player.IsPayUser() || IsMachineUnlockByLevel(machine) ||
        Find(_specialUnlockMachines, machine) != 0;
}

bool MachineUnlockManager::IsMachineUnlockByLevel(const std::string& machine) const {
    if (IsVip(machine)) {
        const UserBasicData& player = UserBasicData::Instance();
        return player.IsAllVipMachineUnlock || player.IsSuperVIP ||
            VIPSystem::Instance().Level() >=
            MachineUnlockSettingConfig::Instance().GetUnlockVipLevel(machine);
    }
    return UserLevelSystem::Instance().Level() >= UnlockLevelOf(machine);
}

bool MachineUnlockManager::IsOpenFromTheStart(const std::string& machine) const {
    return !IsVip(machine) && UnlockLevelOf(machine) <= 1;
}

std::string MachineUnlockManager::GetLockText(const std::string& machine) const {
    if (!IsVip(machine))
        return " Lv. " + std::to_string(UnlockLevelOf(machine));
    return VIPSystem::LevelTitle(MachineUnlockSettingConfig::Instance().GetUnlockVipLevel(machine));
}

MachineUnlockReason MachineUnlockManager::GetMachineUnlockReason(const std::string& machine) const {
    const bool isOpenByLevel = IsMachineUnlockByLevel(machine);
    std::uint32_t reasons = Find(_specialUnlockMachines, machine);
    if (isOpenByLevel) // which the player has earned; the event adds nothing
        reasons &= ~(1u << static_cast<int>(MachineUnlockReason::Activity));
    if (reasons != 0)
        return static_cast<MachineUnlockReason>(std::countr_zero(reasons));
    return isOpenByLevel ? MachineUnlockReason::Level : MachineUnlockReason::Lock;
}

MachineUnlockReason
MachineUnlockManager::GetMachinePrepareUnlockReason(const std::string& machine, std::string& tip) const {
    tip.clear();
    if (GetMachineUnlockReason(machine) == MachineUnlockReason::Level)
        return MachineUnlockReason::Level;
    const LocalizationConfig& texts = LocalizationConfig::Instance();
    const std::string level = std::to_string(UnlockLevelOf(machine));
    if (const std::uint32_t reasons = Find(_prepareToUnlockMachines, machine)) {
        const int reason = std::countr_zero(reasons);
        tip = texts.GetValue("specialLock" + std::to_string(reason) + "_tip", level);
        return static_cast<MachineUnlockReason>(reason);
    }
    if (IsVip(machine)) {
        const int vipLevel = MachineUnlockSettingConfig::Instance().GetUnlockVipLevel(machine);
        tip = texts.GetValue("vipMachineLock_tip", std::to_string(vipLevel));
    } else {
        tip = texts.GetValue("machineLock_tip", level);
    }
    return MachineUnlockReason::Level;
}

void MachineUnlockManager::UnlockMachines(
    const std::vector<std::string>& machines, MachineUnlockReason reason) {
    if (!IsSpecial(reason))
        return;
    Set(_specialUnlockMachines, machines, reason, true);
    TovrelEventManager::instance().Raise(AskUnlockMachineEvent{machines});
}

void MachineUnlockManager::LockMachines(
    const std::vector<std::string>& machines, MachineUnlockReason reason) {
    if (IsSpecial(reason))
        Set(_specialUnlockMachines, machines, reason, false);
}

void MachineUnlockManager::PrepareToUnlockMachines(
    const std::vector<std::string>& machines, MachineUnlockReason reason) {
    if (IsSpecial(reason))
        Set(_prepareToUnlockMachines, machines, reason, true);
}

void MachineUnlockManager::PrepareToLockMachines(
    const std::vector<std::string>& machines, MachineUnlockReason reason) {
    if (IsSpecial(reason))
        Set(_prepareToUnlockMachines, machines, reason, false);
}

bool MachineUnlockManager::CheckMachineShouldShow(const std::string& machine) const {
    if (machine == kComingSoon)
        return true;
    const MachineUnlockSettingData* row = MachineUnlockSettingConfig::Instance().GetMachineByName(machine);
    if (!row || row->ShouldShowHandlerType == MachineShouldShowHandlerType::Default)
        return row != nullptr;
    const auto handler = _machineShouldShowHandlerDict.find(row->ShouldShowHandlerType);
    return handler != _machineShouldShowHandlerDict.end() &&
        handler->second(machine, row->ShouldShowHandlerParam);
}

void MachineUnlockManager::RegisterMachineShouldShowHandler(
    MachineShouldShowHandlerType type, CheckMachineShouldShowHandler handler) {
    _machineShouldShowHandlerDict[type] = std::move(handler);
}

void MachineUnlockManager::UnRegisterMachineShouldShowHandler(MachineShouldShowHandlerType type) {
    _machineShouldShowHandlerDict.erase(type);
}

void MachineUnlockManager::InitMapMachineDic() {
    const std::vector<std::string>& favourites = UserBasicData::Instance().FavouriteMachines;
    const LobbyPlayer player{
        .currentMachine = UserMachineData::Instance().CurrentNormalMachine,
        .isUnlocked = [this](const std::string& machine) { return CheckMachineUnlock(machine); },
        .favouriteIndex =
            [&](const std::string& machine) {
                const auto found = std::ranges::find(favourites, machine);
                return found == favourites.end() ? -1 : static_cast<int>(found - favourites.begin());
            },
    };
    _mapMachineDic.clear();
    for (const MachineUnlockSettingData& row : MachineUnlockSettingConfig::Instance().GetSortedDatas(player))
        _mapMachineDic[row.MapMachineType].push_back(row.Key);
    const bool hasTinyRoom = MapSettingConfig::Instance().IsTinyMachineRoomEnable();
    _mapMachineDic[hasTinyRoom ? MapMachineType::Tiny : MapMachineType::Normal].push_back(kComingSoon);
}

void MachineUnlockManager::HandleUnlock(const MachineUnlockEvent&) {
    UpdateMachineUnlockSelectPosition(UserLevelSystem::Instance().Level());
}

void MachineUnlockManager::UpdateMachineUnlockSelectPosition(int level) {
    const std::string machine = MachineUnlockUtility::CheckHighestLevelUnlockMachine(level);
    if (!UserMachineData::Instance().IsMachineUnlock(machine))
        NewUnlockMachine = machine;
}

std::vector<std::string> MachineUnlockUtility::MachinesUnlockedByLevel(int level) {
    std::vector<std::string> machines;
    for (const std::string_view name : CoreDefine::AllMachineNames) {
        const std::string machine(name);
        const int unlockLevel = UnlockLevelOf(machine);
        if (!IsVip(machine) && unlockLevel > 0 && unlockLevel <= level)
            machines.push_back(machine);
    }
    std::ranges::stable_sort(machines, std::greater(), UnlockLevelOf);
    return machines;
}

std::string MachineUnlockUtility::CheckHighestLevelUnlockMachine(int level) {
    const std::vector<std::string> machines = MachinesUnlockedByLevel(level);
    return machines.empty() ? "" : machines.front();
}

std::vector<std::string> MachineUnlockUtility::NewUnlockVipMachineList(int vipLevel) {
    std::vector<std::string> machines;
    for (const std::string_view name : CoreDefine::AllMachineNames) {
        const std::string machine(name);
        if (IsVip(machine) && !UserMachineData::Instance().IsMachineUnlock(machine) &&
            MachineUnlockSettingConfig::Instance().GetUnlockVipLevel(machine) <= vipLevel)
            machines.push_back(machine);
    }
    return machines;
}
