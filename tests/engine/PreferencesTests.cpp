#include "engine/core/Preferences.h"

#include "engine/core/Files.h"

#include <gtest/gtest.h>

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
        preferences.SetText("gone", "x");
        preferences.Remove("gone");
    }
    Preferences preferences;
    preferences.Open(file);
    EXPECT_EQ(
        preferences.Text("language"),
        "T\xc3\xbcrk\xc3\xa7"
        "e \"1\"\n");
    EXPECT_FALSE(preferences.Has("gone"));

    for (const char* damage : {"", "{\"id\": \"a\"", "[1, 2]", "{\"id\": {}}", "\xff\xfe"}) {
        ASSERT_TRUE(ReplaceFile(file, damage));
        preferences.Open(file);
        EXPECT_FALSE(preferences.Has("id")) << damage;
        preferences.SetText("id", "b");
        preferences.Open(file);
        EXPECT_EQ(preferences.Text("id"), "b") << "after " << damage;
    }
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1) << "nothing is left aside";
}

TEST(Files, AreReadAsAWholeOrNotAtAll) {
    const std::string file = testing::TempDir() + "read";
    for (const std::size_t size : {0, 1, 1 << 16, 200'001}) {
        const std::string content(size, '\0');
        ASSERT_TRUE(ReplaceFile(file, content));
        EXPECT_EQ(ReadFile(file), content);
    }
    for (const char* unreadable : {"/proc/self/mem", "/proc/self", "/proc/self/none"}) // the first one opens
        EXPECT_FALSE(ReadFile(unreadable)) << unreadable;
}

} // namespace
