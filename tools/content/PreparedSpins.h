#pragma once
#include "tools/content/Assets.h"

namespace content {

// Adds the sheets that nobody types: for each machine with prepared stops, what its spins pay in all, how
// often, and stops that show it. They follow from its strips, payouts and lines, and from what it is to
// return to players in each mode (ReturnToPlayer, LuckyReturnToPlayer and UnluckyReturnToPlayer in its Basic
// sheet).
void PrepareSpins(const Folders& folders, Assets& assets, std::vector<std::string>& problems);

} // namespace content
