#pragma once
#include "missions/rules/MissionCountHandler.h"
#include "missions/rules/MissionUnlockHandler.h"

// Missions and their conditions from the rows of a table.
namespace MissionFactory {

// Two lists of equal length, separated by ";": kinds by name or number, and a parameter for each. Null
// without kinds. Throws std::runtime_error if a bet, rank or number of spins doesn't read.
std::unique_ptr<MissionCountHandler>
CreateCountHandler(const std::string& kinds, const std::string& parameters);

std::unique_ptr<MissionUnlockHandler>
CreateUnlockHandler(const std::string& kinds, const std::string& parameters); // null without kinds

} // namespace MissionFactory
