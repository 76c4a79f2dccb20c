#pragma once

// The player's profile, for whoever enters a machine from the lobby.
namespace SendProfileHelper {

void ForceSendProfile();

} // namespace SendProfileHelper
