#pragma once
#include <string>

// The super offer: one package for players who have paid before but not for a week, priced near what they
// have spent in the last month. Each player can buy it once.
namespace SuperOfferManager {

// Whether this player may have it now. It stays away as long as the one-time offer can be had.
bool CheckBaseConditions();
std::string GetProductID();

} // namespace SuperOfferManager
