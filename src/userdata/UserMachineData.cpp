#include "userdata/UserMachineData.h"

#include "core/spin/MachineSeedManager.h"
#include "userdata/UserBasicData.h"

UserMachineData::UserMachineData() : UserDataBase(Name) {
    Load();
}

std::string UserMachineData::PartnerFileName() const {
    return UserBasicData::Name;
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

bool UserMachineData::IsMachineUnlock(const std::string& machine) const {
    const auto found = _machineUnlocks->find(machine);
    return found != _machineUnlocks->end() && found->second;
}

void UserMachineData::SetMachineUnlock(const std::string& machine, bool unlock, bool save) {
    (*_machineUnlocks)[machine] = unlock;
    if (save)
        Save();
}
