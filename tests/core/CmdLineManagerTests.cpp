/*
 * Checks the command line of the testers, where a typed line is split into a command and its
 * words, and "win" chooses a win to force.
 */
#include "core/spin/CmdLineManager.h"

#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

TEST(CmdLineManager, RunsWhatATesterTypes) {
    TestGame game;
    CmdLineManager& tester = CmdLineManager::Instance();
    tester.Start();
    const struct {
        const char* line;
        bool isOn;
        WinType type;
        NormalWinType normalType;
    } cases[] = {
        {"win big", true, WinType::Big, NormalWinType::Low},
        {"WIN High", true, WinType::Normal, NormalWinType::High},
        {"win epic", true, WinType::Epic, NormalWinType::High},
        {"win anything", true, WinType::Normal, NormalWinType::High},
        {"win low", true, WinType::Normal, NormalWinType::Low},
        {"win  big", false, WinType::None, NormalWinType::Low}, // the first of two words is empty
        {"lose", false, WinType::None, NormalWinType::Low},
        {"", false, WinType::None, NormalWinType::Low},
    };
    // The lines run in order on one manager, and its state carries over: High from the second line
    // lasts until "win low". An unknown kind of win still forces a normal one.
    for (const auto& c : cases) {
        tester.ProcessCMD(c.line);
        EXPECT_EQ(tester.EnableForceWin(), c.isOn) << c.line;
        EXPECT_EQ(tester.WinType(), c.type) << c.line;
        EXPECT_EQ(tester.NormalWinType(), c.normalType) << c.line;
    }

    std::vector<std::string> words;
    tester.RegisterCommand("say", [&](const CmdLineManager::Command& command) { words = command.param; });
    // The first handler of a name stays, so this one must never be called. The words arrive in
    // lower case.
    tester.RegisterCommand("say", [&](const CmdLineManager::Command&) { words = {"the second handler"}; });
    tester.ProcessCMD("Say Hello World");
    EXPECT_EQ(words, (std::vector<std::string>{"hello", "world"}));
}

} // namespace
