#pragma once
#include <string>

// Which build of the game this is.
namespace BuildUtility {

std::string GetBundleVersion();           // "3.43.0", from settings/build.json
std::string GetBundleMajorMinorVersion(); // "3.43", the line that live updates belong to
std::string GetVersionCode();             // the number of the build; "0" if the content has none
std::string GetProjectName();             // as servers and analytics know the game

} // namespace BuildUtility
