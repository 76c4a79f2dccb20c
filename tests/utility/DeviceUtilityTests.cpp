/*
 * Puts a screen size or a preferences file into a TestGame and checks what the static
 * DeviceUtility calls answer. Those calls are handed no game, so each test builds its TestGame
 * before the first of them.
 */
#include "utility/DeviceUtility.h"

#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

TEST(DeviceUtility, TellsSquareAndLongScreensFromOthers) {
    TestGame game;
    struct Case {
        engine::Vec2 size;
        bool isSquare, isLong;
    };
    // Width divided by height separates the rows: 1.33 counts as square, 1.5, 1.78 and 2.0 as
    // neither, 2.165 and 2.167 as long.
    const Case cases[] = {
        {{1024, 768}, true, false},
        {{1500, 1000}, false, false},
        {{1920, 1080}, false, false},
        {{2160, 1080}, false, false},
        {{2436, 1125}, false, true},
        {{2340, 1080}, false, true},
    };
    for (const Case& c : cases) {
        game.world.screen.SetSize(c.size);
        EXPECT_EQ(DeviceUtility::IsIPadResolution(), c.isSquare) << c.size.x;
        EXPECT_EQ(DeviceUtility::IsIphoneXResolution(), c.isLong) << c.size.x;
    }
}

TEST(DeviceUtility, KeepsItsIdWithThePlayersData) {
    const std::string file = testing::TempDir() + "deviceid.json";
    // An id left by an earlier run would otherwise be read back.
    std::remove(file.c_str());
    std::string id;
    {
        TestGame game;
        game.world.preferences.Open(file);
        id = DeviceUtility::GetDeviceId();
        EXPECT_EQ(id.size(), 32u);
    }
    TestGame game;
    EXPECT_NE(DeviceUtility::GetDeviceId(), id) << "another device";
    // Opening the file brings the stored id back, although this game has already answered with
    // another.
    game.world.preferences.Open(file);
    EXPECT_EQ(DeviceUtility::GetDeviceId(), id);
}

TEST(DeviceUtility, KnowsWhatTheGameRunsOn) {
    const TestGame game;
    EXPECT_NE(DeviceUtility::GetDeviceModel(), "");
    EXPECT_TRUE(DeviceUtility::GetOperatingSystem().starts_with("Linux "))
        << DeviceUtility::GetOperatingSystem();
    EXPECT_GT(DeviceUtility::GetSystemMemorySize(), 100);
}

} // namespace
