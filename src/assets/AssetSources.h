#pragma once
#include "assets/ExcelConfig.h"

#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace engine {
class Bundle;
}

// Where the files of the game come from. The first source that has a file gives it:
//
//   the live update, whose map tells which bundle holds a file
//   downloaded bundles that are in use, such as a machine's
//   packaged workbooks, which are encrypted; for sheets only
//   what is built into the application
//
// A sheet is asked for below "Excels/" and looked for in the folders of all kinds. Loading threads read too.
class AssetSources {
public:
    using BundleHandle = std::shared_ptr<const engine::Bundle>;
    struct LiveUpdate {
        std::map<std::string, std::string> assetMap; // names of bundles by GetPathInAssetBundle
        std::map<std::string, BundleHandle> bundles;
    };
    explicit AssetSources(const std::string& contentFolder);

    struct Asset {
        std::string data;
        std::string bundle; // the file that it comes from
    };
    std::optional<Asset> Find(const std::string& path) const;
    std::optional<std::string> Read(const std::string& path) const;
    bool HasBuiltIn() const { return _builtIn != nullptr; }
    // Paths that are built in and begin so.
    std::set<std::string> FindBuiltIn(const std::string& begin) const;

    void SetLiveUpdate(LiveUpdate value);
    void Add(BundleHandle downloaded);
    void Remove(const BundleHandle& downloaded);
    void UnloadAllAssetBundles(); // they open again when needed

    // How the map of a live update names a resource: "assets/resources/images/ui/coin".
    static std::string GetPathInAssetBundle(const std::string& path);

private:
    std::optional<Asset> LoadNewerAsset(const std::string& path) const; // live update or download
    std::optional<Asset> LoadAssetFromLiveUpdateAssetBundle(const std::string& path) const;
    std::optional<Asset> LoadExcelAssetFromAssetBundle(ExcelDirType type, const std::string& path) const;
    BundleHandle LoadSingleAssetBundle(const std::string& path) const; // with the lock

    const std::string _packagedFolder;
    const BundleHandle _builtIn; // null if it is damaged
    mutable std::mutex _mutex;   // for what follows
    LiveUpdate _liveUpdate;
    mutable std::map<std::string, BundleHandle> _assetBundleDict; // by path; null for those that don't open
    std::vector<BundleHandle> _downloaded;
};
