#pragma once
#include "core/spin/MachineRecords.h"
#include "framework/SimpleSingleton.h"
#include "userdata/UserDataBase.h"

#include <nlohmann/json_fwd.hpp>

#include <map>

// What the player has done in a machine.
struct MachineInfo {
    std::map<std::uint64_t, int> BetCollectNumDict; // collected at each bet
    int SpinCount = 0, SmallGameSpinCount = 0;      // in bonus games
    std::uint64_t CollectCoins = 0;
    std::uint32_t ExtraSeed = 0; // of a second generator

    friend bool operator==(const MachineInfo&, const MachineInfo&) = default;
    friend void to_json(nlohmann::ordered_json& json, const MachineInfo& info);
    friend void from_json(const nlohmann::ordered_json& json, MachineInfo& info);
};

// The states of generators by machine. That of an open machine writes to its entry, so entries stay where
// they are, also when those of another account take their place.
struct MachineSeeds : std::map<std::string, std::uint32_t> {
    MachineSeeds() = default;
    MachineSeeds(const MachineSeeds&) = default;
    MachineSeeds& operator=(const MachineSeeds& others);
};

// What the player has left behind in each machine.
class UserMachineData : public UserDataBase, public SimpleSingleton<UserMachineData>, public MachineRecords {
public:
    static constexpr const char* Name = "UserMachineData";
    UserMachineData();
    void Save() override; // with the player's account: credits and seeds belong together

    std::uint32_t& MachineSeed(const std::string& machine) override;
    void IncreaseSpinCount(const std::string& machine, SmallGameState state) override;
    void SetLastBetAmount(std::uint64_t bet) override { _lastBetAmount = bet; }
    void SetBetCollectNum(const std::string& machine, std::uint64_t bet, int count) override;
    void SetCollectCoin(const std::string& machine, std::uint64_t coins) override;

    float& JackpotPoint() override; // kept on this device

    // 0 if the machine was played before it was first asked for.
    std::uint32_t& MachineExtraSeed(const std::string& name) override;

    int GetBetCollectNum(const std::string& machine, std::uint64_t bet) const override;
    std::uint64_t GetCollectCoin(const std::string& machine) const override;
    int GetSpinCountOfMachine(const std::string& machine, SmallGameState state) const;
    std::uint64_t LastBetAmount() const { return _lastBetAmount; } // of this run

    bool IsMachineUnlock(const std::string& machine) const; // as it was last seen
    void SetMachineUnlock(const std::string& machine, bool unlock, bool save);

    // For the server's copy.
    using Machines = std::map<std::string, std::pair<MachineInfo, std::uint32_t>>; // with their seeds
    const std::map<std::string, MachineInfo>& MachineInfos() const { return _machineInfos; }
    void ReplaceMachines(const Machines& machines);

    Saved<int> TotalSpinCount{*this, "TotalSpinCount"};
    Saved<std::string> CurrentMachine{*this, "CurrentMachine"}; // last entered
    Saved<std::string> CurrentNormalMachine{*this, "CurrentNormalMachine"};

private:
    std::string GetFileName() const override;
    std::string PartnerFileName() const override;
    const MachineInfo& Find(const std::string& machine) const; // an empty one for an unknown machine

    Saved<MachineSeeds> _machineSeeds{*this, "MachineSeedDict"};
    Saved<std::map<std::string, MachineInfo>> _machineInfos{*this, "MachineInfo"};
    Saved<std::map<std::string, bool>> _machineUnlocks{*this, "MachineUnlock"};
    std::uint64_t _lastBetAmount = 0;
};
