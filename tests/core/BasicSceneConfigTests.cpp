/*
 * Checks how the key and value rows of a Basic sheet become typed fields such as numbers, sounds,
 * lists and maps, with defaults for what is absent or empty. Read() builds the sheet in memory, so
 * no file is needed.
 */
#include "core/spin/BasicSceneConfig.h"

#include "tables/BasicData.h"

#include <gtest/gtest.h>

namespace {

BasicSceneConfig Read(std::vector<BasicData> rows) {
    auto sheet = std::make_shared<BasicSheet>();
    sheet->DataArray = std::move(rows);
    return BasicSceneConfig(std::shared_ptr<const BasicSheet>(sheet));
}

TEST(BasicSceneConfig, ReadsWhatTheSheetSays) {
    // Spaces after commas and a comma at the end do no harm. A ~ separates the names within a
    // group, and a group without names is dropped. The wheel list goes in pairs: the second 1
    // replaces Small by Tiny, and the 3 without a name is left out.
    const BasicSceneConfig config = Read(
        {{"ReelShadowUp", "M1/Shade"},
         {"ReelSpinTimes", "0.5, 0.3, 0.3,"},
         {"ReelStartPos", "4,9,2"},
         {"MachineBGM", "M12_Freespin_Loop"},
         {"SpecialBGM", "Misspelt"},
         {"HypeAudios", "HypeSpin, HypeSpin2Reel"},
         {"HypeEffectForSpecialWin", "Fire~Smoke,~,Ice"},
         {"WheelPrefabNameDict", "1,Small,2,Big,1,Tiny,3"}});
    EXPECT_EQ(config.ReelShadowUp, "M1/Shade");
    EXPECT_EQ(config.ReelSpinTimes, (std::vector{0.5f, 0.3f, 0.3f}));
    EXPECT_EQ(config.ReelStartPos, (std::vector{4, 9, 2}));
    EXPECT_EQ(config.MachineBGM, AudioType::M12_Freespin_Loop);
    EXPECT_EQ(config.SpecialBGM, AudioType::LobbyBGM) << "the sound of value 0";
    EXPECT_EQ(config.HypeAudios, (std::vector{AudioType::HypeSpin, AudioType::HypeSpin2Reel}));
    EXPECT_EQ(
        config.HypeEffectForSpecialWin, (std::vector<std::vector<std::string>>{{"Fire", "Smoke"}, {"Ice"}}));
    EXPECT_EQ(config.WheelPrefabNameDict, (std::map<int, std::string>{{1, "Tiny"}, {2, "Big"}}));
}

TEST(BasicSceneConfig, HasDefaultsForWhatIsMissing) {
    const BasicSceneConfig config = Read({{"PuzzleSymbolName", ""}});
    EXPECT_EQ(config.PuzzleSymbolPrefabName, "Game/PuzzleSymbol");
    EXPECT_EQ(config.SymbolScaleFactor, 1);
    EXPECT_EQ(config.PostSpinWaitTimeWhenRespin, -1);
    // A missing sound is None, unlike a misspelt one.
    EXPECT_EQ(config.MachineBGM, AudioType::None);
    EXPECT_EQ(config.ShowBgEffectType, ShowBackgroundEffectType::Max);
    EXPECT_TRUE(config.HypeAudios.empty() && config.WheelPrefabNameDict.empty());
}

} // namespace
