#include "core/features/CoreNinelineReSpin.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "events/MachineEvents.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/machine/TestMachine.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

TEST(PuzzleMoveUtility, MovesAReelFasterThenSteadilyThenSlower) {
    PuzzleReelSpinConfig config;
    config.SpinConstantSpeed = 4000;
    config.FasterAcc = 20000;
    config.SlowerAcc = 13000;
    config.MinSpeed = 500;
    config.HypeFactor = 2;
    const struct {
        ReelSpinStage stage;
        float seconds, speed;
    } cases[] = {
        {ReelSpinStage::Faster, 0.01f, 500},
        {ReelSpinStage::Faster, 0.1f, 2000},
        {ReelSpinStage::Faster, 1, 4000},
        {ReelSpinStage::Constant, 5, 4000},
        {ReelSpinStage::Slower, 0.1f, 2700},
        {ReelSpinStage::Slower, 1, 500},
    };
    for (const auto& c : cases) {
        for (const bool isHyping : {false, true}) {
            PuzzleMoveUtility motion(config);
            motion.Enter(c.stage);
            const float distance = c.speed * c.seconds * (isHyping ? 2.0f : 1.0f);
            EXPECT_NEAR(motion.GetCurMoveDelta(c.seconds, isHyping), distance, 0.01f * distance) << c.speed;
        }
    }
}

// What machines can ask of their reels, tried on machines that lack it.
struct ReelSettings : TestMachine {
    void Open(const std::string& name, const std::string& settings = "") {
        const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        const std::string basic = "Excels/Machine/" + name + "_Basic.tsv";
        world.content.SetReader([=](const std::string& path) {
            auto file = builtIn(path);
            return file && path == basic ? *file + settings : file;
        });
        Enter(name);
    }
    const PuzzleReel& Reel(int index) const { return *machine.View()->ReelList()[index]; }
    Node& Frame() const { return machine.View()->ReelFrame().GetNode(); }
};

TEST_F(ReelSettings, DressTheFrame) {
    Open(
        "M3",
        "ReelPositionOffset\t10\n"
        "ReelShadowDown\tReelShade\n"
        "ReelShadowDownProperty\t1;0;0;0.5;300;0.5;-20\n"
        "NoReelShadow\tfalse\n"
        "PayLineRectPos\t30,5,20,90\n"
        "HighLight\tReelShade\n"
        "HighLightLocalScale\t700,100\n"
        "MultiLinePayLineNumber\tLineNumber\n"
        "IsNeedUpperBorder\ttrue\n");
    const float places[] = {-260, 0, 260};
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(Reel(i).GetNode().GetPlace().position.x, places[i]);

    const Node& shadow = *Frame().FindDeep("ReelShadowDown");
    EXPECT_EQ(shadow.Get<Image>()->color, (Color{255, 0, 0, 128}));
    EXPECT_EQ(shadow.GetPlace().size.y, 300);
    EXPECT_EQ(shadow.GetPlace().position.y, -20);
    EXPECT_FALSE(Frame().FindDeep("SingleReelShadowUp")->IsActive()) << "the machine names no picture";

    const Node& payLine = *Frame().FindDeep("PayLine");
    EXPECT_EQ(payLine.Size(), (Vec2{Frame().Size().x - 50, 90}));
    EXPECT_EQ(payLine.LocalPosition(), (Vec2{5, 5}));
    EXPECT_EQ(payLine.Parent()->Name(), "UpperBorder");
    for (const char* pointer : {"PayLine/Left", "Payline2/Left", "Payline3/Right"})
        EXPECT_EQ(Frame().FindDeep(pointer)->Get<Image>()->color.a, 128) << pointer;
    EXPECT_EQ(Frame().FindDeep("PaylineNumber4")->Get<Image>()->sprite, "Images/Machines/LineNumber4");
    EXPECT_EQ(Frame().FindDeep("HighLight")->Size(), (Vec2{700, 100}));
}

TEST_F(ReelSettings, ChooseThePiecesOfASkinnedFrame) {
    const struct {
        const char* settings;
        std::vector<std::string> shown;
    } cases[] = {
        {"ReelBackJointSlice\t0\nReelBackShow\t1,0\n", {"BackFrames/Left"}},
        {"ReelBackJointSlice\t1\nReelBackShow\t0,1,1\n", {"Joints/Middle", "Joints/Right"}},
        {"ReelBackJointSlice\t2\n", {"Strips/1", "Strips/2", "Strips/3", "Strips/4"}},
        {"ReelBackJointSlice\t3\n", {}},
    };
    for (const auto& c : cases) {
        Open("M16", std::string("ReelFramePrefab\tGame/ReelFrameChangeSkin\n") + c.settings);
        std::vector<std::string> shown;
        for (const char* pieces : {"BackFrames", "Joints", "Strips"}) {
            for (const Node* piece : Frame().Find(pieces)->Children()) {
                if (piece->IsActive())
                    shown.push_back(std::string(pieces) + "/" + piece->Name());
            }
        }
        EXPECT_EQ(shown, c.shown) << c.settings;
    }
}

// Three clocks win free spins wherever they are.
TEST_F(ReelSettings, LightReelsWhoseSymbolsHaveWonWithoutALine) {
    Open("M55");
    const auto isLit = [this](int reel) { return Reel(reel).GetNode().FindDeep("ScatterReel")->IsActive(); };
    const auto hasWon = [this] {
        const CoreMultiLineCheckResult::Infos& wins =
            machine.GetCurSpinResult()->MultiLineCheckResult->LineWins;
        return std::ranges::any_of(
            wins, [](const auto& win) { return win.PayoutType == PayoutType::UnOrdered; });
    };
    bool hasSeen = false;
    for (int spin = 0; spin < 300 && !hasSeen; ++spin) {
        CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
        machine.SpinButtonDown();
        while (machine.State == MachineState::Spinning || machine.State == MachineState::SmallGameFront)
            world.Frame(1 / 60.0);
        hasSeen = hasWon();
        for (int reel = 0; reel < 3; ++reel)
            EXPECT_EQ(isLit(reel), hasSeen);
        while (!hasSeen && machine.State != MachineState::Idle)
            world.Frame(1 / 60.0);
    }
    EXPECT_TRUE(hasSeen);
}

TEST_F(ReelSettings, LetReelsLandWhenTheDynamicEffectIsOver) {
    Open("M91", "IsHaveDynamicEffect\ttrue\n");
    machine.View()->ReelFrame().GetDynamicEffectEnd(false);
    machine.SpinButtonDown();
    Play(8);
    EXPECT_EQ(machine.State, MachineState::Spinning);
    machine.View()->ReelFrame().GetDynamicEffectEnd(true);
    Play(8);
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(Reel(i).GetCurrentStopIndex(), machine.GetCurSpinResult()->Stops[i]);
}

TEST_F(ReelSettings, StopSoonHoweverEarlyThePlayerWantsIt) {
    Open("M87"); // its strips are long: nobody should wait for a stop to come round again
    for (const double press : {0.0, 0.1, 0.2, 0.3, 0.4}) {
        CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
        machine.SpinButtonDown();
        Play(press);
        machine.SpinButtonDown();
        Play(1.7 - press);
        EXPECT_NE(machine.State, MachineState::Spinning) << "stopped after " << press << " seconds";
        while (machine.State != MachineState::Idle)
            world.Frame(1 / 60.0);
        WindowManager::Instance().ClearAllWindows();
    }
}

TEST_F(ReelSettings, TellOnceASpinWhetherEachReelThatHasBonusSymbolsShowsOne) {
    Open("M87"); // the three in the middle
    bool hasBoth[2] = {};
    for (int spin = 0; spin < 200 && !(hasBoth[0] && hasBoth[1]); ++spin) {
        const Heard<DemonHunterStopBonusEffect> heard;
        WindowManager::Instance().ClearAllWindows();
        CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
        machine.SpinButtonDown();
        std::size_t told = 0; // by the reels; bonus games do so, too
        for (; machine.State == MachineState::Spinning; world.Frame(1 / 60.0))
            told = heard.events.size();
        const CoreSpinResult& result = *machine.GetCurSpinResult();
        bool isOnEach = true;
        for (int reel = 1; reel <= 3; ++reel) {
            bool isOnReel = false;
            for (int row = -1; row <= 1; ++row)
                isOnReel = isOnReel || result.GetStopSymbol(reel, row).Data->symbolType == SymbolType::Bonus;
            isOnEach = isOnEach && isOnReel;
        }
        ASSERT_EQ(told, 1u);
        EXPECT_EQ(heard.events[0].HaveTargetSymbol, isOnEach);
        hasBoth[isOnEach] = true;
        while (machine.State != MachineState::Idle)
            Play(0.05, 0.05);
    }
}

TEST_F(ReelSettings, RaiseHopesWithAJackpotSymbolUntilTheRoundIsLost) {
    Open("M9");
    PuzzleSymbolBase* jackpot = nullptr; // on the first reel of a round that has won nothing
    while (!jackpot) {
        WindowManager::Instance().ClearAllWindows();
        CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
        machine.SpinButtonDown();
        while (Reel(0).IsSpinning())
            world.Frame(1 / 60.0);
        for (int row = -1; row <= 1; ++row) {
            PuzzleSymbolBase& symbol = Reel(0).GetOffsetMidAreaSymbol(row);
            if (symbol.Symbol().Data->symbolType == SymbolType::Jackpot &&
                machine.GetCurSpinResult()->Type != SpinResultType::Win)
                jackpot = &symbol;
        }
        const auto isShown = [&](const std::string& name) {
            return jackpot->GetNode().Find(name)->IsActive();
        };
        if (jackpot) {
            EXPECT_TRUE(isShown(jackpot->Symbol().Data->name));
            EXPECT_FALSE(isShown("Image")) << "the effect is in its place";
        }
        while (machine.State != MachineState::Idle)
            world.Frame(1 / 60.0);
        if (jackpot) {
            EXPECT_FALSE(isShown(jackpot->Symbol().Data->name));
            EXPECT_TRUE(isShown("Image"));
        }
    }
}

TEST_F(ReelSettings, GiveTestersOtherTimes) {
    Open("M3");
    PuzzleConfig& config = *machine.PuzzleConfig;
    const std::vector<float> before = config.GetReelSpinTime({}), own = {3, 3, 3};
    EXPECT_EQ(config.GetReelSpinTime(own), own);
    config.SetSpinTimesGoldFinger("1.5,x");
    std::vector<float> changed = before;
    changed[0] = 1.5f, changed[1] = 0;
    EXPECT_EQ(config.GetReelSpinTime(own), changed);
    config.EnableGoldFinger(0);
    EXPECT_EQ(config.GetReelSpinTime(own), own);
    EXPECT_EQ(config.GetReelSpinTime({}), changed) << "as long as the machine is open";
}

// Nine reels that are single cells, three of which hold a bonus bet from before.
TEST_F(ReelSettings, StopRespinsColumnByColumnAndKeepTheLastReelOfTheLastOneInSuspense) {
    Open("M68");
    for (const int lastCount : {1, 0}) {
        const auto result =
            machine.CoreMachine()->Spin(std::make_shared<CoreSpinInput>(10'000, 9, /*isRespin=*/true));
        const auto respin = std::make_shared<NinelineSpinResult>();
        respin->ReelResultDic = PerReel<NinelineReelResult>(9);
        const Heard<MachineAllReelsHaltSpinEvent> halts;
        const Heard<HypeTriggerEvent> hypes;
        PuzzleSpinManager& manager = machine.View()->SpinManager();
        manager.StartNinelineReSpinReels(result, respin, lastCount);
        const bool isOver =
            std::any_of(result->SymbolList.begin(), result->SymbolList.end() - 1, [](auto& s) {
                return s.Data->symbolType == SymbolType::BonusBet;
            });
        EXPECT_EQ(manager.ShouldHype(8), lastCount == 0 && !isOver);
        Play(12);
        std::vector<int> order;
        for (const MachineAllReelsHaltSpinEvent& halt : halts.events)
            order.push_back(halt.ReelIndex);
        EXPECT_EQ(order, (std::vector{0, 3, 6, 1, 4, 7, 2, 5, 8}));
        EXPECT_EQ(hypes.events.size(), manager.ShouldHype(8) ? 2u : 0u);

        manager.StartFixedBonusRespinReels(result, nullptr);
        EXPECT_FALSE(manager.ShouldAnyHype());
        Play(12);
    }
}

// What shines behind a reel of M77, and over its symbols.
std::string Lights(const Node& frame, const char* view, int reel) {
    std::vector<const Node*> found;
    const auto collect = [&](const auto& self, const Node& node) -> void {
        if (node.Name() == view)
            found.push_back(&node);
        for (const Node* child : node.Children())
            self(self, *child);
    };
    collect(collect, frame);
    std::string lights;
    for (const Node* light : found.at(static_cast<std::size_t>(reel))->Children().front()->Children())
        lights += light->IsActive() ? light->Name() : "";
    return lights;
}

TEST_F(ReelSettings, ShineInTheColourOfTheWildThatTheyShow) {
    Open("M77");
    std::set<std::string> seen;
    for (int round = 0; round < 200 && seen.size() < 3; ++round) {
        machine.SpinButtonDown();
        Play(0.1, 0.05);
        EXPECT_EQ(Lights(Frame(), "ReelBack", 4), "") << "it turns";
        while (machine.State == MachineState::Spinning)
            Play(0.1, 0.05);
        for (int reel = 0; reel < 5; ++reel) {
            std::string expected;
            for (int row = -1; row <= 1; ++row) {
                const std::string& symbol = Reel(reel).GetOffsetMidAreaSymbol(row).Symbol().Data->name;
                expected += symbol == "Wildx2" ? "Red" : symbol == "Wild" ? "Blue" : "";
            }
            EXPECT_EQ(Lights(Frame(), "ReelBack", reel), expected);
            EXPECT_EQ(Lights(Frame(), "ReelSymbols", reel), expected);
            seen.insert(expected);
        }
        while (machine.State != MachineState::Idle)
            Play(1, 0.1);
    }
    EXPECT_EQ(seen, (std::set<std::string>{"", "Blue", "Red"}));
}

} // namespace
