/*
 * Checks that the short version is the beginning of the full one, and that the version code comes
 * from a content file.
 */
#include "utility/BuildUtility.h"

#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

TEST(BuildUtility, KnowsTheVersionAndTheNumberOfTheBuild) {
    TestGame game;
    const std::string line = BuildUtility::GetBundleMajorMinorVersion();
    EXPECT_EQ(std::ranges::count(line, '.'), 1);
    EXPECT_TRUE(BuildUtility::GetBundleVersion().starts_with(line + '.'));

    std::map<std::string, std::string> files{{"versionCode.txt", "34300\n"}};
    game.world.content.SetReader(ReadFrom(files));
    EXPECT_EQ(BuildUtility::GetVersionCode(), "34300");
    // The reader sees the emptied map, and a missing file gives "0".
    files.clear();
    EXPECT_EQ(BuildUtility::GetVersionCode(), "0");
}

} // namespace
