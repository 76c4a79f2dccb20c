/*
 * Answers questions about the machines of the lobby: when they unlock, their ids, labels and
 * delays, and the order in which they are shown. Init subscribes to asset changes, and each change
 * reloads the rows and has MachineUnlockManager build its map again. Most getters find one row by
 * name and fall back to a fixed value for an unknown machine. GetSortedDatas gives each row a sort
 * key from PlaceOf and returns copies in that order.
 */
#include "config/MachineUnlockSettingConfig.h"

#include "assets/TextAsset.h"
#include "core/spin/CoreDefine.h"
#include "engine/core/Files.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "userdata/UserMachineData.h"
#include "utility/StringParsing.h"
#include "utility/VersionUtility.h"

namespace {

// The level of an unknown machine: the highest int, so that in a comparison practically no player
// reaches it.
constexpr int kNever = std::numeric_limits<int>::max();

// The labels that bring a machine forward; the first matters most. They come with the list of machines.
std::vector<std::string> SortingLabels() {
    // Lower case, because PlaceOf compares with labels in lower case. Without the asset, "hot" and
    // then "act" count.
    const auto config = engine::World::Current().content.Find<TextAsset>("SortingConfig.txt");
    return StringUtility::ParseToArray<std::string>(engine::ToLower(config ? config->text : "hot,act"));
}

// The lower of two comes first in the lobby.
std::vector<int> PlaceOf(
    const MachineUnlockSettingData& machine,
    const LobbyPlayer& player,
    const std::vector<std::string>& sortingLabels) {
    // Places compare like words, number by number, so the first number sets the group: the current
    // machine, those always in front, unlocked ones, locked ones, and last those of another map
    // type. The order of these tests matters: a machine that is always in front stays there even
    // if it is locked.
    if (machine.Key == player.currentMachine)
        return {0};
    if (machine.AlwaysFront)
        return {1};
    if (machine.MapMachineType != MapMachineType::Normal)
        return {4};
    if (!player.isUnlocked(machine.Key))
        return {3};
    const std::string labels = engine::ToLower(machine.Label);
    // Gives false, so 0, for a machine that has the label, which puts it before those that give 1.
    const auto hasNot = [&](const std::string& label) { return labels.find(label) == labels.npos; };
    // New machines come first, then those with a higher favourite index, then the sorting labels
    // decide in turn. A new machine with favourite index 3 and "act" but not "hot" gets {2, 0, -3,
    // 1, 0}.
    std::vector<int> place{2, hasNot("new"), -player.favouriteIndex(machine.Key)};
    std::ranges::transform(sortingLabels, std::back_inserter(place), hasNot);
    return place;
}

} // namespace

// Machines are looked up both by Key and by Id, so neither may repeat; each row of a repeated pair
// is reported.
void MachineUnlockSettingConfig::Check(
    const std::vector<MachineUnlockSettingData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        if (std::ranges::count(rows, rows[row].Key, &MachineUnlockSettingData::Key) > 1)
            tell(row, "Key", "each machine has one row");
        if (std::ranges::count(rows, rows[row].Id, &MachineUnlockSettingData::Id) > 1)
            tell(row, "Id", "each machine has a number of its own");
    }
}

void MachineUnlockSettingConfig::Init() {
    // Subscribes before Init, so that a change announced during Init isn't missed.
    _assets.onChange.Add(this, &MachineUnlockSettingConfig::UseBundle);
    _assets.Init();
}

void MachineUnlockSettingConfig::UseBundle() {
    // Must come first, so that the manager finds the new rows when it builds its map.
    Reload();
    MachineUnlockManager::Instance().InitMapMachineDic();
}

int MachineUnlockSettingConfig::GetUnlockLevel(
    std::string_view machineName, std::string_view registerVersion) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    if (!machine)
        return kNever;
    // Players without a registered version count as old and get Val.
    const bool isOld = registerVersion.empty() || VersionUtility::IsVersionHigher(registerVersion, "2.34.0");
    return isOld ? machine->Val : machine->NewUserUnlockLevel;
}

int MachineUnlockSettingConfig::GetUnlockVipLevel(std::string_view machineName) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine ? machine->UnlockVipLv : kNever;
}

int MachineUnlockSettingConfig::GetMachineIdByName(std::string_view machineName) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine ? machine->Id : -1;
}

// The way back from GetMachineIdByName; an unknown id gives an empty name.
std::string MachineUnlockSettingConfig::GetMachineNameById(int id) const {
    const MachineUnlockSettingData* machine = Find(&MachineUnlockSettingData::Id, id);
    return machine ? machine->Key : "";
}

float MachineUnlockSettingConfig::GetMachineStartDelay(std::string_view machineName) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine ? machine->StarDelay : DEFAULT_START_DELAY;
}

float MachineUnlockSettingConfig::GetMachinePlayAgainDelay(std::string_view machineName) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine ? machine->PlayAgainDelay : DEFAULT_PLAYAGAIN_DELAY;
}

// Labels keep the case of the table here, unlike in sorting. An empty cell gives an empty list.
std::vector<std::string> MachineUnlockSettingConfig::GetLabels(std::string_view machineName) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine && !machine->Label.empty() ? StringUtility::Split(machine->Label)
                                              : std::vector<std::string>();
}

// Returns copies, which stay valid when the table is loaded again.
std::vector<MachineUnlockSettingData>
MachineUnlockSettingConfig::GetMachinesByShouldShowHandlerType(MachineShouldShowHandlerType type) const {
    std::vector<MachineUnlockSettingData> machines;
    std::ranges::copy_if(Rows(), std::back_inserter(machines), [type](const auto& machine) {
        return machine.ShouldShowHandlerType == type;
    });
    return machines;
}

bool MachineUnlockSettingConfig::IsLastPlayMachine(std::string_view machineName) {
    return machineName == *UserMachineData::Instance().CurrentNormalMachine;
}

// Goes through the names known to the code, not the rows of the table, and so keeps the order of
// that list.
std::vector<std::string> MachineUnlockSettingConfig::GetLockedVipMachineList() const {
    std::vector<std::string> machines;
    for (const std::string_view machine : CoreDefine::AllMachineNames) {
        if (IsVipMachine(machine) && !UserMachineData::Instance().IsMachineUnlock(std::string(machine)))
            machines.emplace_back(machine);
    }
    return machines;
}

std::vector<MachineUnlockSettingData>
MachineUnlockSettingConfig::GetSortedDatas(const LobbyPlayer& player) const {
    // Sorts pointers beside their places, so that no rows are moved; the rows are copied once the
    // order is known.
    std::vector<std::pair<std::vector<int>, const MachineUnlockSettingData*>> places;
    const std::vector<std::string> sortingLabels = SortingLabels();
    for (const MachineUnlockSettingData& machine : Rows())
        places.emplace_back(PlaceOf(machine, player, sortingLabels), &machine);
    // Stable, so machines with equal places, such as all locked ones with {3}, keep the order of
    // the table. The projection returns a reference to avoid copying a vector for each comparison.
    std::ranges::stable_sort(
        places, {}, [](const auto& place) -> const auto& { return place.first; });
    std::vector<MachineUnlockSettingData> sorted;
    for (const auto& [place, machine] : places)
        sorted.push_back(*machine);
    return sorted;
}

// False for an unknown machine, whatever the type.
bool MachineUnlockSettingConfig::IsOfType(std::string_view machineName, MapMachineType type) const {
    const MachineUnlockSettingData* machine = GetMachineByName(machineName);
    return machine && machine->MapMachineType == type;
}
