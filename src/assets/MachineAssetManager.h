#pragma once
#include "framework/SimpleSingleton.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Bundle;
}

// The downloaded content of machines. Each has a bundle in the player's data folder, of the version that the
// table RemoteMachineVersion asks for:
//
//   MachineAsset/DownloadedMachines    M87,V5
//   MachineAsset/M87/M87               the bundle
//   MachineAsset/M87/M87_version       its version, and the SHA-256 of the bundle
class MachineAssetManager : public SimpleSingleton<MachineAssetManager> {
public:
    void Init(); // takes up what earlier runs have stored

    // While the bundle is loaded the whole game finds its files. Null if it is missing or damaged; it should
    // then be downloaded again.
    std::shared_ptr<const engine::Bundle> LoadMachineAssetBundle(const std::string& machine);
    void UnloadMachineAssetBundle(const std::string& machine); // what has been loaded from it lives on

    void SaveDownloadedMachine(const std::string& machine); // its files are in their places
    void RefreshMachineAssetMatchDict(const std::string& machine);

    static bool IsRemoteAssetMachine(const std::string& machine);
    bool ShouldDownload(const std::string& machine) const;
    bool IsMachineDownloadedAndMatched(const std::string& machine) const; // at the start or by a download
    bool IsMachineDownloadedAndMatchedRuntime(const std::string& machine) const; // looks at the files
    bool IsMachineVersionMatched(const std::string& machine) const;
    int GetCurrentMachineVersion(const std::string& machine) const; // 0 if none is there

    // Whether this is the bundle that belongs to the version file.
    static bool IsIntact(const std::string& bundle, const std::string& versionFile);

    // The machine whose name begins the last part of the path: M87 for "Audio/Sound/M87_MachineBGM".
    static std::optional<std::string> IsStartWithMachineName(const std::string& path);

    std::string GetSaveRootDir() const;
    std::string GetMachineAssetDir(const std::string& machine) const;
    std::string GetMachineAssetVersionFilePath(const std::string& machine) const;
    std::string GetMachineAssetBundleFilePath(const std::string& machine) const;
    std::string GetRecordMachineFilePath() const;

private:
    std::shared_ptr<const engine::Bundle> Open(const std::string& machine) const; // null if it is damaged

    std::vector<std::string> _downloadedMachines;
    std::map<std::string, std::shared_ptr<const engine::Bundle>> _assetBundleDict; // null if it doesn't open
    std::map<std::string, bool> _assetMatchedDict;                                 // of downloaded machines
};
