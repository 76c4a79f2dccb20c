#pragma once
#include <string>

class CoreMachine;
class CoreSpinResult;

// What reports of spins say in words.
namespace TrackEventUtility {

std::string ConstructTriggerString(const CoreSpinResult& result); // "Payout", "Collect-3/5"
// The bonus game that the spin belongs to or has started; "None" for none.
std::string ConstructSmallGameType(CoreMachine& machine, const CoreSpinResult& result);

} // namespace TrackEventUtility
