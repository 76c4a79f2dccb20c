/*
 * Connects the engine's content with AssetSources. OpenSources has to run first, because the other
 * methods use _sources; it also installs the reader through which the world's content gets its
 * data. Bundles that come or go later change the sources and make the content forget their files,
 * so that these are read anew.
 */
#include "assets/AssetManager.h"

#include "assets/LiveUpdateManager.h"
#include "assets/MachineAssetManager.h"
#include "engine/core/Bundle.h"
#include "framework/LogUtility.h"

#include <cassert>

using engine::AudioClip;
using engine::Bundle;
using engine::World;

bool AssetManager::OpenSources() {
    _sources = std::make_shared<AssetSources>(World::Current().application.contentFolder);
    TakeLiveUpdate();
    return _sources->HasBuiltIn();
}

void AssetManager::TakeLiveUpdate() {
    assert(_sources && "the sources are opened first");
    const LiveUpdateManager& update = LiveUpdateManager::Instance();
    AssetSources::LiveUpdate liveUpdate;
    // Without an update the empty value is set, which also drops one that was set before.
    if (update.IsResourceAvailable())
        liveUpdate = update.GetContent();
    _sources->SetLiveUpdate(std::move(liveUpdate));
    // The reader holds its own share of the sources, so they outlive any load that is still
    // running.
    World::Current().content.SetReader(
        [sources = _sources](const std::string& path) { return sources->Read(path); });
}

std::string AssetManager::GetSource(const std::string& file) const {
    const auto asset = _sources->Find(file);
    return asset ? asset->bundle : "";
}

std::shared_ptr<const AudioClip> AssetManager::LoadMachineAudioAsset(const std::string& path) {
    const auto machine = MachineAssetManager::IsStartWithMachineName(path);
    return machine ? LoadMachineAsset<AudioClip>(path, *machine) : LoadAsset<AudioClip>(path);
}

void AssetManager::AddBundle(const std::shared_ptr<const Bundle>& downloaded) {
    assert(_sources && "the sources are opened first");
    _sources->Add(downloaded);
    // This follows the change of the sources; in the other order, a load in between could bring
    // back the old content.
    World::Current().content.Forget(downloaded->Names());
}

void AssetManager::RemoveBundle(const std::shared_ptr<const Bundle>& downloaded) {
    _sources->Remove(downloaded);
    World::Current().content.Forget(downloaded->Names());
}

void AssetManager::UnloadAllAssetBundles() {
    _sources->UnloadAllAssetBundles();
}

void AssetManager::UseMachine(const std::string& path, const std::string& machine) {
    CoreDebugUtility::Log("LoadMachineAsset path = ", path, " machine = ", machine);
    if (!MachineAssetManager::IsRemoteAssetMachine(machine))
        return;
    MachineAssetManager& machines = MachineAssetManager::Instance();
    // A bundle that is missing or does not match is passed over, and LoadMachineAsset goes on with
    // what the other sources have.
    if (machines.IsMachineDownloadedAndMatched(machine))
        machines.LoadMachineAssetBundle(machine);
    CoreDebugUtility::Log("IsRemoteAssetMachine path = ", path, " machine = ", machine);
}
