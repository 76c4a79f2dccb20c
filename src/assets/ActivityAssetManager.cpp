/*
 * Fetches bundles from the server, tests them, keeps them as files and hands them to AssetManager.
 * A request runs from StartDownloadAssetsBundle through the coroutine Download to Store, and
 * LoadActivityAssetBundle opens the file when its content is first wanted. The schedule's list of
 * hashes fills _outdated, which holds back an old file while a newer one may still come.
 * _assetBundleDic keeps what was opened, with null for a bundle that the game cannot use.
 */
#include "assets/ActivityAssetManager.h"

#include "assets/AssetManager.h"
#include "assets/ContentTrial.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "net/NetWorkHelper.h"
#include "utility/EncryptUtility.h"

#include <filesystem>
#include <sstream>

using namespace engine;

namespace {

constexpr double kSettingTimeLimit = 20, kBundleTimeLimit = 3600; // seconds
constexpr int kStallLimit = 20;

// Null if it is missing or damaged.
std::shared_ptr<const Bundle> OpenStored(const std::string& file) {
    return std::filesystem::exists(file) ? Bundle::Open(file) : nullptr;
}

} // namespace

void ActivityAssetManager::DownloadSetting() {
    _steps.Start(Download(SettingFileName, kSettingTimeLimit, /*force=*/true));
}

void ActivityAssetManager::StartDownloadAssetsBundle(const std::string& name, bool force) {
    // The name is inserted last, so it counts as requested only if a download really starts. A
    // second request for it in the meantime does nothing, even with force.
    if ((force || !LoadActivityAssetBundle(name)) && NetWorkHelper::NetworkCanReach() &&
        _requested.insert(name).second)
        _steps.Start(Download(name, kBundleTimeLimit, force));
}

void ActivityAssetManager::UseWhatIsStored() {
    // Only names already requested lose their mark, so LoadActivityAssetBundle opens their old
    // files from now on. A download that arrives later without force is stored but leaves the
    // opened bundle in place.
    std::erase_if(_outdated, [this](const std::string& name) { return _requested.contains(name); });
}

bool ActivityAssetManager::IsAssetsBundleDownloaded(const std::string& name) const {
    // This opens the file on every call and does not ask whether the game can use its content.
    return OpenStored(GetActivityAssetFilePath(name)) != nullptr;
}

std::shared_ptr<const Bundle> ActivityAssetManager::LoadActivityAssetBundle(const std::string& name) {
    // A null entry is an answer too: the faulty file is not tested again until Store removes the
    // entry.
    if (const auto found = _assetBundleDic.find(name); found != _assetBundleDic.end())
        return found->second;
    if (_outdated.contains(name) && NetWorkHelper::NetworkCanReach())
        return nullptr;
    const std::string file = GetActivityAssetFilePath(name);
    std::shared_ptr<const Bundle> bundle = OpenStored(file);
    // A missing file leaves no entry, so a later call finds it once it has been downloaded.
    if (!bundle)
        return nullptr;
    const std::string fault = ContentTrial::FindFault(*bundle, /*hasPassed=*/true);
    if (fault.empty()) {
        AssetManager::Instance().AddBundle(bundle);
    } else {
        LogWarning(file, " is not used: ", fault);
        bundle = nullptr;
    }
    return _assetBundleDic[name] = bundle;
}

std::pair<std::string, std::string>
ActivityAssetManager::FindAsset(const std::string& bundleName, const std::string& file) {
    const auto bundle = LoadActivityAssetBundle(bundleName);
    for (const std::string& path : bundle ? bundle->Names() : std::vector<std::string>()) {
        // Only the last part of the path counts: "a/b/Foo.tsv" matches "foo.tsv". In a path
        // without a slash, rfind gives npos, and adding 1 makes it 0, so the whole path is
        // compared.
        if (ToLower(path.substr(path.rfind('/') + 1)) == ToLower(file))
            return {path, bundle->Read(path).value_or("")};
    }
    return {};
}

std::string ActivityAssetManager::GetActivityAssetFilePath(const std::string& name) {
    return World::Current().application.dataFolder + "/ActivityAsset/" + name;
}

// The name is taken by value because the coroutine goes on after its caller has returned.
Step ActivityAssetManager::Download(std::string name, double timeLimit, bool force) {
    WebRequest request(World::Current().application.serverUrl + "content/events/Android/" + name);
    request.SetTimeLimit(timeLimit);
    request.SetStallLimit(kStallLimit); // the server may be gone, and come back
    const bool hasCome = co_await request.Send();
    const std::string error = hasCome ? Store(name, request.Body(), force) : request.Error();
    if (!error.empty())
        LogWarning("the content of ", name, " was not downloaded: ", error);
    // The mark goes after a failure as well, so that the old file can then be used.
    _outdated.erase(name);
    if (name == SettingFileName) {
        // Loading puts the entry into _assetBundleDic that FindOutdated reads. After an error the
        // list would be an old one, whose hashes say nothing about what the server has now.
        if (LoadActivityAssetBundle(name) && error.empty()) // else that of an earlier run
            FindOutdated();
        _isSettingDownloaded = true;
        DownloadSettingComplete.Raise();
        co_return;
    }
    // This comes before the event, so a listener to the failure can request the name again at
    // once. A refused name stays in the set and is not fetched twice.
    if (!error.empty() && !IsRefused(name))
        _requested.erase(name);
    (error.empty() ? DownloadAssetComplete : DownloadAssetFailed).Raise(name);
}

std::string ActivityAssetManager::Store(const std::string& name, const std::string& bundle, bool force) {
    // Both tests come before the file is replaced, so a damaged or refused download leaves the
    // stored one as it was.
    const std::shared_ptr<const Bundle> opened = Bundle::Open(name, bundle);
    if (!opened)
        return "it has arrived damaged";
    if (const std::string fault = ContentTrial::FindFault(*opened); !fault.empty()) {
        _refused.insert(name);
        return fault;
    }
    if (!ReplaceFile(GetActivityAssetFilePath(name), bundle))
        return "it cannot be stored";
    // The index creates a null entry if there was none; the erase below removes it, and the next
    // load reads the new file.
    const std::shared_ptr<const Bundle> used = _assetBundleDic[name];
    if (used && !force)
        return "";
    _assetBundleDic.erase(name);
    if (used) {
        // The old bundle has to leave the sources first: they ask bundles in the order of their
        // arrival, so it would still win over the new one.
        AssetManager::Instance().RemoveBundle(used);
        LoadActivityAssetBundle(name);
    }
    return "";
}

// Pictures of offers may be in use before the schedule is here. They change at once, since nothing but
// windows to come refers to them.
void ActivityAssetManager::FindOutdated() {
    std::istringstream list(_assetBundleDic[SettingFileName]->Read(kListFileName).value_or(""));
    for (std::string name, hash; list >> name >> hash;) {
        const std::optional<std::string> stored = ReadFile(GetActivityAssetFilePath(name));
        // Without a stored file nothing is outdated; it is fetched when somebody asks for it.
        if (!stored || EncryptUtility::GetSha256Text(*stored) == hash)
            continue;
        // What has been loaded in this run is replaced at once. The rest is only marked, and its
        // download waits for a request.
        if (_assetBundleDic.contains(name))
            StartDownloadAssetsBundle(name, /*force=*/true);
        else
            _outdated.insert(name);
    }
}
