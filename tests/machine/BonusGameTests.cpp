/*
 * Plays whole rounds of the machines' bonus games and compares what the player gets, sees and
 * hears with what the recorded round says. A trigger names machine and game; FindRounds yields
 * rounds that set it off, EnterBefore puts the machine just ahead of one, and the spin button
 * starts it. Frames then run until the machine is idle, with BonusHands doing the player's part
 * where a game needs it. Credits are compared before and after; banners, bar, views, lamps and
 * music are watched on the way.
 */
#include "core/features/CollectedCredits.h"
#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/SpecialWinEffect.h"
#include "tests/LongRun.h"
#include "tests/PopViews.h"
#include "tests/machine/BonusHands.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "userdata/CreditsManager.h"
#include "utility/StringUtility.h"

namespace {

// What is heard as long as a game lasts.
struct PlayableGame {
    BonusTrigger trigger;
    AudioType music;
};
std::ostream& operator<<(std::ostream& text, const PlayableGame& game) {
    return text << game.trigger;
}

// Some machines appear more than once, told apart by the last two texts of a trigger: what the
// course of the round must have and what it must not. M81 thus runs once with FreeSpin: and once
// without.
const PlayableGame kGames[] = {
    {{"M10", SmallGameState::Wheel, 1, SmallGameState::None, "", "18"}, AudioType::DiceBGM},
    {{"M10", SmallGameState::Wheel, 1, SmallGameState::None, "18"},
     AudioType::DiceBGM}, // only rings have that
    {{"M20", SmallGameState::TapBox}, AudioType::M20_TapChipBGM},
    {{"M72", SmallGameState::TapBox}, AudioType::M72_LuckyDuckyBGM},
    {{"M73", SmallGameState::TapBox}, AudioType::M73_MoneyBagsBGM},
    {{"M73", SmallGameState::TapBox, 1, SmallGameState::None, "", "0"},
     AudioType::M73_MoneyBagsBGM}, // all are open
    {{"M40", SmallGameState::TapBox}, AudioType::M40_TapBoxBGM},
    {{"M53", SmallGameState::TapScroll}, AudioType::M53_MapBG},
    {{"M65", SmallGameState::LuckyBucks}, AudioType::M65_LuckyBucksBgm},
    {{"M67", SmallGameState::DoubleDices}, AudioType::M67_DoubleDicesBgm},
    {{"M68", SmallGameState::NinelineReSpin}, AudioType::M68_ReSpinBgm},
    {{"M70", SmallGameState::BonusRespin}, AudioType::None}, // the machine's goes on
    {{"M70", SmallGameState::BonusFewTimesRespin}, AudioType::None},
    {{"M75", SmallGameState::NinelineReSpin}, AudioType::M75_ReSpinBgm},
    {{"M81", SmallGameState::DeluxeVegas, 1, SmallGameState::None, "", "FreeSpin:"},
     AudioType::M81_ReSpinBGM},
    {{"M81", SmallGameState::DeluxeVegas, 1, SmallGameState::None, "FreeSpin:"}, AudioType::M81_FreeSpinBGM},
    {{"M87", SmallGameState::DemonHunter, 1, SmallGameState::None, "", "FreeSpin:"}, AudioType::None},
    {{"M87", SmallGameState::DemonHunter, 1, SmallGameState::None, "FreeSpin:"}, AudioType::M87_FreeSpinBGM},
    {{"M75", SmallGameState::NinelineLuckyRatio, 2, SmallGameState::NinelineReSpin}, AudioType::M75_ChiliBgm},
    {{"M91", SmallGameState::MineCar, 1, SmallGameState::None, "", "FreeGame8"}, AudioType::None},
    {{"M91", SmallGameState::MineCar, 1, SmallGameState::None, "FreeGame8"}, AudioType::M91_FreeSpinBGM},
    {{"M92", SmallGameState::Cornucopia, 1, SmallGameState::None, "FreeSpins : "},
     AudioType::M92_FreeSpinBGM},
    {{"M92", SmallGameState::Cornucopia, 1, SmallGameState::None, "", "FreeSpins : "},
     AudioType::M92_SmallGameBGM},
};

// Reads what the bar displays, which runs behind the credits while it counts up.
std::string ShownWin(const PuzzleMachine& machine) {
    return machine.GetNode().FindDeep("Win/Amount")->Get<engine::Text>()->text;
}

// The banner and the bar tell of the same win.
void ExpectOneCount(const PuzzleMachine& machine) {
    std::vector<SpecialWinEffect*> banners;
    machine.Effect().GetNode().GetAllBelow(banners);
    for (const SpecialWinEffect* banner : banners) {
        // Banners stay in the tree when hidden, so a hidden one may hold the number of an earlier
        // win.
        if (banner->GetNode().IsActive()) {
            ASSERT_EQ(ShownWin(machine), banner->Number().text->text);
        }
    }
}

struct BonusGames : TestMachine, testing::WithParamInterface<PlayableGame> {
    BonusGames() {
        world.content.SetReader(ReadMachine(GetParam().trigger.machine));
        BringPopViews(world); // with sounds
    }

    void PlayRound(double frame) {
        machine.SpinButtonDown();
        // Ten minutes of game time at most, so that a stuck game fails the check below instead of
        // hanging.
        for (const double latest = world.clock.Time() + 600;
             machine.State != MachineState::Idle && world.clock.Time() < latest;) {
            hands.Play(world);
            world.Frame(frame);
            hasHeardMusic |= IsMusicPlaying();
            if (machine.State == MachineState::PostSpin) {
                // A fatal failure in a helper leaves just the helper; this ends the round as well.
                ASSERT_NO_FATAL_FAILURE(ExpectOneCount(*machine.View()));
            }
        }
        ASSERT_EQ(machine.State, MachineState::Idle);
    }

    std::ptrdiff_t CountShownViews() const {
        std::vector<BonusView*> views;
        machine.View()->GetNode().GetAllBelow(views);
        return std::ranges::count_if(views, [](const BonusView* view) { return view->GetNode().IsActive(); });
    }

    static bool IsMusicPlaying() {
        const AudioType music = GetParam().music;
        // A game may play its music as a sound or as background music, so either counts.
        return music != AudioType::None &&
            (AudioManager::IsPlayingSound(music) || AudioManager::SoundBGMIsPlaying(music));
    }

    BonusHands hands;
    bool hasHeardMusic = false;
};

// From the spin to the next one, at any frame rate and with all kinds of hands. A long run:
// tools/simulate/games.
TEST_P(BonusGames, PayWhatTheirCoresSay) {
    const BonusTrigger& game = GetParam().trigger;
    constexpr double kFrames[] = {1 / 20.0, 1 / 60.0, 1 / 144.0};
    int played = 0;
    // Three rounds unless GAMES says otherwise, and so one at each of 20, 60 and 144 frames a
    // second.
    for (const FoundRound& round : FindRounds(game, TimesOr("GAMES", 3))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, game.machine, *this);
        FillJackpots();
        const std::uint64_t before = CreditsManager::Instance().Credits();
        // A machine may show some views beside the game, so the count must come back to this, not
        // to 0.
        const auto shownBeside = CountShownViews();
        PlayRound(kFrames[played++ % std::size(kFrames)]);
        if (game.game == SmallGameState::DeluxeVegas && CollectedCredits::Pay(*machine.CoreMachine()) > 0)
            continue; // the tray was full: what it pays comes from many rounds
        EXPECT_EQ(CreditsManager::Instance().Credits(), before - BonusTrigger::kBet + round.paid);
        EXPECT_TRUE(machine.View()->Views().Find(game.game));
        EXPECT_EQ(CountShownViews(), shownBeside);
        Play(10, 1 / 20.0); // until the bar has counted
        const bool isPaidBeside = machine.BasicConfig().TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapBox;
        // Where boxes are paid beside the spin, the bar holds the game's win alone; elsewhere it
        // holds the machine's own win amount.
        EXPECT_EQ(
            ShownWin(*machine.View()),
            StringUtility::FormatNumberStringWithComma(
                isPaidBeside ? round.paid : machine.GameData().WinAmount()));
        // The flag isn't reset between rounds, so it tells whether the music has been heard in one
        // of them so far.
        EXPECT_EQ(hasHeardMusic, GetParam().music != AudioType::None);
        EXPECT_FALSE(IsMusicPlaying());
        // Loops have no end of their own; one that a game forgot to stop would go on into the next
        // round.
        for (const AudioType loop :
             {AudioType::HypeSpin,
              AudioType::M65_BucksReelSpin,
              AudioType::M65_BucksReelHypeSpin,
              AudioType::M68_ReelSpin,
              AudioType::M75_ReelSpin,
              AudioType::M75_ChiliReel,
              AudioType::M87_ScrollInSG})
            EXPECT_FALSE(AudioManager::IsPlayingSound(loop));
    }
}

INSTANTIATE_TEST_SUITE_P(Machines, BonusGames, testing::ValuesIn(kGames), [](const auto& game) {
    const BonusTrigger& trigger = game.param.trigger;
    const std::string_view told = trigger.course;
    // Test names must differ, and the machine's alone doesn't do: M73 with 0 becomes M73_AllOpen,
    // M10 with 18 becomes M10_Rings. The order counts, since a course that starts with Free isn't
    // empty either and would end up as _Rings. An empty notCourse is fine, as its first character
    // is then the closing zero.
    const char* course = *trigger.notCourse == '0'                                        ? "_AllOpen"
        : told.starts_with("Free") || trigger.game == SmallGameState::BonusFewTimesRespin ? "_FreeSpins"
        : !told.empty()                                                                   ? "_Rings"
        : trigger.before != SmallGameState::None                                          ? "_LuckyRatio"
                                                                                          : "";
    return std::string(trigger.machine) + course;
});

// Whoever presses SPIN while a game turns the reels asks for the next round; some games have an end of their
// own. A banner would make him forget it.
TEST_F(TestMachine, GrantsTheWishForAnotherRoundAfterABonusGame) {
    const struct {
        BonusTrigger trigger;
        bool isGranted;
    } cases[] = {
        {{"M68", SmallGameState::NinelineReSpin}, true},
        {{"M87", SmallGameState::DemonHunter, 1, SmallGameState::None, "ExtraReel:"}, false},
        {{"M91", SmallGameState::MineCar}, false}};
    for (const auto& [trigger, isGranted] : cases) {
        SCOPED_TRACE(trigger);
        world.content.SetReader(ReadMachine(trigger.machine));
        const std::vector<FoundRound> rounds = FindRounds(trigger, 300);
        // A win under nine bets brings up no banner that would swallow the wish; 300 rounds are
        // searched so that one is found.
        const auto small = std::ranges::find_if(
            rounds, [](const FoundRound& round) { return round.paid < 9 * BonusTrigger::kBet; });
        ASSERT_NE(small, rounds.end());
        EnterBefore(*small, trigger.machine, *this);
        FillJackpots();
        machine.SpinButtonDown();
        const engine::Node& view = machine.View()->Views().Find(trigger.game)->GetNode();
        const engine::Node& spin = *machine.View()->MachineBar().GetNode().FindDeep("Spin");
        // Gives up after 300 seconds of game time, so a state that doesn't come can't hang the
        // test.
        const auto playUntil = [this](const auto& condition) {
            for (const double latest = world.clock.Time() + 300; !condition() && world.clock.Time() < latest;)
                world.Frame(1 / 60.0);
        };
        // Waits until the game is at the front and its view is up, so that the press falls into
        // the game and not into the spin before.
        playUntil([&] { return machine.State == MachineState::SmallGameFront && view.IsActive(); });
        Play(1);
        EXPECT_TRUE(spin.Get<engine::Button>()->looksDisabled) << "it does nothing yet";
        // The button looks disabled, yet the press is taken note of where the game grants it.
        machine.SpinButtonDown();
        playUntil([&] { return machine.State == MachineState::Idle; });
        // Half a second for the next spin to start by itself, or for the machine to prove that it
        // stays idle.
        Play(0.5);
        EXPECT_EQ(machine.State, isGranted ? MachineState::Spinning : MachineState::Idle);
    }
}

// They are rounds of the machine, beside which the view shows what multiplies their wins.
TEST_F(TestMachine, PaysRespinsWhoseLampsAreLit) {
    const BonusTrigger respins{"M66", SmallGameState::ReSpinRatio};
    world.content.SetReader(ReadMachine(respins.machine));
    int mostLamps = 0;
    for (const FoundRound& round : FindRounds(respins, 20)) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, respins.machine, *this);
        const std::uint64_t before = CreditsManager::Instance().Credits();
        const engine::Node& view = machine.View()->Views().Find(respins.game)->GetNode();
        // Counts the pictures named Lit that are fully opaque, so a lamp that is still fading
        // doesn't count.
        const auto countLit = [&view] {
            std::vector<engine::Image*> pictures;
            view.GetAllBelow(pictures);
            return static_cast<int>(std::ranges::count_if(pictures, [](const engine::Image* picture) {
                return picture->GetNode().Name() == "Lit" && picture->GetNode().alpha == 1;
            }));
        };
        machine.SpinButtonDown();
        int lamps = 0;
        for (const double latest = world.clock.Time() + 600;
             machine.State != MachineState::Idle && world.clock.Time() < latest;) {
            world.Frame(1 / 60.0);
            // The lamps are out again soon after the round ends, so the most seen at once has to
            // be kept along the way.
            lamps = std::max(lamps, countLit());
            if (machine.State == MachineState::PostSpin) {
                ASSERT_NO_FATAL_FAILURE(ExpectOneCount(*machine.View()));
            }
        }
        EXPECT_EQ(CreditsManager::Instance().Credits(), before - BonusTrigger::kBet + round.paid);
        EXPECT_GE(lamps, 1);
        Play(1);
        EXPECT_EQ(countLit(), 0);
        mostLamps = std::max(mostLamps, lamps);
    }
    // A single lit lamp is enough for a round to pass; at least one round must have lit a second.
    EXPECT_GE(mostLamps, 2);
}

} // namespace
