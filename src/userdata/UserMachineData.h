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

    void IncreaseSpinCount(SmallGameState state) {
        ++(state == SmallGameState::None ? SpinCount : SmallGameSpinCount);
    }

    friend bool operator==(const MachineInfo&, const MachineInfo&) = default;
    friend void to_json(nlohmann::ordered_json& json, const MachineInfo& info);
    friend void from_json(const nlohmann::ordered_json& json, MachineInfo& info);
};

// A round that has begun and hasn't been saved with what it wins. If the game ends now it begins anew, by
// itself, when the player next comes to its machine. The next start leads there, but only once: a round that
// ends the game, or never ends itself, would lock the player out.
struct OpenRound {
    std::uint64_t Bet = 0;
    std::uint64_t OwnBet = 0; // to which the player returns after a free round; 0 for none
    int SpecialMode = 0;      // of the machine
    float JackpotPoints = 0;  // see JackpotWinManager::RoundPoints
    bool IsContinued = false; // it has begun anew

    friend bool operator==(const OpenRound&, const OpenRound&) = default;
    friend void to_json(nlohmann::ordered_json& json, const OpenRound& round);
    friend void from_json(const nlohmann::ordered_json& json, OpenRound& round);
};

// The states of generators by machine. That of an open machine writes to its entry, so entries stay where
// they are, also when those of another account take their place.
struct MachineSeeds : std::map<std::string, std::uint32_t> {
    MachineSeeds() = default;
    MachineSeeds(const MachineSeeds&) = default;
    MachineSeeds& operator=(const MachineSeeds& others);
};

// Of this run only.
struct UserTempData : SimpleSingleton<UserTempData> {
    std::uint64_t LastBetAmount = 0;
};

// What the player has left behind in each machine. Reads the UserBasicData when it is made.
class UserMachineData : public UserDataBase, public SimpleSingleton<UserMachineData>, public MachineRecords {
public:
    static constexpr const char* Name = "UserMachineData";
    UserMachineData();
    void Save() override; // with the player's account: credits and seeds belong together

    std::uint32_t& MachineSeed(const std::string& machine) override;
    void IncreaseSpinCount(const std::string& machine, SmallGameState state) override;
    void SetLastBetAmount(std::uint64_t bet) override { UserTempData::Instance().LastBetAmount = bet; }
    void SetBetCollectNum(const std::string& machine, std::uint64_t bet, int count) override;
    void SetCollectCoin(const std::string& machine, std::uint64_t coins) override;

    float& JackpotPoint() override; // kept on this device

    void BeginRound() override;
    void EndRound() override;

    // 0 if the machine was played before it was first asked for.
    std::uint32_t& MachineExtraSeed(const std::string& name) override;

    int GetBetCollectNum(const std::string& machine, std::uint64_t bet) const override;
    std::uint64_t GetCollectCoin(const std::string& machine) const override;
    int GetSpinCountOfMachine(const std::string& machine, SmallGameState state) const;

    bool IsMachineUnlock(const std::string& machine) const; // as it was last seen
    void SetMachineUnlock(const std::string& machine, bool unlock, bool save);

    Saved<int> TotalSpinCount{*this, "TotalSpinCount"};
    Saved<std::string> CurrentMachine{*this, "CurrentMachine"}; // last entered
    Saved<std::string> CurrentNormalMachine{*this, "CurrentNormalMachine"};
    Saved<MachineSeeds> MachineSeedDict{*this, "MachineSeedDict"};
    Saved<std::map<std::string, MachineInfo>> MachineInfoDict{*this, "MachineInfo"};
    Saved<std::map<std::string, bool>> MachineUnlockDict{*this, "MachineUnlock"};
    // By machine. More than one if a machine had to be downloaded again and the player went to another.
    Saved<std::map<std::string, OpenRound>> OpenRounds{*this, "OpenRounds"};

private:
    std::string GetFileName() const override;
    std::string PartnerFileName() const override;
    void OnLoad() override;
    const MachineInfo& Find(const std::string& machine) const; // an empty one for an unknown machine
};
