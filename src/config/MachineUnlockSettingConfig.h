#pragma once
#include "assets/SettingBundles.h"
#include "config/ConfigTable.h"
#include "tables/MachineUnlockSettingData.h"

// What the order of the lobby depends on.
struct LobbyPlayer {
    std::string currentMachine; // the normal machine that was played last
    std::function<bool(const std::string& machine)> isUnlocked;
    std::function<int(const std::string& machine)> favouriteIndex; // highest for the latest; -1 for others
};

// The machines of the lobby, what opens them and in which order they stand. The list has a bundle of its own,
// so that it can change without a new application; until that has come, the one that is built in counts.
class MachineUnlockSettingConfig : public ConfigTable<MachineUnlockSettingConfig, MachineUnlockSettingData> {
public:
    static constexpr const char* Name = "MachineUnlockSetting";
    static constexpr float DEFAULT_START_DELAY = 1, DEFAULT_PLAYAGAIN_DELAY = 15; // seconds
    static constexpr const char* BUNDLE_NAME = "machinesetting_3_43_0";
    static void Check(const std::vector<MachineUnlockSettingData>& rows, const TellMistake& tell);

    void Init();
    const SettingBundles& Assets() const { return _assets; }

    // Nobody reaches the level of a machine that is not in the table. Players have registered with a version.
    int GetUnlockLevel(std::string_view machineName, std::string_view registerVersion) const;
    int GetUnlockVipLevel(std::string_view machineName) const;
    bool IsVipMachine(std::string_view machineName) const {
        return IsOfType(machineName, MapMachineType::Vip);
    }
    bool IsTinyMachine(std::string_view machineName) const {
        return IsOfType(machineName, MapMachineType::Tiny);
    }
    bool IsNormalMachine(std::string_view machineName) const {
        return IsOfType(machineName, MapMachineType::Normal);
    }
    bool IsPayMachine(std::string_view machineName) const { // which an event brings for those who have paid
        const MachineUnlockSettingData* machine = GetMachineByName(machineName);
        return machine && machine->ShouldShowHandlerType == MachineShouldShowHandlerType::PayMachine;
    }

    int GetMachineIdByName(std::string_view machineName) const; // -1 for an unknown one
    std::string GetMachineNameById(int id) const;               // empty for an unknown one
    float GetMachineStartDelay(std::string_view machineName) const;
    float GetMachinePlayAgainDelay(std::string_view machineName) const;
    std::vector<std::string> GetLabels(std::string_view machineName) const;

    int GetMachineCount() const { return static_cast<int>(Rows().size()); }
    const MachineUnlockSettingData* GetMachineByName(std::string_view machineName) const {
        return Find(&MachineUnlockSettingData::Key, machineName);
    }

    std::vector<MachineUnlockSettingData>
    GetMachinesByShouldShowHandlerType(MachineShouldShowHandlerType type) const;
    static bool IsLastPlayMachine(std::string_view machineName);
    std::vector<std::string> GetLockedVipMachineList() const; // those that the player has not yet opened

    // The current machine, those that are always in front, open ones with the best first, locked ones, and at
    // last the machines of other rooms.
    std::vector<MachineUnlockSettingData> GetSortedDatas(const LobbyPlayer& player) const;

private:
    void UseBundle();
    bool IsOfType(std::string_view machineName, MapMachineType type) const;

    SettingBundles _assets{BUNDLE_NAME};
};
