#pragma once
#include "core/spin/MachineRecords.h"
#include "core/spin/MachineSeedManager.h"
#include "framework/SimpleSingleton.h"

#include <map>

// What the player has left behind in each machine.
class UserMachineData : public SimpleSingleton<UserMachineData>, public MachineRecords {
public:
    std::uint32_t& MachineSeed(const std::string& machine) override {
        const auto [seed, isNew] = _seeds.try_emplace(machine);
        if (isNew)
            seed->second = MachineSeedManager::GetRandomSeed(machine);
        return seed->second;
    }
    void IncreaseSpinCount(const std::string&, SmallGameState) override {}
    void SetLastBetAmount(std::uint64_t) override {}
    void SetBetCollectNum(const std::string&, std::uint64_t, int) override {}
    void SetCollectCoin(const std::string&, std::uint64_t) override {}
    void Save() override {}

private:
    std::map<std::string, std::uint32_t> _seeds;
};
