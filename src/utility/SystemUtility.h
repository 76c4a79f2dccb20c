#pragma once

// What the game asks of the device while it runs.
namespace SystemUtility {

void EnableScreenSleep();  // as the player has set up the device
void DisableScreenSleep(); // the screen stays on, as when the machine spins by itself

void Set30FPS();
void Set60FPS();

} // namespace SystemUtility
