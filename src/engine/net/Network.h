#pragma once
#include <string>

namespace engine {

// Whether this computer is in a network that can lead to the server; one on the same computer needs none.
// Costs a question to the system. The game asks World::Current().application.isOnline instead.
bool HasNetworkFor(const std::string& serverUrl);

} // namespace engine
