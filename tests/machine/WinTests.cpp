#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Picture.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

struct Wins : testing::Test, TestGame {
    void Open(const char* name) {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        machine.SetMachineName(name);
        world.scenes.Open("Game");
        Play(0.5);
    }

    // Plays until a spin wins, and lets it have won so many times the bet.
    void Win(float ratio) {
        const auto hasWon = [this] {
            return machine.State == MachineState::PostSpin && machine.GameData().WinAmount() > 0;
        };
        while (machine.State == MachineState::PostSpin)
            world.Frame(1 / 60.0);
        while (!hasWon()) {
            if (machine.State == MachineState::Idle) {
                CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
                machine.SpinButtonDown();
            }
            world.Frame(1 / 60.0);
        }
        GameData& data = machine.GameData();
        PuzzleEffect& effect = machine.View()->Effect();
        effect.EndWinEffect();
        data.AddWinAmount(
            static_cast<std::uint64_t>(ratio * static_cast<float>(data.BetAmount())) - data.WinAmount());
        effect.StartWinEffect(data.WinType(), data.NormalWinType(), false, true);
    }

    MachineController& machine = MachineController::Instance();
};

TEST_F(Wins, OfABigKindHaveABannerThatCountsAndThenGoesAtATouch) {
    Open("M1");
    const PuzzleEffect& effect = machine.View()->Effect();
    const auto touch = [this] {
        world.input.Press({0, 300});
        Play(0.1);
        world.input.Release({0, 300});
        Play(0.1);
    };
    Win(30);
    Play(1);
    touch();
    EXPECT_TRUE(effect.IsShowingSpecialWinEffect()) << "it still counts";
    Play(6);
    EXPECT_EQ(machine.State, MachineState::Idle) << "the round waits for the count alone";
    touch();
    EXPECT_FALSE(effect.IsShowingSpecialWinEffect());

    Win(30);
    Play(8);
    machine.SpinButtonDown();
    Play(0.1);
    EXPECT_FALSE(effect.IsShowingSpecialWinEffect()) << "the next spin takes it away";
}

// Each kind of win as a player sees it, for whoever changes its looks. Writes them to build/release/wins:
//   MACHINE=M21 build/release/tests --gtest_also_run_disabled_tests --gtest_filter='*TakePictures'
TEST_F(Wins, DISABLED_TakePictures) {
    const char* name = std::getenv("MACHINE");
    const std::filesystem::path folder = BUILD_FOLDER "/wins";
    std::filesystem::create_directories(folder);
    Open(name ? name : "M1");
    for (const float ratio : {1.5f, 6.0f, 12.0f, 30.0f, 60.0f, 200.0f}) {
        Win(ratio);
        for (const double wait : {0.5, 2.0}) {
            Play(wait);
            for (const auto& [shape, size] :
                 {std::pair("16x9", Vec2{1920, 1080}),
                  {"4x3", Vec2{1440, 1080}},
                  {"20x9", Vec2{2400, 1080}}}) {
                world.screen.SetSize(size);
                world.Frame(0);
                const std::string file = machine.Name() + "_" +
                    std::string(NameOf(machine.GameData().WinType())) + "_" +
                    std::to_string(static_cast<int>(ratio)) + "_" + shape + (wait == 2 ? "_late" : "") +
                    ".png";
                SavePicture(folder / file, world.screen.Capture());
            }
        }
    }
}

} // namespace
