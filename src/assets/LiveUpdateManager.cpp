/*
 * Fetches newer content, tries it, stores it in the data folder and takes up what is stored there.
 * StartLiveUpdate starts the LiveUpdate coroutine, which asks for a version, downloads the two
 * lists and then the bundles, and hands them to Save; End sets the state and raises the event.
 * Save writes the files first and the version names last, then Use calls Init, which reads them
 * back from disk, so new content is taken up the same way as after a restart. Init must have run
 * before StartLiveUpdate, since the versions it sets decide whether an offer is newer.
 */
#include "assets/LiveUpdateManager.h"

#include "BuildSettings.h"
#include "assets/AssetManager.h"
#include "assets/ContentTrial.h"
#include "assets/LiveUpdateConfig.h"
#include "config/ConfigManager.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "net/NetWorkHelper.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"
#include "utility/EncryptUtility.h"
#include "utility/VersionUtility.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>
#include <optional>
#include <string_view>

using engine::Bundle;
using engine::IsFileName;
using engine::Json;
using engine::LogWarning;
using engine::ReadFile;
using engine::ReplaceFile;
using engine::Step;

namespace {

constexpr const char* kLiveUpdateVersionFileName = "LiveUpdateVersion";
constexpr const char* kABTestVersionFileName = "ABTestVersion";
constexpr const char* kRefusedVersionFileName = "RefusedVersion";
constexpr double kTimeLimit = 10;      // seconds, for each request
constexpr double kSilentTimeLimit = 3; // for the first, if the server hasn't even told the time
constexpr int kBundleTryCount = 3;

std::string SaveDir() {
    return engine::World::Current().application.dataFolder + "/LiveUpdate/";
}

// Versions name folders.
bool IsVersion(const std::string& text) {
    // The second test lets just digits and dots through, so no slash gets into a path that is
    // built from a version.
    return VersionUtility::GetVersionInfo(text) && text.find_first_not_of("0123456789.") == text.npos;
}

std::string ReadVersion(const char* file) {
    const std::string version = ReadFile(SaveDir() + file).value_or("");
    // A missing file, an empty one and one with other text all give "", which means that no such
    // version is stored.
    return IsVersion(version) ? version : "";
}

// Up to the first empty one.
std::vector<std::string_view> ReadLines(std::string_view text) {
    std::vector<std::string_view> lines;
    // min turns npos into the length of the rest, so a last line without a line break counts too.
    // At an empty line or the end of the text the length is 0, which ends the loop.
    while (const std::size_t length = std::min(text.find_first_of("\r\n"), text.size())) {
        lines.push_back(text.substr(0, length));
        text.remove_prefix(length);
        // "\r\n" has to go as one break: if just the "\r" went, the next line would seem empty and
        // the rest would be lost. At the end of the text nothing is removed.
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
    // If there is no second comma, find gives npos and substr takes the whole rest: "a,b" and
    // "a,b,c" both give "a" and "b".
    return std::pair(std::string(line.substr(0, comma)), std::string(rest.substr(0, rest.find(','))));
}

std::map<std::string, std::string> ReadAssetMap(const std::string& text) {
    std::map<std::string, std::string> bundles;
    for (const std::string_view line : ReadLines(text)) {
        const auto entry = ReadPair(line);
        // A line without a comma ends the map, while one with an unusable bundle name is just
        // passed over. If a path comes twice, insert keeps the first entry.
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
    // An empty list stands for the application's own version without bundles.
    if (lines.empty())
        return {BuildSettings::kVersion, {}};
    BundleInfo info{std::string(lines[0]), {}};
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const auto entry = ReadPair(lines[i]);
        // A line such as "ui," is accepted with an empty hash, and IsIntact then takes the
        // bundle's bytes as they are. If a bundle comes twice, the later hash counts.
        if (entry && IsFileName(entry->first))
            info.hashes[entry->first] = entry->second;
        else
            LogWarning("BundleInfo.txt: \"", lines[i], "\" names no bundle");
    }
    return info;
}

// What the server has for this application.
struct Offer {
    std::string version, abVersion, folder;

    // A later application may be able to use what this one refuses.
    std::string Refusal() const {
        return version + "." + abVersion + " for " + std::string(BuildSettings::kVersion);
    }
};

// Without these members there is nothing new.
std::optional<Offer> ReadOffer(const Json& reply) {
    // A member that is missing or no string reads as "", so an odd reply counts as no offer
    // instead of throwing.
    const auto text = [&](const char* key) {
        const auto member = reply.find(key);
        return member != reply.end() && member->is_string() ? member->get<std::string>() : "";
    };
    const std::string main = text("MainVersion"), sub = text("SubVersion"), url = text("BaseUrl");
    if (main.empty() || sub.empty() || url.empty())
        return std::nullopt;
    const std::string abVersion = text("AbVersion");
    // Without a test group the last part is 0: for application 3.43 the folder ends in
    // "/3.43.0/Android/", for test group 1 in "/3.43.1/Android/".
    const std::string group =
        BuildUtility::GetBundleMajorMinorVersion() + "." + (abVersion.empty() ? "0" : abVersion);
    const std::string slash = url.ends_with('/') ? "" : "/";
    return Offer{main + "." + sub, abVersion, url + slash + group + "/Android/"};
}

// Without a hash any bytes will do.
bool IsIntact(const std::string& bytes, const std::string& hash) {
    return hash.empty() || EncryptUtility::GetSha256Text(bytes) == hash;
}

// Brings the file, or nothing if no try succeeds.
Step Download(std::string url, std::string hash, int tryCount, engine::Pending<std::string> file) {
    // The parameters are copies, because the coroutine goes on after the caller's temporary texts
    // are gone.
    while (tryCount-- > 0) {
        engine::WebRequest request(url);
        request.SetTimeLimit(kTimeLimit);
        // In a line of its own: g++ 12 ruins texts that are made beside co_await.
        const bool hasCome = co_await request.Send();
        // Damaged bytes use up a try just as a failed connection does.
        if (hasCome && IsIntact(request.Body(), hash)) {
            LogUtility::Log("Success to connect ", url);
            file.Complete(request.Body());
            co_return;
        }
        LogWarning("Error to connect: ", url, ", ", hasCome ? "it has arrived damaged" : request.Error());
    }
    // The waiting side has to be woken after a failure too. It takes an empty text as failure, so
    // an empty body counts as one.
    file.Complete("");
}

} // namespace

std::vector<std::string> BundleInfo::AssetBundleNames() const {
    std::vector<std::string> names;
    for (const auto& [name, hash] : hashes)
        names.push_back(name);
    return names;
}

void LiveUpdateManager::Init() {
    _content = {};
    _bundleInfo = {};
    _abTestResourceVersion = ReadVersion(kABTestVersionFileName);
    _liveUpdateResourceVersion = ReadVersion(kLiveUpdateVersionFileName);
    _hasDownloadedAssetBundle = false;
    // The test group's version goes first. Once one has opened, the other keeps its name but is
    // not opened. One that fails to open is cleared, so GetResourceVersion falls back to the next
    // and the same version can be offered again.
    for (std::string* version : {&_abTestResourceVersion, &_liveUpdateResourceVersion}) {
        if (version->empty() || _hasDownloadedAssetBundle)
            continue;
        _hasDownloadedAssetBundle = Open(*version);
        if (!_hasDownloadedAssetBundle) {
            LogWarning("live update ", *version, " is damaged, so it doesn't count");
            version->clear();
        }
    }
    // This changes the map in memory; AssetMap.txt on disk stays as it came.
    if (IsResourceAvailable())
        ContentTrial::LeaveOutFaults(_content);
}

bool LiveUpdateManager::Open(const std::string& version) {
    const std::string folder = SaveDir() + version + "/";
    const std::optional<std::string> assetMap = ReadFile(folder + LiveUpdateConfig::kAssetMapFileName);
    const std::optional<std::string> bundleInfo = ReadFile(folder + LiveUpdateConfig::kBundleInfoFileName);
    if (!assetMap || !bundleInfo)
        return false;
    _bundleInfo = ReadBundleInfo(*bundleInfo);
    _content = {ReadAssetMap(*assetMap), {}};
    for (const auto& [name, hash] : _bundleInfo.hashes) {
        const std::optional<std::string> bytes = ReadFile(folder + name);
        // The hash is compared before the bundle is opened, and a null handle from Bundle::Open
        // counts as damage too.
        if (!bytes || !IsIntact(*bytes, hash) || !(_content.bundles[name] = Bundle::Open(folder + name)))
            return false;
    }
    return true;
}

void LiveUpdateManager::StartLiveUpdate() {
    // Set before anything starts, since End can run within this call and its result must not be
    // overwritten.
    _state = LiveUpdateState::Updating;
    if (NetWorkHelper::NetworkCanReach()) {
        _steps.Start(LiveUpdate());
    } else {
        LogUtility::Log("No network, skip live update");
        End(false);
    }
}

Step LiveUpdateManager::LiveUpdate() {
    std::optional<Json> reply;
    const Json question = {
        {"ProjectName", BuildUtility::GetProjectName()},
        {"MainVersion", BuildUtility::GetBundleMajorMinorVersion()},
        {"DeviceId", DeviceUtility::GetDeviceId()},
        {"Platform", "android"}};
    const Callback<const Json&> onReply = [&reply](const Json& answer) { reply = answer; };
    const Callback<const Json*> onError = [](const Json*) {};
    const double limit = NetworkTimeHelper::Instance().IsServerTimeGetted() ? kTimeLimit : kSilentTimeLimit;
    co_await NetWorkHelper::UniversalNetCall(limit, "get_version", question, onReply, onError);
    // onError does nothing, so a failed call shows just by the reply that is still empty.
    if (!reply)
        co_return End(false);
    const std::optional<Offer> offer = ReadOffer(*reply);
    if (!offer)
        co_return End(true);
    // This comes before the versions are compared: with the file emptied, Init clears the test
    // version, and the offer is measured against the version for everybody.
    if (offer->abVersion.empty() && !_abTestResourceVersion.empty()) { // the player has left the test group
        ReplaceFile(SaveDir() + kABTestVersionFileName, "");
        Use();
    }
    if (!ShouldUseResourceVersion(offer->version) ||
        !VersionUtility::IsVersionHigher(GetResourceVersion(), offer->version) ||
        ReadFile(SaveDir() + kRefusedVersionFileName) == offer->Refusal()) {
        LogUtility::Log("No need to live update");
        co_return End(true);
    }

    engine::StepHost downloads; // those that are still on their way end with this step
    const engine::Pending<std::string> resourceInfo;
    // One try and no hash, since the hashes of the bundles are inside this very file.
    downloads.Start(Download(offer->folder + LiveUpdateConfig::kResourceInfoFileName, "", 1, resourceInfo));
    co_await resourceInfo;
    const auto lists = Bundle::Open(LiveUpdateConfig::kResourceInfoFileName, resourceInfo.Value());
    const auto assetMap = lists ? lists->Read(LiveUpdateConfig::kAssetMapFileName) : std::nullopt;
    const auto bundleInfo = lists ? lists->Read(LiveUpdateConfig::kBundleInfoFileName) : std::nullopt;
    if (!assetMap || !bundleInfo)
        co_return End(false);

    std::map<std::string, engine::Pending<std::string>> files;
    const BundleInfo info = ReadBundleInfo(*bundleInfo);
    // All downloads start before the first is awaited, so they run side by side. files[name]
    // creates the result that Download completes and the next loop waits for.
    for (const auto& [name, hash] : info.hashes)
        downloads.Start(Download(offer->folder + name, hash, kBundleTryCount, files[name]));
    std::map<std::string, std::string> bundles;
    for (const auto& [name, file] : files) {
        co_await file;
        // One missing bundle ends the whole update, and nothing has been written yet.
        if (file.Value().empty())
            co_return End(false);
        bundles[name] = file.Value();
    }
    const LiveUpdateSave result = Save(*assetMap, *bundleInfo, bundles);
    // Just a refusal is remembered. After NoSpace the same offer may be downloaded again, as there
    // may be room by then.
    if (result == LiveUpdateSave::Refused)
        ReplaceFile(SaveDir() + kRefusedVersionFileName, offer->Refusal());
    End(result == LiveUpdateSave::Done);
}

void LiveUpdateManager::End(bool isWell) {
    // The state is set first, so that listeners of the event already see the result in State().
    _state = isWell ? LiveUpdateState::Success : LiveUpdateState::Fail;
    (isWell ? LiveUpdateSuccessEvent : LiveUpdateFailEvent).Raise();
}

void LiveUpdateManager::Use() {
    Init();
    AssetManager::Instance().TakeLiveUpdate();
    ConfigManager::Reload();
}

LiveUpdateSave LiveUpdateManager::Save(
    const std::string& assetMapText,
    const std::string& bundleInfoText,
    const std::map<std::string, std::string>& assetBundleBytes) {
    const BundleInfo info = ReadBundleInfo(bundleInfoText);
    const std::string& version = info.resourceVersion;
    const auto refuse = [&](const std::string& fault) {
        LogWarning("live update ", version, " is refused: ", fault);
        return LiveUpdateSave::Refused;
    };
    if (!IsVersion(version))
        return refuse("BundleInfo.txt begins with no version");
    AssetSources::LiveUpdate content{ReadAssetMap(assetMapText), {}};
    std::map<std::string, std::string> files = {
        {LiveUpdateConfig::kAssetMapFileName, assetMapText},
        {LiveUpdateConfig::kBundleInfoFileName, bundleInfoText}};
    for (const std::string& name : info.AssetBundleNames()) {
        const auto bytes = assetBundleBytes.find(name);
        // insert fails if a bundle has the name of one of the two lists, which would overwrite
        // that list on disk. Bytes that BundleInfo.txt doesn't name are left out.
        if (bytes == assetBundleBytes.end() || !files.insert(*bytes).second)
            return refuse("there is no bundle " + name);
        if (!(content.bundles[name] = Bundle::Open(name, bytes->second)))
            return LiveUpdateSave::Refused;
    }
    // The trial works on the bundles in memory, so a refused update leaves nothing on disk.
    if (const std::string fault = ContentTrial::FindFault(content); !fault.empty())
        return refuse(fault);

    for (const auto& [name, bytes] : files) {
        // If this fails halfway, the version files still name the old content, and the files
        // written so far are not in use.
        if (!ReplaceFile(SaveDir() + version + "/" + name, bytes))
            return LiveUpdateSave::NoSpace;
    }
    // From here on the new content counts. A version for everybody ends that of a test group.
    const bool isABTest = std::ranges::count(version, '.') == 3;
    // A test version leaves LiveUpdateVersion as it is, to fall back on when the player leaves the
    // group. One for everybody has to empty ABTestVersion, since Init would otherwise go on
    // preferring the test group's content.
    if ((!isABTest && !ReplaceFile(SaveDir() + kLiveUpdateVersionFileName, version)) ||
        !ReplaceFile(SaveDir() + kABTestVersionFileName, isABTest ? version : ""))
        return LiveUpdateSave::NoSpace;
    Use();
    return LiveUpdateSave::Done;
}

std::string LiveUpdateManager::GetResourceVersion() const {
    if (!_abTestResourceVersion.empty())
        return _abTestResourceVersion;
    return _liveUpdateResourceVersion.empty() ? BuildSettings::kVersion : _liveUpdateResourceVersion;
}

bool LiveUpdateManager::IsResourceAvailable() const {
    // Both are needed: after the application goes from 3.43 to 3.44, a stored 3.43.5 still opens
    // but no longer fits.
    return _hasDownloadedAssetBundle && ShouldUseResourceVersion(GetResourceVersion());
}

std::string LiveUpdateManager::GetUsingResourceVersion() const {
    return IsResourceAvailable() ? GetResourceVersion() : BuildSettings::kVersion;
}

std::string LiveUpdateManager::GetResourceSaveDir() const {
    // This follows the stored version even if it isn't in use, and has no slash at its end.
    return SaveDir() + GetResourceVersion();
}

bool LiveUpdateManager::ShouldUseResourceVersion(const std::string& version) const {
    return VersionUtility::CanVersionUpdate(BuildSettings::kVersion, version);
}

bool LiveUpdateManager::HasResourceVersionFolder(const std::string& pattern) const {
    // With an error code a folder that cannot be opened gives an empty range instead of an
    // exception, so the answer is false.
    std::error_code error; // no folder yet
    return std::ranges::any_of(std::filesystem::directory_iterator(SaveDir(), error), [&](const auto& entry) {
        // fnmatch returns 0 for a match. The version files lie in the same folder and are passed
        // over, as they are no directories.
        return entry.is_directory() && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0;
    });
}
