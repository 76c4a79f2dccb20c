#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

namespace {

struct Records : testing::Test {
    Records() {
        std::filesystem::remove_all(folder);
        engine::SetLogSink([](engine::LogLevel, const std::string&) {});
        Start();
    }
    ~Records() override { engine::SetLogSink({}); }

    void Start() { // the game, again
        game.reset();
        game.emplace();
        game->world.application.dataFolder = folder;
    }

    const std::string folder = testing::TempDir() + "records";
    std::optional<TestGame> game;
};

TEST_F(Records, AreInTheirFilesWhenASetterReturns) {
    EXPECT_FALSE(UserDeviceLocalData::Instance().HasDataFile);
    UserDeviceLocalData::Instance().IsSoundOn = false;
    UserDeviceLocalData::Instance().BetNumber = 500; // waits for the next save
    CreditsManager::Instance().SetCredits(1234);
    CreditsManager::Instance().AddCredits(1, CreditsChangeSource::Win, /*save=*/false);
    Start();
    EXPECT_TRUE(UserDeviceLocalData::Instance().HasDataFile);
    EXPECT_FALSE(UserDeviceLocalData::Instance().IsSoundOn);
    EXPECT_TRUE(UserDeviceLocalData::Instance().IsMusicOn) << "the default";
    EXPECT_EQ(UserDeviceLocalData::Instance().BetNumber, 0u);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 1234u);
}

TEST_F(Records, KeepTagsOfOtherVersions) {
    UserDeviceLocalData::Instance().Save();
    struct Newer : UserDataBase {
        Newer() : UserDataBase("UserDeviceLocalData") { Load(); }
        SavedAtOnce<int> Stars{*this, "StarsTag"};
    };
    Newer().Stars = 3;
    UserDeviceLocalData::Instance().Load();
    UserDeviceLocalData::Instance().IsSoundOn = false;
    EXPECT_EQ(Newer().Stars, 3);
}

// A kill can come between the two files of a save, or leave one of them damaged.
TEST_F(Records, OfAnAccountAndItsMachinesStayTogether) {
    const auto play = [](std::uint64_t credits, std::uint32_t seed) {
        UserMachineData::Instance().MachineSeed("M1") = seed;
        CreditsManager::Instance().SetCredits(credits);
    };
    const auto expect = [](std::uint64_t credits, std::uint32_t seed) {
        EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
        EXPECT_EQ(UserMachineData::Instance().MachineSeed("M1"), seed);
    };
    play(100, 1);
    play(200, 2);
    const auto machines = engine::ReadFile(folder + "/UserMachineData");
    const auto olderMachines = engine::ReadFile(folder + "/UserMachineData.old");
    play(300, 3);
    engine::ReplaceFile(folder + "/UserMachineData", *machines); // as if this half had never been written
    engine::ReplaceFile(folder + "/UserMachineData.old", *olderMachines);
    Start();
    expect(200, 2);

    play(400, 4);
    play(500, 5);
    engine::ReplaceFile(folder + "/UserBasicData", "half a fi");
    Start();
    expect(400, 4);
    play(600, 6);
    Start();
    expect(600, 6);
}

TEST_F(Records, StayDeletedInThisRun) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.IsSoundOn = false;
    device.DeleteFile();
    device.IsMusicOn = false;
    EXPECT_FALSE(std::filesystem::exists(folder + "/UserDeviceLocalData"));
    EXPECT_FALSE(device.Load());
    EXPECT_TRUE(device.IsSoundOn) << "the default again";
}

} // namespace
