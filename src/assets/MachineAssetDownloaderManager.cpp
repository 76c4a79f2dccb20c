/*
 * Downloads a machine's bundle in a coroutine and reports through callbacks. An entry in
 * _callbackDict marks a machine as on its way and holds its callbacks. Download fetches the
 * version file, then the bundle, lets Store test and write both, and hands the error text to End,
 * which removes the entry and calls OnSuccess if the text is empty, else OnFail.
 */
#include "assets/MachineAssetDownloaderManager.h"

#include "assets/LiveUpdateConfig.h"
#include "assets/MachineAssetManager.h"
#include "config/RemoteMachineVersionConfig.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalysisManager.h"

using namespace engine;

namespace {

constexpr double kVersionTimeLimit = 60, kBundleTimeLimit = 1800; // seconds

std::string AddressOf(const std::string& machine) {
    const int version = RemoteMachineVersionConfig::Instance().GetVersion(machine);
    return World::Current().application.serverUrl + "content/machines/Android/" + machine + "/" +
        std::to_string(version) + "/" + machine;
}

// The version file comes last: until it is there, the machine counts as not downloaded. Returns the error.
std::string Store(const std::string& machine, const std::string& versionFile, const std::string& bundle) {
    // Both tests come before the first write, so a damaged download leaves the stored files alone.
    if (!MachineAssetManager::IsIntact(bundle, versionFile) || !Bundle::Open(machine, bundle))
        return "the bundle has arrived damaged";
    MachineAssetManager& machines = MachineAssetManager::Instance();
    if (!ReplaceFile(machines.GetMachineAssetBundleFilePath(machine), bundle) ||
        !ReplaceFile(machines.GetMachineAssetVersionFilePath(machine), versionFile))
        return "the bundle cannot be stored";
    machines.SaveDownloadedMachine(machine);
    AnalysisManager::Instance().FinishDownLoadMachine(machine);
    return "";
}

} // namespace

void MachineAssetDownloaderManager::StartDownloadMachineAsset(
    const std::string& machine, MachineAssetDownloadCallback callback) {
    // second is true just for a new entry. Another call for a machine on its way replaces the
    // callbacks and starts no second download.
    if (_callbackDict.insert_or_assign(machine, std::move(callback)).second)
        _steps.Start(Download(machine));
}

void MachineAssetDownloaderManager::UnregisterDownloadCallbacks(const std::string& machine) {
    // The entry is emptied, not erased, because the download goes on and End needs an entry to
    // take out.
    if (IsDownloading(machine))
        _callbackDict[machine] = {};
}

Step MachineAssetDownloaderManager::Download(std::string machine) {
    const std::string address = AddressOf(machine);
    const std::string versionAddress = address + LiveUpdateConfig::kMachineVersionFileSuffix;
    WebRequest version(versionAddress);
    version.SetTimeLimit(kVersionTimeLimit);
    if (!co_await version.Send()) {
        End(machine, "NetErr: " + versionAddress);
        co_return;
    }
    WebRequest bundle(address);
    bundle.SetTimeLimit(kBundleTimeLimit);
    bundle.Send();
    while (!bundle.IsDone()) {
        // The callback is copied, since it may replace or empty its own entry while it runs.
        if (const auto onUpdate = _callbackDict[machine].OnUpdate)
            onUpdate(bundle.Progress());
        co_await NextFrame();
    }
    End(machine, bundle.Error().empty() ? Store(machine, version.Body(), bundle.Body()) : bundle.Error());
}

void MachineAssetDownloaderManager::End(const std::string& machine, const std::string& error) {
    // The entry is taken out before a callback runs, so that OnFail can start the same machine
    // again as a new download.
    const MachineAssetDownloadCallback callback = std::move(_callbackDict.extract(machine).mapped());
    if (!error.empty())
        LogWarning("machine ", machine, " was not downloaded: ", error);
    if (error.empty() && callback.OnSuccess)
        callback.OnSuccess();
    else if (!error.empty() && callback.OnFail)
        callback.OnFail(error);
}
