/*
 * Opens a machine's scene and checks that a blurred picture of a symbol is in the atlas at half
 * the width, and is gone once the machine is left.
 */
#include "machine/symbols/PuzzleResourceManager.h"

#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/World.h"
#include "engine/view/Atlas.h"
#include "machine/MachineController.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(PuzzleResourceManager, BlursSymbolsWhileTheirMachineIsOpen) {
    TestGame game;
    Atlas& atlas = game.world.atlas;
    game.world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    MachineController::Instance().SetMachineName("M56");
    game.world.scenes.Open("Game");
    game.Play(0.1);
    const auto& sprites = MachineController::Instance().ResourceManager().SymbolBlurSpriteDict();
    ASSERT_FALSE(sprites.empty());
    // A copy of the name, which is still needed for the lookup after the exit.
    const std::string blurred = sprites.begin()->second;
    const SymbolData& symbol =
        *MachineController::Instance().MachineConfig().SymbolConfig.GetSymbolData(sprites.begin()->first);
    // Only the width is halved: 200 by 180 becomes 100 by 180.
    const Vec2 size = atlas.Find("Images/Symbols/" + symbol.artAsset)->size;
    EXPECT_EQ(atlas.Find(blurred)->size, (Vec2{size.x / 2, size.y})) << "shown at twice its size";

    MachineController::Instance().OnExitMachine();
    EXPECT_FALSE(atlas.Exists(blurred));
}
