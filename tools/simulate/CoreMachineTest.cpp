#include "tools/simulate/CoreMachineTest.h"

#include "tools/simulate/Simulation.h"

#include <filesystem>
#include <fstream>

void CoreMachineTest::TestAllMachines(const std::string& dataFolder) {
    TestMachine(dataFolder, "M1", 10000);
}

void CoreMachineTest::TestMachine(const std::string& dataFolder, const std::string& name, int count) {
    std::filesystem::create_directories(dataFolder + "/Test");
    // Emptied first, so that a machine that cannot be made leaves no old spins behind.
    std::ofstream file(dataFolder + "/Test/" + name + ".txt");
    Simulation simulation({.machine = name, .spins = count, .bet = 0});
    simulation.Run([&](const CoreSpinResult& result, std::uint32_t, std::uint32_t) {
        file << result.ToString() << '\n';
    });
}
