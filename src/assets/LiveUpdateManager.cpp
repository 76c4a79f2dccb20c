#include "assets/LiveUpdateManager.h"

#include "BuildSettings.h"
#include "assets/AssetManager.h"
#include "assets/LiveUpdateConfig.h"
#include "config/ConfigManager.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "utility/VersionUtility.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>
#include <optional>
#include <string_view>

using engine::IsFileName;
using engine::LogWarning;
using engine::ReadFile;
using engine::ReplaceFile;

namespace {

constexpr const char* kLiveUpdateVersionFileName = "LiveUpdateVersion";
constexpr const char* kABTestVersionFileName = "ABTestVersion";

std::string SaveDir() {
    return engine::World::Current().application.dataFolder + "/LiveUpdate/";
}

// Versions name folders.
bool IsVersion(const std::string& text) {
    return VersionUtility::GetVersionInfo(text) && text.find_first_not_of("0123456789.") == text.npos;
}

std::string ReadVersion(const char* file) {
    const std::string version = ReadFile(SaveDir() + file).value_or("");
    return IsVersion(version) ? version : "";
}

// Up to the first empty one.
std::vector<std::string_view> ReadLines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (const std::size_t length = std::min(text.find_first_of("\r\n"), text.size())) {
        lines.push_back(text.substr(0, length));
        text.remove_prefix(length);
        text.remove_prefix(text.starts_with("\r\n") ? 2 : !text.empty());
    }
    return lines;
}

// The first two parts of a line with commas; nothing without a comma.
std::optional<std::pair<std::string, std::string>> ReadPair(std::string_view line) {
    const std::size_t comma = line.find(',');
    if (comma == line.npos)
        return std::nullopt;
    const std::string_view rest = line.substr(comma + 1);
    return std::pair(std::string(line.substr(0, comma)), std::string(rest.substr(0, rest.find(','))));
}

std::map<std::string, std::string> ReadAssetMap(const std::string& text) {
    std::map<std::string, std::string> bundles;
    for (const std::string_view line : ReadLines(text)) {
        const auto entry = ReadPair(line);
        if (!entry)
            break;
        if (IsFileName(entry->second))
            bundles.insert(*entry);
        else
            LogWarning("AssetMap.txt: \"", entry->second, "\" is no bundle of this update");
    }
    return bundles;
}

BundleInfo ReadBundleInfo(const std::string& text) {
    const std::vector<std::string_view> lines = ReadLines(text);
    if (lines.empty())
        return {BuildSettings::kVersion, {}};
    BundleInfo info{std::string(lines[0]), {}};
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const auto entry = ReadPair(lines[i]);
        if (entry && IsFileName(entry->first))
            info.hashes[entry->first] = entry->second;
        else
            LogWarning("BundleInfo.txt: \"", lines[i], "\" names no bundle");
    }
    return info;
}

} // namespace

std::vector<std::string> BundleInfo::AssetBundleNames() const {
    std::vector<std::string> names;
    for (const auto& [name, hash] : hashes)
        names.push_back(name);
    return names;
}

void LiveUpdateManager::Init() {
    _abTestResourceVersion = ReadVersion(kABTestVersionFileName);
    _liveUpdateResourceVersion = ReadVersion(kLiveUpdateVersionFileName);
    const std::string folder = GetResourceSaveDir() + "/";
    const std::optional<std::string> assetMap = ReadFile(folder + LiveUpdateConfig::kAssetMapFileName);
    const std::optional<std::string> bundleInfo = ReadFile(folder + LiveUpdateConfig::kBundleInfoFileName);
    _assetMapDict = ReadAssetMap(assetMap.value_or(""));
    _bundleInfo = ReadBundleInfo(bundleInfo.value_or(""));
    _hasDownloadedAssetBundle = assetMap && bundleInfo;
}

bool LiveUpdateManager::Save(
    const std::string& assetMapText,
    const std::string& bundleInfoText,
    const std::map<std::string, std::string>& assetBundleBytes) {
    const BundleInfo info = ReadBundleInfo(bundleInfoText);
    const std::string& version = info.resourceVersion;
    if (!IsVersion(version)) {
        LogWarning("BundleInfo.txt: \"", version, "\" is no version; live update ignored");
        return false;
    }
    std::map<std::string, std::string> files = {
        {LiveUpdateConfig::kAssetMapFileName, assetMapText},
        {LiveUpdateConfig::kBundleInfoFileName, bundleInfoText}};
    for (const std::string& name : info.AssetBundleNames()) {
        const auto bytes = assetBundleBytes.find(name);
        if (bytes == assetBundleBytes.end() || !files.insert(*bytes).second) {
            LogWarning("BundleInfo.txt: there is no bundle ", name, "; live update ignored");
            return false;
        }
    }
    for (const auto& [name, bytes] : files) {
        if (!ReplaceFile(SaveDir() + version + "/" + name, bytes))
            return false;
    }
    // From here on the new content counts. A version for everybody ends that of a test group.
    const bool isABTest = std::ranges::count(version, '.') == 3;
    if ((!isABTest && !ReplaceFile(SaveDir() + kLiveUpdateVersionFileName, version)) ||
        !ReplaceFile(SaveDir() + kABTestVersionFileName, isABTest ? version : ""))
        return false;
    Init();
    AssetManager::Instance().TakeLiveUpdate();
    ConfigManager::Reload();
    return true;
}

std::string LiveUpdateManager::GetResourceVersion() const {
    if (!_abTestResourceVersion.empty())
        return _abTestResourceVersion;
    return _liveUpdateResourceVersion.empty() ? BuildSettings::kVersion : _liveUpdateResourceVersion;
}

bool LiveUpdateManager::IsResourceAvailable() const {
    return _hasDownloadedAssetBundle && ShouldUseResourceVersion(GetResourceVersion());
}

std::string LiveUpdateManager::GetUsingResourceVersion() const {
    return IsResourceAvailable() ? GetResourceVersion() : BuildSettings::kVersion;
}

std::string LiveUpdateManager::GetResourceSaveDir() const {
    return SaveDir() + GetResourceVersion();
}

bool LiveUpdateManager::ShouldUseResourceVersion(const std::string& version) const {
    return VersionUtility::CanVersionUpdate(BuildSettings::kVersion, version);
}

bool LiveUpdateManager::HasResourceVersionFolder(const std::string& pattern) const {
    std::error_code error; // no folder yet
    return std::ranges::any_of(std::filesystem::directory_iterator(SaveDir(), error), [&](const auto& entry) {
        return entry.is_directory() && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0;
    });
}
