/*
 * Opens machines that have a look of their own and checks border, bars, reel scale and darkening
 * against it. Open can change one setting in the machine's Basic sheet on its way from the file to
 * the game, which is how missing or incomplete settings are tried without files for them. The
 * helpers then read the finished view, so each check covers the whole way from the sheet to the
 * node.
 */
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBar.h"
#include "machine/presentation/WinCoins.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/skins/PuzzleMachineThemeSkin.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "tests/machine/TestMachine.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MachineSkins : TestMachine {
    // With another value in its Basic sheet.
    void Open(const std::string& name, const std::string& setting = "", const std::string& value = "") {
        // Captures by value, since the world keeps the reader after this call. Files other than
        // the Basic sheet pass through unchanged, as does everything if no setting is given.
        world.content.SetReader([=, read = ReadMachine(name)](const std::string& path) {
            auto file = read(path);
            if (!file || setting.empty() || path != "Excels/Machine/" + name + "_Basic.tsv")
                return file;
            // The line break and the tab round the name keep it from matching part of a longer
            // one. The whole row up to its end is replaced, further columns included. The setting
            // must be in the sheet, below the first line.
            const std::size_t row = file->find('\n' + setting + '\t') + 1;
            return std::optional(file->replace(row, file->find('\n', row) - row, setting + '\t' + value));
        });
        Enter(name);
    }
    Node& View() const { return machine.View()->GetNode(); }
    std::string TextAt(const char* place) const { return View().FindDeep(place)->Get<Text>()->text; }
};

TEST_F(MachineSkins, WearABorderEvenIfTheirOwnIsMissing) {
    // In order: a border of their own that exists, none named, and one named without an image. The
    // last two fall back to different images.
    const struct {
        const char *own, *worn;
    } cases[] = {
        {"M91/Border", "Images/Machines/M91/Border"},
        {"", "Images/Machines/Border"},
        {"M91/Nothing", "Images/Machines/BorderGold"}};
    for (const auto& c : cases) {
        Open("M91", "MachineBorder", c.own);
        EXPECT_EQ(View().Find("Border")->Get<Image>()->sprite, c.worn);
    }
    // The size with the offsets from the sheet itself. A single number in their place isn't taken,
    // so the border ends up narrower.
    const Vec2 grown = View().Find("Border")->GetPlace().size;
    Open("M91", "MachineBorderOffsets", "900"); // needs a height, too
    EXPECT_LT(View().Find("Border")->GetPlace().size.x, grown.x);
}

TEST_F(MachineSkins, ShowTheirNumbersOnBarsOfTheirOwn) {
    UserBasicData::Instance().SetUserLevelData({100, 0}, false); // who has a choice of bets
    for (const char* name : {"M81", "M87", "M91", "M92"}) {
        Open(name);
        // Formatted before the bet changes. The first check shows that the bar starts with the
        // right number, the second that it follows the bet.
        const auto bet = StringUtility::ConvertDigitalULongToString(machine.GameData().BetAmount());
        EXPECT_EQ(TextAt("Bet/Amount"), bet) << name;
        machine.AddBetButtonDown();
        EXPECT_NE(TextAt("Bet/Amount"), bet) << name;
        // The bars that they replace are gone, and coins know the way to the new one.
        std::vector<WinCoins*> coins;
        View().GetAllBelow(coins);
        EXPECT_EQ(coins.front()->to, View().FindDeep("Credits/Coin")) << name;
        EXPECT_TRUE(machine.View()->MachineBar().WinBetFrameEffect) << name;
    }
}

TEST_F(MachineSkins, KeepTheOrdinaryBarIfTheirOwnIsNone) {
    // Names a bar that isn't one. The view gets a node of that name, but the bar in charge is the
    // ordinary one.
    Open("M87", "ThemeMachineBottomBar", "M87/Wanted");
    EXPECT_TRUE(machine.View()->MachineBar().GetNode().Get<MachineBar>());
    EXPECT_TRUE(View().FindDeep("Wanted"));
}

TEST_F(MachineSkins, LeaveTheReelsTheirSizeOnTablets) {
    world.screen.SetSize({1440, 1080});
    // Opens the machine anew, so the result belongs to the screen size set before the call.
    const auto scale = [&](const char* name) {
        Open(name);
        return machine.View()->ReelFrame().GetNode().GetPlace().scale.x;
    };
    // On a 4:3 screen an ordinary machine enlarges its reels. Without this check the expected
    // scale of 1 below could simply mean that nothing is ever scaled.
    EXPECT_GT(scale("M56"), 1);
    world.screen.SetSize({1920, 1080});
    Play(0.05);
    EXPECT_EQ(machine.View()->ReelFrame().GetNode().GetPlace().scale.x, 1) << "or the bar covers a row";
    world.screen.SetSize({1440, 1080});
    for (const char* name : {"M81", "M87", "M91", "M92"})
        EXPECT_EQ(scale(name), 1) << name;
}

TEST_F(MachineSkins, DarkenAllButTheLastReelOfMonsterWatchWhileItRaisesHopes) {
    Open("M87");
    machine.SpinButtonDown();
    // A finished round comes first, so that no event of its own mixes with those raised below.
    while (machine.State != MachineState::Idle)
        Play(0.1);
    // The cast to a reference throws if the machine doesn't wear a themed skin, which ends the
    // test right here.
    const Node& mask = *dynamic_cast<PuzzleMachineThemeSkin&>(*machine.View()).GlobalMask;
    const Node& last = machine.View()->ReelList().back()->GetNode();
    // The layer lifts the last reel above the mask, so the two are checked together after each
    // event.
    const auto expect = [&](bool isDark, bool isRaised) {
        EXPECT_EQ(mask.IsActive(), isDark);
        EXPECT_EQ(last.hasLayer, isRaised);
    };
    expect(false, false);
    TovrelEventManager::instance().Raise(HypeTriggerEvent{true});
    expect(true, true);
    TovrelEventManager::instance().Raise(HypeTriggerEvent{false}); // the last reel has yet to land
    expect(true, true);
    // The reel drops back under the mask while the rest stays dark. Only the end of the spin below
    // takes the mask away.
    TovrelEventManager::instance().Raise(DemonHunterStopBonusEffect{true}); // with the bonus game
    expect(true, false);
    machine.EndSpinEventHandler.Raise();
    expect(false, false);
}

} // namespace
