/*
 * Checks that versions compare number by number, so that 3.10.0 is above 3.9.9, and that an update
 * needs a higher version with the same first two numbers.
 */
#include "utility/VersionUtility.h"

#include <gtest/gtest.h>

using namespace VersionUtility;

namespace {

TEST(VersionUtility, ComparesNumbers) {
    const struct {
        const char *first, *second;
        bool isHigher, canUpdate;
    } cases[] = {
        {"3.43.0", "3.43.1", true, true},
        {"3.43.1", "3.43.1", false, false},
        {"3.43.2", "3.43.0", false, false},
        {"3.9.9", "3.10.0", true, false},
        {"4.0.0", "3.99.99", false, false},
        {"3.43.0", "3.43.5.1", true, true},
        {"3.43.0", "3.43", false, false},
        {"3.43.0", "3.43.", false, false},
        {"3.43.0", "3.43.1x", false, false},
        {"3.43.0", "", false, false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(IsVersionHigher(c.first, c.second), c.isHigher) << c.first << " " << c.second;
        EXPECT_EQ(CanVersionUpdate(c.first, c.second), c.canUpdate) << c.first << " " << c.second;
    }
    // The fourth number is read but not written.
    EXPECT_EQ(GetVersionString(*GetVersionInfo("3.43.0.7")), "3.43.0");
}

} // namespace
