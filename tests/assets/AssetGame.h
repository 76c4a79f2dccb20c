#pragma once
#include "assets/AssetManager.h"
#include "assets/LiveUpdateManager.h"
#include "assets/TextAsset.h"
#include "config/Schema.h"
#include "config/Sheet.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <filesystem>

// A game whose content comes from the sources that players have, in a folder of the test.
struct AssetGame : testing::Test {
    AssetGame() {
        std::filesystem::remove_all(folder);
        engine::SetLogSink([this](engine::LogLevel level, const std::string& line) {
            if (level == engine::LogLevel::Warning)
                warnings.push_back(line);
        });
    }

    void Write(const std::string& file, const std::string& text) {
        ASSERT_TRUE(engine::ReplaceFile(folder + file, text));
    }
    std::string Read(const std::string& file) { return engine::ReadFile(folder + file).value_or("missing"); }

    // A new run of the program, with what earlier ones have stored.
    void Start() {
        game.reset();
        game.emplace();
        game->world.application.contentFolder = folder + "content";
        game->world.application.dataFolder = folder + "data";
        LiveUpdateManager::Instance().Init();
        AssetManager::Instance().OpenSources();
    }

    // Tables have one cell, which tells where they come from.
    static std::string Table(const std::string& origin) { return "origin\n" + origin + "\n"; }
    static std::string OriginOf(const std::string& sheet) {
        const auto table = AssetManager::Instance().LoadExcelAsset<Sheet>("Test/", "Places", sheet);
        return table ? table->Get<std::string>(0, "origin") : "nowhere";
    }
    static constexpr const char* kSchema =
        "[Test/Places_*]\norigin string\n"
        "[Game/GameSetting_RemoteMachineVersion]\nMachine string\nVersion int\n";

    const std::string folder = testing::TempDir() + "assets/";
    std::vector<std::string> warnings;
    std::optional<TestGame> game;
};
