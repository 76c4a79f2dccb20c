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

// Each kind of win as a player sees it, for whoever changes its looks:
//   build/release/tests --gtest_also_run_disabled_tests --gtest_filter='*Pictures*M21_Big*'
// writes them to build/release/wins.
struct WinPictures : Wins,
                     testing::WithParamInterface<std::tuple<const char*, std::pair<const char*, float>>> {};

TEST_P(WinPictures, DISABLED_Take) {
    const auto& [name, win] = GetParam();
    const std::filesystem::path folder = BUILD_FOLDER "/wins";
    std::filesystem::create_directories(folder);
    Open(name);
    Win(win.second);
    for (const double wait : {0.5, 2.0}) {
        Play(wait);
        for (const auto& [shape, size] :
             {std::pair("16x9", Vec2{1920, 1080}), {"4x3", Vec2{1440, 1080}}, {"20x9", Vec2{2400, 1080}}}) {
            world.screen.SetSize(size);
            world.Frame(0);
            const std::string file =
                std::string(name) + "_" + win.first + "_" + shape + (wait == 2 ? "_late" : "") + ".png";
            SavePicture(folder / file, world.screen.Capture());
        }
    }
}

INSTANTIATE_TEST_SUITE_P(
    All,
    WinPictures,
    testing::Combine(
        testing::Values("M1", "M3", "M4", "M7", "M21", "M28", "M56", "M61", "M81"),
        testing::Values(
            std::pair("Low", 1.5f),
            std::pair("High", 6.0f),
            std::pair("Big", 12.0f),
            std::pair("Huge", 30.0f),
            std::pair("Epic", 60.0f),
            std::pair("Incredible", 200.0f))),
    [](const auto& test) {
        return std::string(std::get<0>(test.param)) + "_" + std::get<1>(test.param).first;
    });

} // namespace
