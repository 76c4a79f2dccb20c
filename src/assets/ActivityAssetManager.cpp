#include "assets/ActivityAssetManager.h"

#include "assets/AssetManager.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "net/NetWorkHelper.h"

#include <filesystem>

using namespace engine;

namespace {

constexpr double kSettingTimeLimit = 20, kBundleTimeLimit = 3600; // seconds

} // namespace

void ActivityAssetManager::DownloadSetting() {
    _steps.Start(Download(SettingFileName, kSettingTimeLimit));
}

void ActivityAssetManager::StartDownloadAssetsBundle(const std::string& name, bool force) {
    if ((force || !IsAssetsBundleDownloaded(name)) && NetWorkHelper::NetworkCanReach() &&
        _requested.insert(name).second)
        _steps.Start(Download(name, kBundleTimeLimit));
}

bool ActivityAssetManager::IsAssetsBundleDownloaded(const std::string& name) const {
    return std::filesystem::exists(GetActivityAssetFilePath(name));
}

std::shared_ptr<const Bundle> ActivityAssetManager::LoadActivityAssetBundle(const std::string& name) {
    std::shared_ptr<const Bundle>& bundle = _assetBundleDic[name];
    if (!bundle && IsAssetsBundleDownloaded(name)) {
        bundle = Bundle::Open(GetActivityAssetFilePath(name));
        if (bundle)
            AssetManager::Instance().AddBundle(bundle);
    }
    return bundle;
}

std::pair<std::string, std::string>
ActivityAssetManager::FindAsset(const std::string& bundleName, const std::string& file) {
    const auto bundle = LoadActivityAssetBundle(bundleName);
    for (const std::string& path : bundle ? bundle->Names() : std::vector<std::string>()) {
        if (ToLower(path.substr(path.rfind('/') + 1)) == ToLower(file))
            return {path, bundle->Read(path).value_or("")};
    }
    return {};
}

std::string ActivityAssetManager::GetActivityAssetFilePath(const std::string& name) {
    return World::Current().application.dataFolder + "/ActivityAsset/" + name;
}

Step ActivityAssetManager::Download(std::string name, double timeLimit) {
    WebRequest request(World::Current().application.serverUrl + "content/events/Android/" + name);
    request.SetTimeLimit(timeLimit);
    const bool isStored = co_await request.Send() && Store(name, request.Body());
    if (!isStored)
        LogWarning("the content of ", name, " was not downloaded");
    if (name == SettingFileName) {
        LoadActivityAssetBundle(name); // of an earlier run, if this one has failed
        _isSettingDownloaded = true;
        DownloadSettingComplete.Raise();
        co_return;
    }
    if (!isStored)
        _requested.erase(name);
    (isStored ? DownloadAssetComplete : DownloadAssetFailed).Raise(name);
}

bool ActivityAssetManager::Store(const std::string& name, const std::string& bundle) {
    if (!Bundle::Open(name, bundle) || !ReplaceFile(GetActivityAssetFilePath(name), bundle))
        return false;
    const auto old = _assetBundleDic.extract(name);
    if (old && old.mapped())
        AssetManager::Instance().RemoveBundle(old.mapped());
    return true;
}
