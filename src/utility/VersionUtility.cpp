#include "utility/VersionUtility.h"

#include <charconv>

std::optional<VersionInfo> VersionUtility::GetVersionInfo(std::string_view version) {
    VersionInfo info;
    const char* at = version.data();
    const char* const end = at + version.size();
    for (int* number : {&info.major, &info.minor, &info.revision}) {
        const auto result = std::from_chars(at, end, *number);
        if (result.ec != std::errc() || (result.ptr != end && *result.ptr != '.'))
            return std::nullopt;
        at = result.ptr + (result.ptr != end);
    }
    return info;
}

std::string VersionUtility::GetVersionString(const VersionInfo& info) {
    return std::to_string(info.major) + "." + std::to_string(info.minor) + "." +
        std::to_string(info.revision);
}

bool VersionUtility::IsVersionHigher(std::string_view lowVer, std::string_view highVer) {
    const auto low = GetVersionInfo(lowVer), high = GetVersionInfo(highVer);
    return low && high && *low < *high;
}

bool VersionUtility::CanVersionUpdate(std::string_view version, std::string_view update) {
    const auto from = GetVersionInfo(version), to = GetVersionInfo(update);
    return from && to && from->major == to->major && from->minor == to->minor &&
        from->revision < to->revision;
}
