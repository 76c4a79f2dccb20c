/*
 * Checks what players see, hear and are paid when a spin wins: banners and their counting, lines,
 * lights, sharing, free spins, jackpots and the pay table. Most tests play until a spin really
 * wins, then put a chosen multiple of the bet in place of its amount and start the effect anew, so
 * that the kind of win follows from the ratio. After that they step time and look at the view, the
 * machine's state and the credits. A second fixture adds an event that pays one win twice, and
 * uses a fixed seed instead.
 */
#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "activities/rules/ActivityManager.h"
#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "core/features/CorePlayModule.h"
#include "core/features/JackpotManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleMultiLineBack.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/PopViews.h"
#include "tests/TestLogin.h"
#include "tests/machine/TestMachine.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/audio/AudioManager.h"
#include "ui/sharing/ShareButton.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Brings about wins of a chosen size. Win returns in PostSpin with the effect just started, so
// times in the tests count from there. WinInAutoSpin goes on until the machine is Idle, with the
// banner still open.
struct Wins : TestMachine {
    // Plays until a spin wins, and lets it have won so many times the bet.
    void Win(float ratio) {
        const auto hasWon = [this] {
            return machine.State == MachineState::PostSpin && machine.GameData().WinAmount() > 0;
        };
        // Lets a win from before run out, because hasWon would otherwise take it for the new one.
        while (machine.State == MachineState::PostSpin)
            world.Frame(1 / 60.0);
        while (!hasWon()) {
            if (machine.State == MachineState::Idle) {
                // Tops up before each press, so that a long run of lost rounds can't leave the
                // player short of the bet.
                CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
                machine.SpinButtonDown();
            }
            world.Frame(1 / 60.0);
        }
        Show(ratio);
    }
    // Replaces the present win by one of the given ratio. The amount goes to 0 first because
    // AddWinAmount adds to it: with a bet of 10,000 and a ratio of 30, the win is then exactly
    // 300,000. The kinds of win are asked for after that, so that they fit the new amount. The
    // real win's effect has to end before the new one starts.
    void Show(float ratio) {
        GameData& data = machine.GameData();
        PuzzleEffect& effect = machine.View()->Effect();
        effect.EndWinEffect();
        data.SetWinAmount(0);
        creditsBeforeWin = CreditsManager::Instance().Credits();
        data.AddWinAmount(static_cast<std::uint64_t>(ratio * static_cast<float>(data.BetAmount())));
        effect.StartWinEffect(data.WinType(), data.NormalWinType(), false, true);
        machine.EndSpinEventHandler.Raise();
    }
    void WinInAutoSpin() { // and wait until the round is over
        Win(30);
        PuzzleEffect& effect = machine.View()->Effect();
        effect.EndWinEffect();
        // The mode changes between the two effects, so that the banner starts in auto spin
        // although the round was started by hand.
        machine.View()->SetSpinMode(SpinMode::Auto);
        effect.StartWinEffect(WinType::Huge, NormalWinType::None, false, true);
        Play(6);
        while (machine.State != MachineState::Idle)
            Play(0.1);
    }

    std::uint64_t creditsBeforeWin = 0;
};

// Follows one banner through its stages and then a second one that is left alone. A touch does
// nothing while the amount counts and closes the banner afterwards; without a touch, the next spin
// closes it.
TEST_F(Wins, OfABigKindHaveABannerThatCountsAndThenGoesAtATouch) {
    Open("M1");
    const PuzzleEffect& effect = machine.View()->Effect();
    const auto touch = [this] { Touch({0, 300}); };
    Win(30);
    Node& view = machine.View()->GetNode();
    const Node& glory = *view.FindDeep("Huge/Glory");
    const Button& spin = *view.FindDeep("Spin")->Get<Button>();
    Play(0.1);
    // The button looks disabled during the win but still takes touches.
    EXPECT_TRUE(spin.looksDisabled && spin.interactable);
    // Brings the time to 0.7 seconds after the win, when the amount counts but the glory is still
    // hidden. The next step reaches 1.0, when it shows.
    Play(0.6);
    EXPECT_FALSE(glory.IsActive()) << "first the symbols shine";
    EXPECT_NE(view.FindDeep("Huge/Plate/Amount")->Get<Text>()->text, "0");
    Play(0.3);
    EXPECT_TRUE(glory.IsActive());
    touch();
    EXPECT_TRUE(effect.IsShowingSpecialWinEffect()) << "it still counts";
    Play(6);
    EXPECT_EQ(machine.State, MachineState::Idle) << "the round waits for the count alone";
    EXPECT_FALSE(spin.looksDisabled);
    touch();
    EXPECT_FALSE(effect.IsShowingSpecialWinEffect());

    Win(30);
    Play(8);
    machine.SpinButtonDown();
    Play(0.1);
    EXPECT_FALSE(effect.IsShowingSpecialWinEffect()) << "the next spin takes it away";
}

TEST_F(Wins, OfGreatKindsAreHeardForAsLongAsTheyCount) {
    Open("M1");
    constexpr std::pair<float, AudioType> kFanfares[] = {{30, AudioType::BigWin}, {200, AudioType::EpicWin}};
    for (const auto& [ratio, fanfare] : kFanfares) {
        Win(ratio);
        // The tick time is read after Win because it depends on the size of the present win.
        EXPECT_GT(AudioManager::GetSeconds(fanfare), machine.PuzzleConfig->GetNumberTickTime()) << ratio;
    }
}

// A win of 60 bets is followed by a spin worth one. The total is then 61 bets, but the time to
// count has to follow the single bet, so it falls below half of what it was.
TEST_F(Wins, OfASpinInABonusGameCountForAsLongAsTheyAloneAreWorth) {
    Open("M56");
    Win(60);
    const GameData& data = machine.GameData();
    const float great = machine.PuzzleConfig->GetNumberTickTime();
    // These are copies, while data is a reference that sees the new amounts after AddWinOfSpin.
    const std::uint64_t won = data.WinAmount(), credits = CreditsManager::Instance().Credits();
    CoreSpinResult& spin = *machine.GetCurSpinResult();
    // Amount and ratio are set together, so that the spin's result agrees with itself: one bet,
    // ratio 1.
    spin.WinAmount = data.BetAmount();
    spin.WinRatio = 1;
    machine.GameData().AddWinOfSpin(spin);
    EXPECT_EQ(data.WinAmount(), won + spin.WinAmount);
    EXPECT_EQ(CreditsManager::Instance().Credits(), credits + spin.WinAmount);
    EXPECT_LT(machine.PuzzleConfig->GetNumberTickTime(), great / 2);
}

TEST_F(Wins, OnSeveralLinesAreShownTogetherThenInTurn) {
    Open("M56");
    std::size_t lines = 0;
    // Wins on a single line have nothing to take turns with, so this plays on until a spin pays on
    // two or more.
    while (lines < 2) {
        Win(2);
        lines = machine.GetCurSpinResult()->MultiLineCheckResult->PayoutInfos().size();
    }
    const Mesh& drawn = *machine.View()->ReelFrame().GetNode().Find("Lines")->Get<Mesh>();
    // All lines share one mesh, and the division takes for granted that each adds the same number
    // of points. With two lines, half of them belong to each.
    const std::size_t all = drawn.points.size(), single = all / lines;
    // Half a second puts the checks between two changes. With two lines they fall at 2.5 and 4.5
    // seconds for the single lines and at 6.5 for all of them again.
    Play(0.5);
    for (std::size_t line = 1; line <= lines; ++line) {
        Play(2);
        EXPECT_EQ(drawn.points.size(), single) << line;
    }
    Play(2);
    EXPECT_EQ(drawn.points.size(), all);
    machine.SpinButtonDown();
    EXPECT_TRUE(drawn.points.empty());
    // An info without content stands for a win on no line; it must not draw anything.
    machine.View()->ReelFrame().MultiLineBack()->ShowPayline(MultiLineMatchInfo());
    EXPECT_TRUE(drawn.points.empty()) << "jackpot symbols light up together, but on no line";
}

TEST_F(Wins, LightUpTheSidesAsSuspenseDoes) {
    Open("M1");
    // Joins the names of all lights that are on. If two were lit at once, the joined name would
    // match none of the expected ones.
    const auto shown = [this] {
        std::string names;
        for (const Node* light : machine.View()->GetNode().Find("SideLights")->Children())
            names += light->IsActive() ? light->Name() : "";
        return names;
    };
    // Either light may be on at rest, so the test keeps the one it finds and expects it back when
    // the suspense ends.
    const std::string before = shown();
    EXPECT_TRUE(before == "SideLightIdle" || before == "SideLightHighBet") << before;
    machine.State = MachineState::Spinning;
    for (const bool isHyping : {true, false}) {
        // The flag is set before the event is raised, so that listeners which look at the machine
        // find both in agreement.
        machine.IsHypingReels = isHyping;
        TovrelEventManager::instance().Raise(HypeTriggerEvent{isHyping});
        EXPECT_EQ(shown(), isHyping ? "SideLightHype" : before);
    }
    // Win presses the button only in Idle, and no real spin is under way that would lead out of
    // Spinning.
    machine.State = MachineState::Idle;
    Win(30);
    EXPECT_EQ(shown(), "SideLightHighWin");
}

// Goes through three ways to close a banner in auto spin: a touch beside it, the collect button,
// and the collect button after telling friends. The first two keep the mode and start the next
// spin. Telling friends ends auto spin and leaves the machine Idle.
TEST_F(Wins, LetAutoSpinGoOnUnlessFriendsHearOfThem) {
    Open("M1");
    TestLogin::Begin(UserSocialState::Facebook, {"manage_pages", "publish_pages"});
    PuzzleEffect& effect = machine.View()->Effect();
    const struct { bool isCollected, isTold; } cases[] = {{false, false}, {true, false}, {true, true}};
    for (const auto& [isCollected, isTold] : cases) {
        WinInAutoSpin();
        Node& share = *effect.GetNode().Find("Huge/Plate/Share");
        if (isTold)
            Touch(share.Find("Friends")->WorldPosition());
        EXPECT_TRUE(effect.IsShowingSpecialWinEffect());
        Touch(isCollected ? share.Find("Collect")->WorldPosition() : Vec2{0, 300});
        EXPECT_FALSE(effect.IsShowingSpecialWinEffect());
        EXPECT_EQ(machine.Mode, isTold ? SpinMode::Normal : SpinMode::Auto);
        EXPECT_EQ(machine.State, isTold ? MachineState::Idle : MachineState::Spinning);
        // Back to Normal, so that the next pass starts its rounds by hand until WinInAutoSpin sets
        // the mode again.
        machine.View()->SetSpinMode(SpinMode::Normal);
    }
    // Long enough for a next round to begin if closing the last banner had still set one off.
    Play(30);
    EXPECT_EQ(machine.State, MachineState::Idle) << "the next round isn't on its way any more";
}

// Sharing is offered only to players who are logged in to Facebook, and a page opens only for
// those who press the button. The login of the second case lasts into the third, so the case
// without one has to come first.
TEST_F(Wins, CanBeToldToFriendsOnFacebook) {
    Open("M1");
    // Keeps the last page opened and is never emptied between cases, which is why the case that
    // tells friends comes last.
    std::string page;
    world.application.onOpenPage.Add(&machine, [&page](const std::string& url) { page = url; });
    const auto press = [this](const Node& control) { Touch(control.WorldPosition()); };
    const struct { bool canTell, isTold; } cases[] = {{false, false}, {true, false}, {true, true}};
    for (const auto& c : cases) {
        if (c.canTell)
            TestLogin::Begin(UserSocialState::Facebook, {"manage_pages", "publish_pages"});
        Win(30);
        Play(6);
        const PuzzleEffect& effect = machine.View()->Effect();
        Node& share = *effect.GetNode().Find("Huge/Plate/Share");
        EXPECT_EQ(share.Find("Friends")->IsActive(), c.canTell);
        if (c.isTold)
            press(*share.Find("Friends"));
        // Telling friends leaves the banner open; it is the collect button that closes it.
        EXPECT_TRUE(effect.IsShowingSpecialWinEffect());
        press(*share.Find("Collect"));
        EXPECT_FALSE(effect.IsShowingSpecialWinEffect());
        // The text is part of a web address, so its spaces are written as %20.
        EXPECT_EQ(page.find("desc=I%20Huge-Won%20in") != page.npos, c.isTold) << page;
    }
    // Auto spin is turned on before the event arrives, so a late answer from Facebook would show
    // if it changed the mode.
    machine.View()->SetSpinMode(SpinMode::Auto);
    machine.View()
        ->GetNode()
        .FindDeep("Huge/Plate/Share")
        ->Get<ShareButton>()
        ->ShareFinishedEvent.Raise(true);
    EXPECT_EQ(machine.Mode, SpinMode::Auto) << "the player has gone on before Facebook was done";
}

// A machine during an event in which a purchase lets one win be paid twice. The order matters: the
// sources are opened before the bundle is fetched from them, the event opens before the purchase
// is reported to it, and the machine is entered last. Enter is used because Open would set a
// reader for the machine's content.
struct WinsPaidTwice : Wins {
    WinsPaidTwice() {
        world.application.contentFolder = BUILD_FOLDER "/content"; // with the event
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("doublespecialwin1");
        ActivityData event;
        event.Type = ActivityType::DoubleSpecialWin;
        event.BundleName = "doublespecialwin1";
        ActivityManager::Instance().OpenActivity(event);
        // Handed over by its address, so it has to live until the call has returned.
        const IAPData purchase;
        DoubleSpecialWinActivity::OnBuySuccess(
            {IAPCatalogConfig::Instance().FindIAPItemByID("3"), &purchase});
        Enter("M1");
    }
    // The seed makes the next spin a win of the kind Big, which depends on the machine's reels and
    // the bet; if those change, another seed is needed. It is set before each press to get the
    // same spin again. A failed ASSERT here only leaves this method, and the calling test goes on.
    void WinBig() {
        machine.CoreMachine()->SetSeed(84079641);
        machine.SpinButtonDown();
        while (machine.State != MachineState::PostSpin)
            world.Frame(1 / 60.0);
        ASSERT_EQ(machine.GameData().WinType(), WinType::Big);
    }
    // Read anew at each call, as the text changes while the banner counts.
    const std::string& CountedWin() {
        return machine.View()->Effect().GetNode().Find("Big/Plate/Amount")->Get<Text>()->text;
    }
};

// Makes the same winning spin twice after one purchase. The first is paid twice, the second once,
// which shows that the purchase is used up.
TEST_F(WinsPaidTwice, CountOnOnceForAPurchase) {
    std::uint64_t win = 0, paidAgain = 0;
    // Writes to the two variables above when a round is booked, so they have to outlive the spins
    // below.
    spinFollowers.bookRound.Add(&machine, [&](const BookedRound& round) {
        win = round.win;
        paidAgain = round.paidAgain;
    });
    for (const std::uint64_t times : {2, 1}) {
        const std::uint64_t before = CreditsManager::Instance().Credits();
        WinBig();
        EXPECT_EQ(win, machine.GameData().WinAmount());
        // Only the extra payment counts here: once the win for times 2, nothing for times 1.
        EXPECT_EQ(paidAgain, (times - 1) * win);
        // The bet is taken once, however often the win is paid. With a bet of 10,000 and a win of
        // 100,000, the credits rise by 190,000 and then by 90,000.
        EXPECT_EQ(
            CreditsManager::Instance().Credits(), before - machine.GameData().BetAmount() + times * win);
        // The banner counts in two steps. Just after the tick time it shows the plain win, and 3.2
        // seconds later the doubled one; for the second spin the number has to stay as it is.
        Play(machine.PuzzleConfig->GetNumberTickTime() + 0.2);
        EXPECT_EQ(CountedWin(), StringUtility::ConvertDigitalULongToString(win));
        Play(3.2);
        EXPECT_EQ(CountedWin(), StringUtility::ConvertDigitalULongToString(times * win));
    }
}

TEST_F(WinsPaidTwice, DontCountOnInTheNextBanner) {
    WinBig();
    Play(machine.PuzzleConfig->GetNumberTickTime() + 0.2);
    // Closes the banner after the first count and before the second, so that the rest is still
    // outstanding.
    Touch({0, 300});
    ASSERT_FALSE(machine.View()->Effect().IsShowingSpecialWinEffect());
    const Text& credits = *machine.View()->GetNode().FindDeep("Credits")->GetBelow<Text>();
    Play(1);
    // Though the banner went early, the credits shown have to reach the full sum, with the second
    // payment in it.
    EXPECT_EQ(credits.text, StringUtility::ConvertDigitalULongToString(CreditsManager::Instance().Credits()));
    // Started without a spin, so the win amount is unchanged. The new banner has to stop at the
    // plain win and not take up the second count of the one before.
    machine.View()->Effect().StartWinEffect(WinType::Big, NormalWinType::None, false, true);
    Play(machine.PuzzleConfig->GetNumberTickTime() + 0.2);
    EXPECT_EQ(CountedWin(), StringUtility::ConvertDigitalULongToString(machine.GameData().WinAmount()));
}

TEST_F(Wins, OfTheGreatestKindsLetPlayersRateTheGame) {
    const auto count = [](WinType type) {
        int asked = 0;
        // Chance decides for Epic, so it is asked a thousand times. If about half say yes, the
        // count strays by some 16, and a margin of 100 leaves ample room.
        for (int i = 0; i < 1000; ++i)
            asked += PuzzleEffect::CanPopStarComment(type) ? 1 : 0;
        return asked;
    };
    EXPECT_EQ(count(WinType::Big) + count(WinType::Huge), 0);
    EXPECT_NEAR(count(WinType::Epic), 499, 100);
    // Two thousand is the most that both kinds can reach together, so each has to say yes every
    // time.
    EXPECT_EQ(count(WinType::Jackpot) + count(WinType::Incredible), 2000);

    world.content.SetReader(ReadMachine("M1"));
    // The views for the windows are brought in after the reader is set and before the machine is
    // entered, so Enter is used here instead of Open.
    BringPopViews(world);
    Enter("M1");
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const struct {
        float ratio;
        SpinMode mode;
        const char* window;
        bool hasRolledDice = true; // which players are offered otherwise
    } cases[] = {
        {30, SpinMode::Normal, ""},
        {150, SpinMode::Auto, ""},
        {150, SpinMode::Normal, "GuideStarComment"},
        {150, SpinMode::Normal, "DiceUi", false}};
    for (const auto& c : cases) {
        WindowManager::Instance().ClearAllWindows();
        // Zero days ago counts as having rolled the dice; two days ago makes the player one who is
        // offered them instead of the rating.
        UserDeviceLocalData::Instance().LastPayForDiceDate = now - std::chrono::days(c.hasRolledDice ? 0 : 2);
        // A small win first gets the machine to PostSpin. The mode is then set before Show starts
        // the win that counts, since auto spin asks for no rating.
        Win(3);
        machine.View()->SetSpinMode(c.mode);
        Show(c.ratio);
        Play(12);
        EXPECT_TRUE(machine.View()->Effect().IsShowingSpecialWinEffect());
        const Node& spin = *machine.View()->GetNode().FindDeep("Spin");
        // In normal mode the touch lands on the spin button itself. It closes the banner, and then
        // either a window opens and the machine stays Idle, or the next spin starts.
        Touch(c.mode == SpinMode::Auto ? Vec2{0, 300} : spin.WorldPosition());
        EXPECT_FALSE(machine.View()->Effect().IsShowingSpecialWinEffect());
        EXPECT_TRUE(world.status.Is("window", c.window)) << c.ratio;
        EXPECT_EQ(machine.State, *c.window ? MachineState::Idle : MachineState::Spinning) << c.ratio;
    }
}

TEST_F(Wins, AreInThePayTableForThePresentBet) {
    Open("M56"); // five lines share the bet; three captains pay 1000 times their part
    machine.GameData().SetBetIndex(0);
    const auto hasText = [this](const std::string& wanted) {
        std::vector<Text*> texts;
        machine.View()->GetNode().Find("PayTable")->GetAllBelow(texts);
        return std::ranges::any_of(texts, [&](const Text* text) { return text->text.ends_with(wanted); });
    };
    machine.View()->MachineBar().PayTableButtonDown();
    // A thousand times a fifth of the bet is 200 times the bet: 2,000,000 for a bet of 10,000. The
    // two spaces in front make sure that the whole number matches, since 12,000,000 also ends with
    // 2,000,000.
    EXPECT_TRUE(
        hasText("  " + StringUtility::ConvertDigitalULongToString(machine.GameData().BetAmount() * 200)));
    machine.SpinButtonDown();
    EXPECT_EQ(machine.State, MachineState::Idle) << "the window is open";

    // The table is closed and opened again after the bet has changed, so it has to be filled for
    // the new bet and not kept from the first time.
    WindowManager::Instance().ClearAllWindows();
    machine.GameData().SetBetIndex(1);
    machine.View()->MachineBar().PayTableButtonDown();
    EXPECT_TRUE(
        hasText("  " + StringUtility::ConvertDigitalULongToString(machine.GameData().BetAmount() * 200)));

    Open("M40"); // three cameras pay 75 times the bet
    // The pay of 75 times this bet is too large for 32 bits, and a float of that size can hold
    // only multiples of 512, so the last digits show whether whole numbers were used throughout.
    machine.GameData().SetBetOfOpenRound(100'000'000);
    machine.View()->MachineBar().PayTableButtonDown();
    EXPECT_TRUE(hasText("  7,500,000,000")) << "to the last credit";
}

// Those of M4's fourth reel, and those that lie on M9's symbols.
TEST_F(Wins, AreMultipliedBySignsThatStandForNoOthers) {
    const struct {
        const char* machine;
        const char* wilds;
    } cases[] = {
        {"M4",
         "STANDS FOR OTHERS\n<color=#FFD23A>WINS x2</color>\n<color=#FFD23A>WINS x3</color>\n"
         "<color=#FFD23A>WINS x5</color>\n"},
        {"M9", "STANDS FOR OTHERS\n<color=#FFD23A>WINS x2</color>\n<color=#FFD23A>WINS x2</color>\n"},
    };
    for (const auto& c : cases) {
        Open(c.machine);
        machine.View()->MachineBar().PayTableButtonDown();
        std::vector<Text*> texts;
        machine.View()->GetNode().Find("PayTable")->GetAllBelow(texts);
        // Gathers the matching texts in the order in which they lie below the table, so the
        // expected string fixes their order and number as well as their words.
        std::string wilds;
        for (const Text* text : texts) {
            if (text->text.find("OTHERS") != std::string::npos ||
                text->text.find("WINS x") != std::string::npos)
                wilds += text->text + '\n';
        }
        EXPECT_EQ(wilds, c.wilds) << c.machine;
        WindowManager::Instance().ClearAllWindows();
    }
}

// Plays rounds until one has won free spins and has come back to Idle, and notes on the way each
// text that the counter shows. Rounds that win none leave the list empty, so the loop goes on.
TEST_F(Wins, OfFreeSpinsCountThemOverTheReels) {
    Open("M17");
    Node& counter = *machine.View()->ReelFrame().GetNode().FindDeep("FreeSpinWord");
    const Node& butterfly = *machine.View()->GetNode().FindDeep("Butterfly/Fly");
    bool hasFlown = false;
    std::vector<std::string> shown;
    while (shown.empty() || machine.State != MachineState::Idle) {
        if (machine.State == MachineState::Idle) {
            EXPECT_FALSE(counter.IsActive());
            CreditsManager::Instance().AddCredits(100'000, CreditsChangeSource::Pay);
            machine.SpinButtonDown();
        }
        world.Frame(1 / 60.0);
        // Looks at the symbols that set off the free spins, after the reels have stopped and
        // before the counter has shown anything.
        if (shown.empty() && machine.State == MachineState::PostSpin) {
            for (const CoreSymbol& symbol : machine.CoreMachine()->PlayModule().TriggerSymbols()) {
                const PuzzleReel& reel = *machine.View()->ReelList()[symbol.ReelIndex()];
                Node& view = reel.GetPuzzleSymbol(symbol.SymbolIndex()).GetNode();
                EXPECT_EQ(view.Find("Image")->Get<Image>()->color, Color()) << "dark, but it has won them";
            }
        }
        if (butterfly.IsActive()) {
            EXPECT_EQ(machine.State, MachineState::SmallGameFront) << "the win waits for it";
            hasFlown = true;
        }
        const std::string& text = counter.Find("Sign/Count")->Get<Text>()->text;
        // The same text stands for many frames and is noted only when it differs from the last
        // one, so the list gets one entry for each spin counted.
        if (counter.Find("Sign")->IsActive() && (shown.empty() || shown.back() != text))
            shown.push_back(text);
    }
    EXPECT_TRUE(hasFlown);
    EXPECT_FALSE(counter.IsActive());
    // The number of texts has to equal the total they name. Ten free spins give ten entries, from
    // "1  of  10" to "10  of  10", so a skipped spin would show.
    const std::string count = std::to_string(shown.size());
    EXPECT_TRUE(shown.front().starts_with("1  of  ")) << shown.front();
    EXPECT_EQ(shown.back(), count + "  of  " + count);
}

// Below a certain bet the jackpot boards are dimmed. At 50,000 they light up at once, without a
// frame in between, while the amount takes time to count up to its new value.
TEST_F(Wins, OfJackpotsAreShownForTheBet) {
    world.application.contentFolder = BUILD_FOLDER "/content"; // with all tables
    // Opens the sources from the folder set above, so this has to come before the jackpots are set
    // up.
    AssetManager::Instance().OpenSources();
    JackpotManager::Instance().Init(/*secondsAway=*/0);
    UserBasicData::Instance().SetUserLevelData({100, 0}, false); // may play all bets
    machine.SetMachineName("M9");
    world.scenes.Open("Game");
    Play(0.5);
    GameData& data = machine.GameData();
    Node& boards = *machine.View()->ReelFrame().GetNode().Find("TopBoard/JackpotRow/Boards");
    const Text& grand = *boards.Find("Grand/Score")->Get<Text>();
    const std::uint64_t bonus =
        JackpotManager::Instance().GetJackpotBonusPool("M9", JackpotPoolType::Colossal)->CurrentBonus();
    data.SetBetNumber(30'000);
    EXPECT_LT(boards.brightness, 1) << "too low a bet";
    Play(0.1);
    data.SetBetNumber(50'000);
    EXPECT_EQ(boards.brightness, 1);
    Play(0.5);
    // At this bet the board shows five times the pool's bonus: 5,000,000 for a bonus of 1,000,000.
    // After half a second it must not be there yet.
    EXPECT_NE(grand.text, StringUtility::ConvertDigitalULongToString(5 * bonus)) << "it counts up";
    Play(20);
    EXPECT_EQ(grand.text, StringUtility::ConvertDigitalULongToString(5 * bonus));
}

// The banner is still open when auto spin is ended, and closing it would otherwise start the next
// round. The credits are noted after the win is paid, so a bet taken later would show as a
// difference.
TEST_F(Wins, TakeNoBetOncePlayersHaveEndedAutoSpin) {
    Open("M1");
    WinInAutoSpin();
    PuzzleEffect& effect = machine.View()->Effect();
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    // Pressed on the view and not on the controller as in the other tests. It ends auto spin but
    // leaves the banner open.
    machine.View()->SpinButtonDown();
    EXPECT_TRUE(effect.IsShowingSpecialWinEffect());
    Touch({0, 300});
    EXPECT_FALSE(effect.IsShowingSpecialWinEffect());
    Play(40);
    EXPECT_EQ(machine.State, MachineState::Idle);
    EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
}

} // namespace
