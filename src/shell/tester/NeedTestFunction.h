#pragma once
#include <string>
#include <vector>

// The commands of the tester console, which change the player's data at will.
namespace NeedTestFunction {

// Of an argument that doesn't read only the log tells. False if there is no such command.
bool Run(const std::string& command, const std::string& argument);
std::vector<std::string> Names(); // in the order of the list

} // namespace NeedTestFunction
