// The game's content from sources that a test packs as the build and the downloads do.
#include "assets/AssetManager.h"

#include "config/Schema.h"
#include "config/Sheet.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "tests/TestGame.h"
#include "utility/EncryptUtility.h"

#include <gtest/gtest.h>

#include <filesystem>

using engine::Bundle;

namespace {

struct Assets : testing::Test {
    Assets() {
        std::filesystem::remove_all(folder);
        game.world.application.contentFolder = folder + "content";
        game.world.application.dataFolder = folder + "data";
    }

    void Pack(const std::string& file, const std::map<std::string, std::string>& assets) {
        engine::ReplaceFile(folder + file, Bundle::Pack(assets));
    }
    void PackEncrypted(const std::string& file, const std::map<std::string, std::string>& assets) {
        engine::ReplaceFile(folder + file, EncryptUtility::AES_Encrypt(Bundle::Pack(assets)));
    }

    // A table with one cell, which tells where it comes from.
    static std::string Table(const std::string& origin) { return "origin\n" + origin + "\n"; }
    std::string OriginOf(const std::string& sheet) {
        const auto table = AssetManager::Instance().LoadExcelAsset<Sheet>("Core/", "CoreSetting", sheet);
        return table ? table->Get<std::string>(0, "origin") : "nowhere";
    }

    const std::string folder = testing::TempDir() + "assets/";
    TestGame game;
};

TEST_F(Assets, OfWorkbooksComeFromTheFirstPlaceThatHasThem) {
    const char* builtIn = "built in";
    Pack(
        "content/resources.bundle",
        {{Schema::kPath, "[Core/CoreSetting_*]\norigin string\n"},
         {"Excels/Core/CoreSetting_Lucky.tsv", Table(builtIn)},
         {"Excels/Core/CoreSetting_Misc.tsv", Table(builtIn)},
         {"Excels/Core/CoreSetting_Jackpot.tsv", Table(builtIn)},
         {"ExcelsIOS/Core/CoreSetting_Trends.tsv", Table(builtIn)}});
    PackEncrypted(
        "content/packaged/coresetting_excel", {{"Excels/Core/CoreSetting_Lucky.tsv", Table("packaged")}});
    PackEncrypted(
        "content/packaged/coresetting_excelios",
        {{"ExcelsIOS/Core/CoreSetting_Misc.tsv", Table("packaged")}});
    ASSERT_TRUE(AssetManager::Instance().OpenSources());
    EXPECT_EQ(OriginOf("Lucky"), "packaged");
    EXPECT_EQ(OriginOf("Misc"), "packaged") << "of whatever kind";
    EXPECT_EQ(OriginOf("Jackpot"), "built in");
    EXPECT_EQ(OriginOf("Trends"), "built in");
    EXPECT_EQ(OriginOf("Other"), "nowhere");
    EXPECT_TRUE(game.world.content.Problems().empty());
}

} // namespace
