#pragma once
#include "assets/AssetSources.h"
#include "assets/ExcelConfig.h"
#include "engine/core/World.h"
#include "framework/SimpleSingleton.h"

#include <memory>
#include <string>
#include <type_traits>

// What the game loads, and where it comes from. Everything that the engine loads by itself, such as the
// picture that a template names, comes from the same sources; AssetSources.h has their order.
//
// Paths have no extension; the kind of asset knows it. Whoever loads gets null for what is missing or faulty,
// after one line in the log, and can do without.
//
//   AssetManager& assets = AssetManager::Instance();
//   const auto window = assets.LoadAsset<Template>("Lobby/Store");  // also Sprite, AudioClip, TextAsset, ...
//   const auto rows = assets.LoadExcelAsset<SymbolSheet>("Machine/", "M1", "Symbol");
class AssetManager : public SimpleSingleton<AssetManager> {
public:
    // From now on the world's content comes from the sources. False if the application has lost its own.
    bool OpenSources();
    void TakeLiveUpdate(); // the one that has just been stored; everything loads anew

    // The bundle that gives a file; empty if there is no such file.
    std::string GetSource(const std::string& file) const;

    template <class T>
    std::shared_ptr<const T> LoadAsset(const std::string& path) {
        engine::World& world = engine::World::Current();
        if constexpr (std::is_same_v<T, engine::Sprite>)
            return world.atlas.Find(path);
        else
            return world.content.Load<T>(path + T::kExtension);
    }
    // From a machine whose bundle may still have to be loaded.
    template <class T>
    std::shared_ptr<const T> LoadMachineAsset(const std::string& path, const std::string& machine) {
        UseMachine(path, machine);
        return LoadAsset<T>(path);
    }
    // A sound that may be a machine's own; its name tells.
    std::shared_ptr<const engine::AudioClip> LoadMachineAudioAsset(const std::string& path);

    // One sheet of a workbook. Not every workbook has all sheets, so a missing one is not even logged.
    template <class Sheet>
    std::shared_ptr<const Sheet>
    LoadExcelAsset(const std::string& subDir, const std::string& workbook, const std::string& sheet) {
        return engine::World::Current().content.Find<Sheet>(
            ExcelConfig::GetTopDir(ExcelDirType::Default) + subDir +
            ExcelConfig::GetExportFileName(workbook, sheet) + ".tsv");
    }

    // Downloaded bundles count for everything that the game loads while they are here.
    void AddBundle(const std::shared_ptr<const engine::Bundle>& downloaded);
    void RemoveBundle(const std::shared_ptr<const engine::Bundle>& downloaded);
    void UnloadAllAssetBundles(); // closes those that open by themselves until they are needed again

private:
    void UseMachine(const std::string& path, const std::string& machine);

    std::shared_ptr<AssetSources> _sources; // shared with threads that load
};

// The same for the spin engine.
using CoreAssetManager = AssetManager;
