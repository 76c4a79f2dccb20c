#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>

struct VersionInfo {
    int major = 0, minor = 0, revision = 0;
    friend auto operator<=>(const VersionInfo&, const VersionInfo&) = default;
};

// Versions such as "3.43.0". Further numbers, as of content for a test group, do not count when comparing.
namespace VersionUtility {

std::optional<VersionInfo> GetVersionInfo(std::string_view version); // nothing for other texts
std::string GetVersionString(const VersionInfo& info);

bool IsVersionHigher(std::string_view lowVer, std::string_view highVer); // the second than the first

// Whether the second is a later revision of the first, so that its content fits the same application.
bool CanVersionUpdate(std::string_view version, std::string_view update);

} // namespace VersionUtility
