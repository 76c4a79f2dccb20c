#include "engine/core/Preferences.h"

#include "engine/core/Files.h"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

using namespace engine;

namespace {

TEST(Preferences, OutlastTheRunAndSurviveDamage) {
    const std::string folder = testing::TempDir() + "preferences";
    const std::string file = folder + "/device.json";
    std::filesystem::remove_all(folder);
    {
        Preferences preferences;
        preferences.Open(file);
        preferences.SetText(
            "language",
            "T\xc3\xbcrk\xc3\xa7"
            "e \"1\"\n");
        preferences.SetInteger("seed", -9'007'199'254'740'993); // more digits than a double holds
        preferences.SetNumber("volume", 1);
        preferences.SetText("gone", "x");
        preferences.Remove("gone");
        preferences.SetNumber("nothing", std::nan("")); // a file cannot say that
    }
    Preferences preferences;
    preferences.Open(file);
    EXPECT_EQ(
        preferences.Text("language"),
        "T\xc3\xbcrk\xc3\xa7"
        "e \"1\"\n");
    EXPECT_EQ(preferences.Integer("seed"), -9'007'199'254'740'993);
    EXPECT_EQ(preferences.Number("volume", 0.5), 1);
    EXPECT_EQ(preferences.Integer("volume", 7), 7) << "a value of another type counts as missing";
    EXPECT_FALSE(preferences.Has("gone"));

    for (const char* damage : {"", "{\"volume\": 1", "[1, 2]", "{\"volume\": {}}", "\xff\xfe"}) {
        ASSERT_TRUE(ReplaceFile(file, damage));
        preferences.Open(file);
        EXPECT_FALSE(preferences.Has("volume")) << damage;
        preferences.SetNumber("volume", 0.25);
        preferences.Open(file);
        EXPECT_EQ(preferences.Number("volume"), 0.25) << "after " << damage;
    }
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1) << "nothing is left aside";
}

} // namespace
