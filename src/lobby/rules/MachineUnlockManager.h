#pragma once
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "tables/MachineUnlockSettingData.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct MachineUnlockEvent;

// Why a machine is open. Events open machines for as long as they run, each for a reason of its own.
enum class MachineUnlockReason {
    Lock = -2,
    Level = -1,
    Treasure = 0,
    Quest = 1,
    CashBackActivity = 29,
    Activity = 30
};

// Whether a machine may be played or shown, what it waits for, and which machines each room of the lobby has.
class MachineUnlockManager : public SimpleSingleton<MachineUnlockManager> {
public:
    static constexpr const char* kComingSoon = "comingsoon"; // stands for machines to come, and is never open

    void Init();

    bool CheckMachineUnlock(const std::string& machine) const;
    bool IsMachineUnlockByLevel(const std::string& machine) const;
    bool IsOpenFromTheStart(const std::string& machine) const; // to every player
    std::string GetLockText(const std::string& machine) const; // " Lv. 12" or "GOLD VIP"
    MachineUnlockReason GetMachineUnlockReason(const std::string& machine) const;
    // What will open it, and what to tell the player until then: nothing if the level is enough.
    MachineUnlockReason GetMachinePrepareUnlockReason(const std::string& machine, std::string& tip) const;

    void UnlockMachines(const std::vector<std::string>& machines, MachineUnlockReason reason);
    void LockMachines(const std::vector<std::string>& machines, MachineUnlockReason reason);
    // Announced, so that the lobby can say so beforehand.
    void PrepareToUnlockMachines(const std::vector<std::string>& machines, MachineUnlockReason reason);
    void PrepareToLockMachines(const std::vector<std::string>& machines, MachineUnlockReason reason);

    // Rows of the table can leave it to a feature whether their machine shows.
    using CheckMachineShouldShowHandler =
        std::function<bool(const std::string& machine, const std::string& parameter)>;
    bool CheckMachineShouldShow(const std::string& machine) const;
    void RegisterMachineShouldShowHandler(
        MachineShouldShowHandlerType type, CheckMachineShouldShowHandler handler);
    void UnRegisterMachineShouldShowHandler(MachineShouldShowHandlerType type);

    void InitMapMachineDic(); // anew, for what the player has reached and played by now
    const std::vector<std::string>& GetMachineNameListByType(MapMachineType type) {
        return _mapMachineDic[type];
    }

    // After a new level, the machine that the lobby should show; empty if there is none.
    std::string NewUnlockMachine;
    void UpdateMachineUnlockSelectPosition(int level);

private:
    using Reasons = std::map<std::string, std::uint32_t>; // a bit for each reason, by machine
    void HandleUnlock(const MachineUnlockEvent& event);

    Reasons _specialUnlockMachines, _prepareToUnlockMachines;
    std::map<MachineShouldShowHandlerType, CheckMachineShouldShowHandler> _machineShouldShowHandlerDict;
    std::map<MapMachineType, std::vector<std::string>> _mapMachineDic; // in the order of the lobby
};

namespace MachineUnlockUtility {

std::vector<std::string> MachinesUnlockedByLevel(int level);    // those that opened last first
std::string CheckHighestLevelUnlockMachine(int level);          // that it opens; empty if there is none
std::vector<std::string> NewUnlockVipMachineList(int vipLevel); // open, but not yet seen so

} // namespace MachineUnlockUtility
