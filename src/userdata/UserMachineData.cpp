#include "userdata/UserMachineData.h"

#include "core/spin/MachineSeedManager.h"
#include "userdata/ArchiveMembers.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataFileController.h"
#include "userdata/UserDeviceLocalData.h"

void to_json(engine::Json& json, const MachineInfo& info) {
    json = {
        {"betCollectNumDict", archive::asPackedTexts.Write(info.BetCollectNumDict)},
        {"spinCount", info.SpinCount},
        {"smallGameSpinCount", info.SmallGameSpinCount},
        {"CollectCoinsTag", info.CollectCoins},
        {"ExtraSeedTag", info.ExtraSeed}};
}

void from_json(const engine::Json& json, MachineInfo& info) {
    info.BetCollectNumDict =
        archive::asPackedTexts.Read<decltype(info.BetCollectNumDict)>(json.value("betCollectNumDict", "{}"));
    info.SpinCount = json.value("spinCount", 0);
    info.SmallGameSpinCount = json.value("smallGameSpinCount", 0);
    info.CollectCoins = ReadChecked<std::uint64_t>(json.value("CollectCoinsTag", engine::Json(0)));
    info.ExtraSeed = json.value("ExtraSeedTag", std::uint32_t());
}

namespace {

constexpr std::tuple kOpenRoundMembers{
    Member{"bet", &OpenRound::Bet},
    Member{"ownBet", &OpenRound::OwnBet},
    Member{"specialMode", &OpenRound::SpecialMode},
    Member{"jackpotPoints", &OpenRound::JackpotPoints},
    Member{"isContinued", &OpenRound::IsContinued}};

} // namespace

void to_json(engine::Json& json, const OpenRound& round) {
    WriteMembers(json, round, kOpenRoundMembers);
}

void from_json(const engine::Json& json, OpenRound& round) {
    ReadMembers(json, round, kOpenRoundMembers);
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

void UserMachineData::BeginRound() {
    UserBasicData::Instance().BeginRound();
    UserDeviceLocalData::Instance().IsInRound = true;
}

void UserMachineData::EndRound() {
    UserBasicData::Instance().EndRound();
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.IsInRound = false;
    device.Save(); // the bet, and the points that jackpots cost
}

void UserMachineData::OnLoad() {
    if (const std::string paid = UserBasicData::Instance().TakePaidMachine(); !paid.empty()) {
        SetBetCollectNum(paid, 0, 0);
        SetCollectCoin(paid, 0);
    }
    if (!MachineInfoDict->empty())
        return;
    const std::map<std::uint64_t, int> older = UserBasicData::Instance().TakeBetCollectNumDictM6();
    if (!older.empty())
        (*MachineInfoDict)["M6"].BetCollectNumDict = older;
}

std::uint32_t& UserMachineData::MachineSeed(const std::string& machine) {
    const auto [seed, isNew] = MachineSeedDict->try_emplace(machine);
    if (isNew)
        seed->second = MachineSeedManager::GetRandomSeed(machine);
    return seed->second;
}

void UserMachineData::IncreaseSpinCount(const std::string& machine, SmallGameState state) {
    ++*TotalSpinCount;
    (*MachineInfoDict)[machine].IncreaseSpinCount(state);
}

void UserMachineData::SetBetCollectNum(const std::string& machine, std::uint64_t bet, int count) {
    (*MachineInfoDict)[machine].BetCollectNumDict[bet] = count;
}

void UserMachineData::SetCollectCoin(const std::string& machine, std::uint64_t coins) {
    (*MachineInfoDict)[machine].CollectCoins = coins;
}

float& UserMachineData::JackpotPoint() {
    return *UserDeviceLocalData::Instance().JackpotPoint;
}

const MachineInfo& UserMachineData::Find(const std::string& machine) const {
    static const MachineInfo kNone;
    const auto found = MachineInfoDict->find(machine);
    return found == MachineInfoDict->end() ? kNone : found->second;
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
    const auto [info, isNew] = MachineInfoDict->try_emplace(name);
    if (isNew)
        info->second.ExtraSeed = MachineSeedManager::GetRandomSeed(name);
    return info->second.ExtraSeed;
}

bool UserMachineData::IsMachineUnlock(const std::string& machine) const {
    const auto found = MachineUnlockDict->find(machine);
    return found != MachineUnlockDict->end() && found->second;
}

void UserMachineData::SetMachineUnlock(const std::string& machine, bool unlock, bool save) {
    (*MachineUnlockDict)[machine] = unlock;
    if (save)
        Save();
}
