#pragma once
#include <string>

// Which versions of the game have run on this device.
namespace VersionHelper {

void VersionProcessing(); // notes the version; the first run of another one is an update
void WriteVersion();      // to the history, once
bool IsVersionExist(const std::string& version);

} // namespace VersionHelper
