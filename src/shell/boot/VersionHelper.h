#pragma once
#include <string>
#include <vector>

// Which versions of the game have run on this device.
namespace VersionHelper {

void WriteVersion(); // to the history, once
bool IsVersionExist(const std::string& version);
std::vector<std::string> GetAllVersion(); // the oldest first

} // namespace VersionHelper
