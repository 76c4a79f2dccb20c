#pragma once
#include <cstdint>

class CoreMachine;

// Credits that machines of one common collection gather over many rounds.
namespace CollectedCredits {

// Empties a full meter and pays what it holds, both in one save, also while a round is under way: one that is
// cut off and played again neither loses nor repeats it. 0 before the meter is full.
std::uint64_t Pay(CoreMachine& machine);

} // namespace CollectedCredits
