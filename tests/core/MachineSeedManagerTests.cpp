/*
 * Checks how starting seeds are read from a machine's text file, one to a line, and how one of
 * them is picked. Lines that are no seed are logged and skipped, and a machine left without seeds
 * gets a random one.
 */
#include "core/spin/MachineSeedManager.h"

#include "engine/core/Log.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

TEST(MachineSeedManager, TakesSeedsFromTheMachinesFile) {
    TestGame game;
    std::vector<std::string> log;
    engine::SetLogSink([&](engine::LogLevel, const std::string& line) { log.push_back(line); });
    // Blanks, a carriage return and a plus sign are accepted. 4294967295 is the largest value of
    // 32 bits, so the next number is refused like -1 and x, while the empty line is passed over
    // silently.
    const std::map<std::string, std::string> files{
        {"MachineSeeds/M81_seeds.txt", "12\n\n 34 \r\nx\n+4294967295\n4294967296\n-1\n"},
        {"MachineSeeds/M82_seeds.txt", "nonsense\n"}};
    game.world.content.SetReader(ReadFrom(files));

    const std::vector<std::uint32_t> seeds = MachineSeedManager::GetRandomSeeds("M81");
    EXPECT_EQ(seeds, (std::vector<std::uint32_t>{12, 34, 4294967295}));
    // Counted before the calls below, which may read the file again and log more.
    EXPECT_EQ(log.size(), 3u) << "one line for each that is no seed";
    for (int i = 0; i < 20; ++i)
        EXPECT_NE(std::ranges::find(seeds, MachineSeedManager::GetRandomSeed("M81")), seeds.end());

    // Without seeds of its own a machine begins anywhere.
    for (const char* machine : {"M82", "M83"}) {
        EXPECT_TRUE(MachineSeedManager::GetRandomSeeds(machine).empty());
        EXPECT_NE(MachineSeedManager::GetRandomSeed(machine), MachineSeedManager::GetRandomSeed(machine));
        EXPECT_LT(MachineSeedManager::GetRandomSeed(machine), 1u << 31);
    }
}

} // namespace
