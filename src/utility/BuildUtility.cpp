/*
 * Gives the version, build number and name of the running game.
 */
#include "utility/BuildUtility.h"

#include "BuildSettings.h"
#include "engine/core/World.h"

std::string BuildUtility::GetBundleVersion() {
    return BuildSettings::kVersion;
}

std::string BuildUtility::GetBundleMajorMinorVersion() {
    const std::string version = BuildSettings::kVersion;
    // In "3.43.0" the second point is at 4, which leaves "3.43"; with fewer points the whole
    // version stays.
    return version.substr(0, version.find('.', version.find('.') + 1));
}

std::string BuildUtility::GetVersionCode() {
    const std::string text = engine::World::Current().content.Read("versionCode.txt").value_or("0");
    // Line ends from the file would otherwise become part of the code.
    return text.substr(0, text.find_last_not_of("\r\n") + 1);
}

std::string BuildUtility::GetProjectName() {
    return "Slots";
}
