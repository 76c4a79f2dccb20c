#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The seeds with which some machines begin, so that they are kind to whoever comes to them for the first
// time. They are shipped as lists in content/texts/MachineSeeds, and good only as long as the machine pays as
// it did when they were found.
namespace FirstSeeds {

// A new player wins back at least what the first 50 spins cost, with two great wins, and sees the machine's
// bonus game if it has one.
bool IsGood(const std::string& machine, std::uint32_t seed);

std::vector<std::uint32_t> Find(const std::string& machine, int count, std::uint32_t searchSeed);

} // namespace FirstSeeds
