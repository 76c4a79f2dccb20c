#include "userdata/UserMachineData.h"

#include "core/spin/MachineSeedManager.h"
#include "userdata/SavedValues.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataFileController.h"
#include "userdata/UserDeviceLocalData.h"

void to_json(engine::Json& json, const MachineInfo& info) {
    json = {
        {"betCollectNumDict", info.BetCollectNumDict},
        {"spinCount", info.SpinCount},
        {"smallGameSpinCount", info.SmallGameSpinCount},
        {"CollectCoinsTag", info.CollectCoins},
        {"ExtraSeedTag", info.ExtraSeed}};
}

void from_json(const engine::Json& json, MachineInfo& info) {
    json.at("betCollectNumDict").get_to(info.BetCollectNumDict);
    json.at("spinCount").get_to(info.SpinCount);
    json.at("smallGameSpinCount").get_to(info.SmallGameSpinCount);
    json.at("CollectCoinsTag").get_to(info.CollectCoins);
    json.at("ExtraSeedTag").get_to(info.ExtraSeed);
}

MachineSeeds& MachineSeeds::operator=(const MachineSeeds& others) {
    for (auto& [machine, seed] : *this) {
        if (!others.contains(machine))
            seed = MachineSeedManager::GetRandomSeed(machine);
    }
    for (const auto& [machine, seed] : others)
        (*this)[machine] = seed;
    return *this;
}

UserMachineData::UserMachineData() : UserDataBase(Name) {
    Open();
}

std::string UserMachineData::GetFileName() const {
    return UserDataFileController::GetUserDataFileName(Name);
}

std::string UserMachineData::PartnerFileName() const {
    return UserDataFileController::GetUserDataFileName(UserBasicData::Name);
}

void UserMachineData::Save() {
    UserBasicData::Instance().Save();
}

std::uint32_t& UserMachineData::MachineSeed(const std::string& machine) {
    const auto [seed, isNew] = _machineSeeds->try_emplace(machine);
    if (isNew)
        seed->second = MachineSeedManager::GetRandomSeed(machine);
    return seed->second;
}

void UserMachineData::IncreaseSpinCount(const std::string& machine, SmallGameState state) {
    ++*TotalSpinCount;
    MachineInfo& info = (*_machineInfos)[machine];
    ++(state == SmallGameState::None ? info.SpinCount : info.SmallGameSpinCount);
}

void UserMachineData::SetBetCollectNum(const std::string& machine, std::uint64_t bet, int count) {
    (*_machineInfos)[machine].BetCollectNumDict[bet] = count;
}

void UserMachineData::SetCollectCoin(const std::string& machine, std::uint64_t coins) {
    (*_machineInfos)[machine].CollectCoins = coins;
}

float& UserMachineData::JackpotPoint() {
    return *UserDeviceLocalData::Instance().JackpotPoint;
}

const MachineInfo& UserMachineData::Find(const std::string& machine) const {
    static const MachineInfo kNone;
    const auto found = _machineInfos->find(machine);
    return found == _machineInfos->end() ? kNone : found->second;
}

int UserMachineData::GetBetCollectNum(const std::string& machine, std::uint64_t bet) const {
    const auto& counts = Find(machine).BetCollectNumDict;
    const auto found = counts.find(bet);
    return found == counts.end() ? 0 : found->second;
}

std::uint64_t UserMachineData::GetCollectCoin(const std::string& machine) const {
    return Find(machine).CollectCoins;
}

int UserMachineData::GetSpinCountOfMachine(const std::string& machine, SmallGameState state) const {
    const MachineInfo& info = Find(machine);
    return state == SmallGameState::None ? info.SpinCount : info.SmallGameSpinCount;
}

std::uint32_t& UserMachineData::MachineExtraSeed(const std::string& name) {
    const auto [info, isNew] = _machineInfos->try_emplace(name);
    if (isNew)
        info->second.ExtraSeed = MachineSeedManager::GetRandomSeed(name);
    return info->second.ExtraSeed;
}

bool UserMachineData::IsMachineUnlock(const std::string& machine) const {
    const auto found = _machineUnlocks->find(machine);
    return found != _machineUnlocks->end() && found->second;
}

void UserMachineData::SetMachineUnlock(const std::string& machine, bool unlock, bool save) {
    (*_machineUnlocks)[machine] = unlock;
    if (save)
        Save();
}

void UserMachineData::ReplaceMachines(const Machines& machines) {
    MachineSeeds seeds;
    _machineInfos->clear();
    for (const auto& [name, machine] : machines)
        std::tie((*_machineInfos)[name], seeds[name]) = machine;
    _machineSeeds = seeds;
}
