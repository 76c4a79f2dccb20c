#pragma once
#include <functional>
#include <string>

// What the player has left in each machine, as the server keeps it: a table whose first row names the
// columns.
namespace UserMachineDataJSON {

std::string CreatDataDicJSON();
// What calling the result does. Throws std::exception if a value makes no sense.
std::function<void()> ReadJSONV2(const std::string& text);
std::function<void()> ReadJSONV1(const std::string& text); // of older versions; empty from all others

} // namespace UserMachineDataJSON
