/*
 * Finds the data of a path by asking the sources in a fixed order: the live update, then
 * downloaded bundles, then for sheets the packaged workbooks, and at last the built-in bundle. A
 * source that lacks the path gives nullopt, and the search goes on. Several threads may read at
 * once, so _mutex guards the live update, the list of downloads and the cache of packages. Handles
 * are copied under the lock, and the data is read after it is released.
 */
#include "assets/AssetSources.h"

#include "assets/AssetConfig.h"
#include "config/Schema.h"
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
        // A runtime_error from decrypting or opening ends here, so a faulty package counts as a
        // missing one and the search goes on.
        return Bundle::Open(path, EncryptUtility::AES_Decrypt(*cipher));
    } catch (const std::runtime_error& error) {
        engine::LogWarning("Fail to load AssetBundle:", path, ": ", error.what());
        return nullptr;
    }
}

std::optional<AssetSources::Asset>
ReadFrom(const std::shared_ptr<const Bundle>& bundle, const std::string& path) {
    std::optional<std::string> data = bundle ? bundle->Read(path) : std::nullopt;
    return data ? std::optional(AssetSources::Asset{std::move(*data), bundle->Name()}) : std::nullopt;
}

} // namespace

AssetSources::AssetSources(const std::string& contentFolder)
    : _packagedFolder(contentFolder + "/packaged/"),
      _builtIn(Bundle::Open(contentFolder + "/resources.bundle")) {}

std::optional<std::string> AssetSources::Read(const std::string& path) const {
    std::optional<Asset> asset = Find(path);
    return asset ? std::optional(std::move(asset->data)) : std::nullopt;
}

std::optional<AssetSources::Asset> AssetSources::Find(const std::string& path) const {
    if (path == Schema::kPath) // the rows of tables are classes of this very application
        return ReadFrom(_builtIn, path);
    const std::string top = ExcelConfig::GetTopDir(ExcelDirType::Default);
    // Anything but a sheet below the default folder has one place only and needs no search through
    // the folders.
    if (!path.starts_with(top) || !path.ends_with(".tsv")) {
        std::optional<Asset> asset = LoadNewerAsset(path);
        return asset ? asset : ReadFrom(_builtIn, path);
    }

    const std::string sheet = path.substr(top.size());
    // Every folder is tried for newer and packaged sheets before any built-in one. So a packaged
    // sheet in the last folder wins over a built-in sheet in the first.
    for (const ExcelDirType type : ExcelConfig::kDirTypes) {
        const std::string place = ExcelConfig::GetTopDir(type) + sheet;
        std::optional<Asset> asset = LoadNewerAsset(place);
        if (!asset && AssetConfig::IsUseExcelAssetBundle)
            asset = LoadExcelAssetFromAssetBundle(type, place);
        if (asset)
            return asset;
    }
    for (const ExcelDirType type : ExcelConfig::kDirTypes) {
        if (auto asset = ReadFrom(_builtIn, ExcelConfig::GetTopDir(type) + sheet))
            return asset;
    }
    return std::nullopt;
}

std::set<std::string> AssetSources::FindBuiltIn(const std::string& begin) const {
    std::set<std::string> paths;
    // If the built-in bundle could not be opened, the result is empty.
    for (const std::string& path : _builtIn ? _builtIn->Names() : std::vector<std::string>()) {
        if (path.starts_with(begin))
            paths.insert(path);
    }
    return paths;
}

void AssetSources::SetLiveUpdate(LiveUpdate value) {
    const std::lock_guard lock(_mutex);
    _liveUpdate = std::move(value);
}

void AssetSources::Add(BundleHandle downloaded) {
    const std::lock_guard lock(_mutex);
    // Bundles are asked in this order, so if two have the same path, the one added earlier gives
    // it.
    _downloaded.push_back(std::move(downloaded));
}

void AssetSources::Remove(const BundleHandle& downloaded) {
    const std::lock_guard lock(_mutex);
    // Handles are equal only if they point to the same object, so it takes the one that was added;
    // the same file opened again does not match.
    std::erase(_downloaded, downloaded);
}

void AssetSources::UnloadAllAssetBundles() {
    const std::lock_guard lock(_mutex);
    // Entries for packages that failed to open go too, so those are tried again. A read under way
    // keeps its bundle through its own handle.
    _assetBundleDict.clear();
}

std::string AssetSources::GetPathInAssetBundle(const std::string& path) {
    // The live update's map has lower case paths without extension: "Lobby/Store.png" becomes
    // "assets/resources/lobby/store".
    return "assets/resources/" + engine::ToLower(path.substr(0, path.rfind('.')));
}

std::optional<AssetSources::Asset> AssetSources::LoadNewerAsset(const std::string& path) const {
    if (auto asset = LoadAssetFromLiveUpdateAssetBundle(path))
        return asset;
    std::unique_lock lock(_mutex);
    // The copy keeps each bundle alive while it is read, even if Remove takes it out meanwhile,
    // and the lock is not held during the reads.
    const std::vector<BundleHandle> downloaded = _downloaded;
    lock.unlock();
    for (const BundleHandle& bundle : downloaded) {
        if (auto asset = ReadFrom(bundle, path))
            return asset;
    }
    return std::nullopt;
}

std::optional<AssetSources::Asset>
AssetSources::LoadAssetFromLiveUpdateAssetBundle(const std::string& path) const {
    std::unique_lock lock(_mutex);
    // Two steps lead to the bundle: the map gives its name for the path, and the name gives the
    // handle. If either is missing, the older sources are asked.
    const auto entry = _liveUpdate.assetMap.find(GetPathInAssetBundle(path));
    if (entry == _liveUpdate.assetMap.end())
        return std::nullopt;
    const auto found = _liveUpdate.bundles.find(entry->second);
    if (found == _liveUpdate.bundles.end())
        return std::nullopt;
    const BundleHandle bundle = found->second;
    LogUtility::LogError("Get Asset from boundle : ", entry->second);
    lock.unlock();
    // The bundle is read by the path as it was asked for, not by the key of the map.
    return ReadFrom(bundle, path);
}

std::optional<AssetSources::Asset>
AssetSources::LoadExcelAssetFromAssetBundle(ExcelDirType type, const std::string& path) const {
    const std::string file = path.substr(path.rfind('/') + 1);
    // The workbook is what stands before the first underscore: "Machine/M1_Symbol.tsv" gives "M1",
    // so all sheets of a workbook come from one package.
    const std::string bundleName = ExcelConfig::GetBundleName(type, file.substr(0, file.find('_')));
    std::unique_lock lock(_mutex);
    // LoadSingleAssetBundle changes the cache and relies on its caller for the lock. It is held
    // while the file is opened, so two threads never open the same package twice.
    const BundleHandle bundle = LoadSingleAssetBundle(_packagedFolder + bundleName);
    lock.unlock();
    return ReadFrom(bundle, path);
}

AssetSources::BundleHandle AssetSources::LoadSingleAssetBundle(const std::string& path) const {
    // The entry is made before the file is opened and stays null if that fails. Later calls then
    // get null without touching the disk, until UnloadAllAssetBundles clears the cache.
    const auto [place, isNew] = _assetBundleDict.try_emplace(path);
    if (isNew)
        place->second = AssetConfig::IsExcelAssetBundleEncrypted ? OpenEncrypted(path) : Bundle::Open(path);
    return place->second;
}
