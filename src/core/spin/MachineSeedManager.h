#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The seeds with which machines begin when a player enters them for the first time.
namespace MachineSeedManager {

// As the file MachineSeeds/M81_seeds lists them; empty if there is none.
std::vector<std::uint32_t> GetRandomSeeds(const std::string& machine);
std::uint32_t GetRandomSeed(const std::string& machine); // one of them, or any number

} // namespace MachineSeedManager
