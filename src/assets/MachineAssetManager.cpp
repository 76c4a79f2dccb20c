/*
 * Keeps track of which machines' bundles are stored, opens them on demand and tells which must be
 * downloaded. _downloadedMachines mirrors the record file, and _assetMatchedDict holds the last
 * result of the check of files and versions, so ShouldDownload reads no files. Init fills both and
 * has to run first. Once a download has stored its files, SaveDownloadedMachine records the
 * machine, drops the open bundle and repeats the check. A bundle that fails to open turns its
 * entry false, so that a remote machine is due for download again.
 */
#include "assets/MachineAssetManager.h"

#include "assets/AssetManager.h"
#include "assets/LiveUpdateConfig.h"
#include "config/RemoteMachineVersionConfig.h"
#include "core/spin/CoreDefine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "utility/EncryptUtility.h"
#include "utility/NumberText.h"

#include <algorithm>
#include <filesystem>
#include <sstream>

void MachineAssetManager::Init() {
    std::istringstream names(engine::ReadFile(GetRecordMachineFilePath()).value_or(""));
    _downloadedMachines.clear();
    _assetMatchedDict.clear();
    for (std::string name; std::getline(names, name, ',');) {
        // The name becomes part of a path, so one that isn't a file name is skipped, and the next
        // save leaves it out of the record.
        if (!engine::IsFileName(name))
            continue;
        _downloadedMachines.push_back(name);
        RefreshMachineAssetMatchDict(name);
    }
}

std::shared_ptr<const engine::Bundle>
MachineAssetManager::LoadMachineAssetBundle(const std::string& machine) {
    // A failed open stays in the map as null, so later calls don't read and hash the file again
    // until an unload removes the entry.
    const auto [place, isNew] = _assetBundleDict.try_emplace(machine);
    if (isNew) {
        place->second = Open(machine);
        if (place->second)
            AssetManager::Instance().AddBundle(place->second);
        else
            _assetMatchedDict[machine] = false; // else nobody would download it again
    }
    return place->second;
}

// Some damage shows only where a picture is missing.
std::shared_ptr<const engine::Bundle> MachineAssetManager::Open(const std::string& machine) const {
    const std::string file = GetMachineAssetBundleFilePath(machine);
    const std::string version = engine::ReadFile(GetMachineAssetVersionFilePath(machine)).value_or("");
    // A file that can't be read counts as empty text. An empty version file contains no hash, so a
    // missing one ends in the warning too.
    if (IsIntact(engine::ReadFile(file).value_or(""), version))
        return engine::Bundle::Open(file);
    engine::LogWarning(file, " is damaged; the machine must be downloaded again");
    return nullptr;
}

void MachineAssetManager::UnloadMachineAssetBundle(const std::string& machine) {
    // This removes a null entry as well, so the next load tries the file afresh. Only a bundle
    // that did open was given to AssetManager and has to be taken back.
    const auto loaded = _assetBundleDict.extract(machine);
    if (loaded && loaded.mapped())
        AssetManager::Instance().RemoveBundle(loaded.mapped());
}

void MachineAssetManager::SaveDownloadedMachine(const std::string& machine) {
    if (std::ranges::find(_downloadedMachines, machine) == _downloadedMachines.end())
        _downloadedMachines.push_back(machine);
    std::string names;
    for (const std::string& name : _downloadedMachines)
        names += (names.empty() ? "" : ",") + name;
    engine::ReplaceFile(GetRecordMachineFilePath(), names);
    UnloadMachineAssetBundle(machine); // it may be of an older version
    // This must follow the entry in _downloadedMachines, since the check fails for a machine that
    // isn't listed.
    RefreshMachineAssetMatchDict(machine);
}

void MachineAssetManager::RefreshMachineAssetMatchDict(const std::string& machine) {
    _assetMatchedDict[machine] = IsMachineDownloadedAndMatchedRuntime(machine);
}

bool MachineAssetManager::IsRemoteAssetMachine(const std::string& machine) {
    return std::ranges::find(CoreDefine::LocalMachineNames, machine) ==
        std::end(CoreDefine::LocalMachineNames);
}

bool MachineAssetManager::ShouldDownload(const std::string& machine) const {
    return IsRemoteAssetMachine(machine) && !IsMachineDownloadedAndMatched(machine);
}

bool MachineAssetManager::IsMachineDownloadedAndMatched(const std::string& machine) const {
    const auto entry = _assetMatchedDict.find(machine);
    // A machine that was never checked counts as not matched.
    return entry != _assetMatchedDict.end() && entry->second;
}

bool MachineAssetManager::IsMachineDownloadedAndMatchedRuntime(const std::string& machine) const {
    // The list in memory is asked first, and the version file is read last. The hash isn't
    // compared here; that is left to Open.
    return std::ranges::find(_downloadedMachines, machine) != _downloadedMachines.end() &&
        std::filesystem::exists(GetMachineAssetBundleFilePath(machine)) && IsMachineVersionMatched(machine);
}

bool MachineAssetManager::IsMachineVersionMatched(const std::string& machine) const {
    return GetCurrentMachineVersion(machine) == RemoteMachineVersionConfig::Instance().GetVersion(machine);
}

int MachineAssetManager::GetCurrentMachineVersion(const std::string& machine) const {
    const std::string text = engine::ReadFile(GetMachineAssetVersionFilePath(machine)).value_or("");
    // The number is the first line. Without a line break the whole text is taken, and text that
    // isn't a number gives 0, as a missing file does.
    return NumberText::Read<int>(text.substr(0, text.find_first_of("\r\n"))).value_or(0);
}

bool MachineAssetManager::IsIntact(const std::string& bundle, const std::string& versionFile) {
    return versionFile.find(EncryptUtility::GetSha256Text(bundle)) != versionFile.npos;
}

std::optional<std::string> MachineAssetManager::IsStartWithMachineName(const std::string& path) {
    // Without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole path is the name.
    const std::string name = path.substr(path.rfind('/') + 1);
    // In M87_MachineBGM the first non-digit from index 1 on is at 3, which gives M87. If digits
    // run to the end, npos is cut to the size. An empty name gives 0 and a lone M gives 1, and
    // both are rejected below before name[0] is read.
    const std::size_t end = std::min(name.find_first_not_of("0123456789", 1), name.size());
    if (end < 2 || (name[0] != 'M' && name[0] != 'V'))
        return std::nullopt;
    return name.substr(0, end);
}

std::string MachineAssetManager::GetSaveRootDir() const {
    return engine::World::Current().application.dataFolder + "/MachineAsset";
}

std::string MachineAssetManager::GetMachineAssetDir(const std::string& machine) const {
    return GetSaveRootDir() + "/" + machine;
}

std::string MachineAssetManager::GetMachineAssetVersionFilePath(const std::string& machine) const {
    return GetMachineAssetBundleFilePath(machine) + LiveUpdateConfig::kMachineVersionFileSuffix;
}

std::string MachineAssetManager::GetMachineAssetBundleFilePath(const std::string& machine) const {
    return GetMachineAssetDir(machine) + "/" + machine;
}

std::string MachineAssetManager::GetRecordMachineFilePath() const {
    return GetSaveRootDir() + "/DownloadedMachines";
}
