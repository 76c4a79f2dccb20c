#pragma once
#include <string>

// Writes every spin of a machine as a line of text, for testers who count by themselves.
namespace CoreMachineTest {

void TestAllMachines(const std::string& dataFolder);

// Replaces dataFolder/Test/NAME.txt; the spins are always the same.
void TestMachine(const std::string& dataFolder, const std::string& name, int count);

} // namespace CoreMachineTest
