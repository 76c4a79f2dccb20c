#include "assets/AssetSources.h"

#include "assets/AssetConfig.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "framework/LogUtility.h"
#include "utility/EncryptUtility.h"

#include <stdexcept>

using engine::Bundle;

namespace {

std::shared_ptr<const Bundle> OpenEncrypted(const std::string& path) {
    const std::optional<std::string> cipher = engine::ReadFile(path);
    if (!cipher)
        return nullptr; // not every workbook is packaged
    try {
        return Bundle::Open(path, EncryptUtility::AES_Decrypt(*cipher));
    } catch (const std::runtime_error& error) {
        engine::LogWarning("Fail to load AssetBundle:", path, ": ", error.what());
        return nullptr;
    }
}

} // namespace

AssetSources::AssetSources(const std::string& contentFolder)
    : _packagedFolder(contentFolder + "/packaged/"),
      _builtIn(Bundle::Open(contentFolder + "/resources.bundle")) {}

std::optional<std::string> AssetSources::Read(const std::string& path) const {
    const std::string top = ExcelConfig::GetTopDir(ExcelDirType::Default);
    if (!path.starts_with(top) || !path.ends_with(".tsv")) {
        std::optional<std::string> data = LoadNewerAsset(path);
        return data ? data : LoadBuiltInAsset(path);
    }

    const std::string sheet = path.substr(top.size());
    for (const ExcelDirType type : ExcelConfig::kDirTypes) {
        const std::string place = ExcelConfig::GetTopDir(type) + sheet;
        std::optional<std::string> data = LoadNewerAsset(place);
        if (!data && AssetConfig::IsUseExcelAssetBundle)
            data = LoadExcelAssetFromAssetBundle(type, place);
        if (data)
            return data;
    }
    for (const ExcelDirType type : ExcelConfig::kDirTypes) {
        if (auto data = LoadBuiltInAsset(ExcelConfig::GetTopDir(type) + sheet))
            return data;
    }
    return std::nullopt;
}

void AssetSources::SetLiveUpdate(LiveUpdate value) {
    const std::lock_guard lock(_mutex);
    _assetBundleDict.clear(); // a download may have written over them
    _liveUpdate = std::move(value);
}

void AssetSources::Add(std::shared_ptr<const Bundle> downloaded) {
    const std::lock_guard lock(_mutex);
    _downloaded.push_back(std::move(downloaded));
}

void AssetSources::Remove(const std::shared_ptr<const Bundle>& downloaded) {
    const std::lock_guard lock(_mutex);
    std::erase(_downloaded, downloaded);
}

void AssetSources::UnloadAllAssetBundles() {
    const std::lock_guard lock(_mutex);
    _assetBundleDict.clear();
}

std::string AssetSources::GetPathInAssetBundle(const std::string& path) {
    return "assets/resources/" + engine::ToLower(path.substr(0, path.rfind('.')));
}

std::optional<std::string> AssetSources::LoadNewerAsset(const std::string& path) const {
    if (auto data = LoadAssetFromLiveUpdateAssetBundle(path))
        return data;
    std::unique_lock lock(_mutex);
    const std::vector<BundleHandle> downloaded = _downloaded;
    lock.unlock();
    for (const BundleHandle& bundle : downloaded) {
        if (auto data = bundle->Read(path))
            return data;
    }
    return std::nullopt;
}

std::optional<std::string> AssetSources::LoadAssetFromLiveUpdateAssetBundle(const std::string& path) const {
    std::unique_lock lock(_mutex);
    const auto entry = _liveUpdate.assetMap.find(GetPathInAssetBundle(path));
    if (entry == _liveUpdate.assetMap.end())
        return std::nullopt;
    const BundleHandle bundle =
        LoadSingleAssetBundle(_liveUpdate.folder + "/" + entry->second, /*isEncrypted=*/false);
    if (!bundle)
        return std::nullopt;
    LogUtility::LogError("Get Asset from boundle : ", entry->second);
    lock.unlock();
    return bundle->Read(path);
}

std::optional<std::string>
AssetSources::LoadExcelAssetFromAssetBundle(ExcelDirType type, const std::string& path) const {
    const std::string file = path.substr(path.rfind('/') + 1);
    const std::string bundleName = ExcelConfig::GetBundleName(type, file.substr(0, file.find('_')));
    std::unique_lock lock(_mutex);
    const BundleHandle bundle =
        LoadSingleAssetBundle(_packagedFolder + bundleName, AssetConfig::IsExcelAssetBundleEncrypted);
    lock.unlock();
    return bundle ? bundle->Read(path) : std::nullopt;
}

std::optional<std::string> AssetSources::LoadBuiltInAsset(const std::string& path) const {
    return _builtIn ? _builtIn->Read(path) : std::nullopt;
}

AssetSources::BundleHandle
AssetSources::LoadSingleAssetBundle(const std::string& path, bool isEncrypted) const {
    const auto [place, isNew] = _assetBundleDict.try_emplace(path);
    if (isNew)
        place->second = isEncrypted ? OpenEncrypted(path) : Bundle::Open(path);
    return place->second;
}
