#pragma once
#include "assets/AssetSources.h"
#include "assets/ExcelConfig.h"
#include "engine/core/World.h"
#include "framework/SimpleSingleton.h"

#include <memory>
#include <string>

// What the game loads, and where it comes from. Everything that the engine loads by itself, such as the
// picture that a template names, comes from the same sources; AssetSources.h has their order.
//
// Paths have no extension. Whoever loads gets null for what is missing or faulty, and can do without.
//
//   const auto rows = AssetManager::Instance().LoadExcelAsset<SymbolSheet>("Machine/", "M1", "Symbol");
class AssetManager : public SimpleSingleton<AssetManager> {
public:
    // From now on the world's content comes from the sources. Called again it takes a live update that has
    // arrived, and everything loads anew. False if the application has lost its own resources.
    bool OpenSources();

    // One sheet of a workbook. Not every workbook has all sheets, so a missing one is not even logged.
    template <class Sheet>
    std::shared_ptr<const Sheet>
    LoadExcelAsset(const std::string& subDir, const std::string& workbook, const std::string& sheet) {
        return engine::World::Current().content.Find<Sheet>(
            ExcelConfig::GetTopDir(ExcelDirType::Default) + subDir +
            ExcelConfig::GetExportFileName(workbook, sheet) + ".tsv");
    }

private:
    std::shared_ptr<AssetSources> _sources; // shared with threads that load
};

// The same for the spin engine.
using CoreAssetManager = AssetManager;
