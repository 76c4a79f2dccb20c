/*
 * Tests how the season's windows follow one another: packages of cards, the wheel, the claw
 * machine, lists of rewards, challenges and the store beside them. Most of it is about order,
 * since new cards are shown only when no prize is still on its way, and what they complete comes
 * after them. The tests set the season's counters directly, open windows through the controller,
 * and play long enough for an animation to end. The last ones load other user data or let the
 * season run out with windows open, and expect that nothing stays behind.
 */
#include "tests/cards/SeasonWindows.h"

#include "activities/rules/ActivityManager.h"
#include "cards/rules/SummaryHold.h"
#include "cards/season/CardSysRewardTips.h"
#include "core/spin/PlayedMachine.h"
#include "events/CreditsEvents.h"
#include "progress/rules/RewardsManager.h"
#include "store/StoreController.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"

using engine::Node;

namespace {

// Records when credits fly to the player's balance, which several tests compare with the closing
// of a window.
struct OpenedWindows : SeasonWindows {
    Heard<CollectingCoinsEffectEvent> coins;
};

// Of a card that is golden or not, the first that the player lacks.
int FindCard(const CardSeasonActivity& season, bool golden) {
    // The first argument asks for normal cards, the second for golden ones, so exactly one kind is
    // searched, in the order of the configuration. Zero means that the player has them all.
    for (const ZvsCardData* card : CardSysConfig::Instance().GetCardDatas(!golden, golden)) {
        if (!season.IsCardCollected(card->Id))
            return card->Id;
    }
    return 0;
}

TEST_F(OpenedWindows, OpenAPackageAndCountWhatItsCardsBring) {
    // Both are picked before anything is added, so each is new to the player the first time.
    const int normal = FindCard(*season, false), golden = FindCard(*season, true);
    // A start of 100 stars and 10 turns, from which the summary has to count up.
    season->TestSetCounters(100, 10, 0);
    AddCards({normal});
    controller.PopSummaryView(/*force=*/false);
    ASSERT_TRUE(IsOpen("CardSysSummary"));
    Play(3);
    Press("CardSysSummary/Single/Settlement/Collect"); // nothing has to be counted
    EXPECT_TRUE(IsOpen(""));

    // The normal card is in the album by now, and the second golden one repeats the first.
    AddCards({normal, golden, golden}); // the last two bring a turn each, and one of them stars
    // The season's record has its new values at once; the window takes until later to arrive at
    // them. That is why they are read here and compared only at the end.
    const int stars = season->SeasonUserData().starCount, turns = season->SeasonUserData().franticSpin;
    controller.PopSummaryView(/*force=*/false);
    Node& page = *UIUtility::FindObj("CardSysSummary/Single/Settlement");
    EXPECT_FALSE(page.IsActive()) << "the package opens first";
    Play(3.5);
    ASSERT_TRUE(page.IsActive());
    // The page has just appeared and still shows the numbers from before the package. Collect
    // stays locked until the counting is over.
    EXPECT_EQ(page.Find("Stars/Count")->Get<engine::Text>()->text, "100");
    EXPECT_EQ(page.Find("Spins/Count")->Get<engine::Text>()->text, "10");
    EXPECT_FALSE(page.Find("Collect")->Get<engine::Button>()->interactable);
    Play(8);
    EXPECT_EQ(page.Find("Stars/Count")->Get<engine::Text>()->text, std::to_string(stars));
    EXPECT_EQ(page.Find("Spins/Count")->Get<engine::Text>()->text, std::to_string(turns));
    EXPECT_GT(stars, 100);
    // Two golden cards on top of 10 turns make at least 12.
    EXPECT_GT(turns, 11);
    Press("CardSysSummary/Single/Settlement/Collect");
}

TEST_F(OpenedWindows, ShowNewCardsBeforeWhatTheyHaveCompleted) {
    std::vector<int> group;
    const int groupId = CardSysConfig::Instance().GetCardGroupDatas().front().Id;
    for (const ZvsCardData* card :
         CardSysConfig::Instance().GetCardDatasByGroupId(groupId, ZvsCardRarity::Both))
        group.push_back(card->Id);

    season->TestSetCounters(0, 1, 0);
    // While the wheel is open, the cards added below have to wait for it to close.
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FranticSpin, /*force=*/true));
    AddCards(group);
    // A second call makes a second package, with a card that is a duplicate by now. The summary
    // then uses its page for several packages, which counts cards by level.
    AddCards({group.front()});
    Play(1);
    WindowManager::Instance().BackWindow();
    Play(0.5);
    ASSERT_TRUE(IsOpen("CardSysSummary")) << "the wheel shows what it has won when it closes";
    const ZvsCardData& first = *CardSysConfig::Instance().GetCardDataById(group.front());
    EXPECT_TRUE(TextOf("Several/Frame/Normal" + std::to_string(first.Level) + "/Count").starts_with("X"));
    WindowManager::Instance().BackWindow();
    Play(0.5);
    // Either window may come first, as the whole group, golden cards included, can meet a
    // challenge as well as complete the group.
    EXPECT_TRUE(IsOpen("FrenzyChallengeView") || IsOpen("CompleteGroup")) << world.status.ToJson();
}

// The store's window belongs to its scene, those of the season outlive it. Whichever opens later lies above.
TEST_F(OpenedWindows, LieAboveTheStoreThatHasBroughtThem) {
    StoreController& store = StoreController::Instance();
    const auto openStore = [&] {
        store.TryShowBigStore();
        Play(1);
        EXPECT_TRUE(IsOpen("BigStore"));
    };
    const auto openChallenge = [&] {
        // A failed assertion leaves only this lambda, not the test.
        ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FrenzyChallengeView, /*force=*/true, 1));
        Play(1);
        EXPECT_TRUE(IsOpen("FrenzyChallengeView"));
    };
    const auto tap = [this](const char* button) { // throws if it is covered
        Tap(button);
        Play(0.5);
    };
    openStore();
    // The challenge opens second and has to be closed first. Further down the order is turned
    // round, so that neither kind of window is on top merely because of its kind.
    openChallenge();
    tap("FrenzyChallengeView/Frame/Collect");
    tap("BigStore/Frame/Close");
    openChallenge();
    openStore();
    tap("BigStore/Frame/Close");
    tap("FrenzyChallengeView/Frame/Collect");
    EXPECT_TRUE(IsOpen(""));

    openStore();
    openChallenge();
    WindowManager::Instance().ClearAllWindows();
    Play(0.5); // an offer may follow the store
    // Asks for the two nodes and not for the open window, since that may be an offer.
    EXPECT_FALSE(IsShown("BigStore") || IsShown("FrenzyChallengeView"));
}

TEST_F(OpenedWindows, CloseByThemselvesOnlyInAutoSpin) {
    // A reference to the machine's own mode, so each assignment below takes effect in the running
    // game.
    SpinMode& mode = PlayedMachine::Instance().Mode;
    const auto isOpenAfter = [this](double seconds) {
        Play(seconds);
        return IsOpen("FrenzyChallengeView");
    };
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FrenzyChallengeView, /*force=*/true, 1));
    // Seven seconds are more than the countdown needs in auto spin; without it nothing may happen
    // in that time.
    EXPECT_TRUE(isOpenAfter(7));
    mode = SpinMode::Auto;
    // After 3.5 seconds the countdown still stands at 2, so the change of mode below comes before
    // it has run out.
    EXPECT_TRUE(isOpenAfter(3.5));
    EXPECT_EQ(TextOf("FrenzyChallengeView/Frame/Collect/Time"), "2");
    mode = SpinMode::Normal;
    EXPECT_TRUE(isOpenAfter(7)) << "auto spin has ended";
    EXPECT_EQ(TextOf("FrenzyChallengeView/Frame/Collect/Time"), "");
    mode = SpinMode::Auto;
    Node* info = UIUtility::FindObj("FrenzyChallengeView")->Find("Info");
    // Shown by hand in place of a player who reads the rules. The window must not close under him,
    // and the countdown goes on only when the page is hidden again.
    info->SetActive(true);
    EXPECT_TRUE(isOpenAfter(7)) << "its button is covered";
    info->SetActive(false);
    EXPECT_FALSE(isOpenAfter(7));
    // The difference from the first call is the missing last argument. Without a challenge to
    // report, the window counts as the player's own choice and stays, though the mode is still
    // auto.
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FrenzyChallengeView, /*force=*/true));
    EXPECT_TRUE(isOpenAfter(7)) << "the player has opened it himself";
}

TEST_F(OpenedWindows, TurnTheWheelUntilThePrizeIsInFront) {
    // Takes the prize and closes whatever follows until the wheel is back in front. The limit of
    // 20 ends the loop if it never comes.
    const auto collect = [this] {
        Press("CardSysRewardTips/Frame/Buttons/Collect");
        for (int i = 0; i < 20 && !IsOpen("FranticSpin"); ++i) // cards that were won, and what they complete
            WindowManager::Instance().BackWindow();
    };
    season->TestSetCounters(0, 3, 0);
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FranticSpin, /*force=*/true));
    Play(1);
    EXPECT_EQ(TextOf("FranticSpin/Left/Text"), "3 SPINS LEFT");
    const std::uint64_t before = CreditsManager::Instance().Credits();
    Press("FranticSpin/Spin");
    EXPECT_FALSE(UIUtility::FindObj("FranticSpin/Spin")->Get<engine::Button>()->interactable);
    // Tries to leave in the middle of the turn, half a second after it has begun.
    WindowManager::Instance().BackWindow();
    Play(1);
    ASSERT_TRUE(IsOpen("FranticSpin")) << "a turn can't be left";
    Play(6);
    ASSERT_TRUE(IsOpen("CardSysRewardTips"));
    const std::string prize = TextOf("CardSysRewardTips/Frame/List/Reward/Texts/Value");
    // The wheel has to stop with the same prize in its front cell that the list of rewards names.
    EXPECT_EQ(TextOf("FranticSpin/Wheel/Cells/1/Value"), prize) << "the cell in front";
    collect();
    // The prize is left to chance. Coins fly exactly once if it has changed the credits, and not
    // at all if it was something else.
    EXPECT_EQ(coins.events.size(), CreditsManager::Instance().Credits() != before ? 1u : 0u);

    // Read again instead of taken as 3 - 1 = 2, because the prize may have brought more turns.
    const int turns = season->SeasonUserData().franticSpin;
    Press("FranticSpin/All");
    ASSERT_TRUE(IsOpen("CardSysRewardTips"));
    int count = 0;
    // Equal prizes share a line, so the lines are fewer than the turns but their counts add up to
    // them. Each text begins with a letter, as in "x2", which is cut off before the number is
    // read.
    for (const Node* line : UIUtility::FindObj("CardSysRewardTips/Frame/List")->Children())
        count += std::stoi(const_cast<Node*>(line)->Find("Count")->Get<engine::Text>()->text.substr(1));
    EXPECT_EQ(count, turns);
    collect();
    Press("FranticSpin/Prizes");
    EXPECT_TRUE(IsOpen("CardSysRewardTips")) << "the same ones again";
}

TEST_F(OpenedWindows, KeepNewCardsBackUntilWheelAndClawHaveShownTheirPrize) {
    // This card waits from here on, through the wheel and the claw, until the claw's prize has
    // been collected.
    AddCards({FindCard(*season, false)});
    const ConsumeStarExtraReward wildCard{RewardType::CollectCardNormalWild, 604, 1000};
    season->TestSetCounters(0, 1, 0);
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::FranticSpin, /*force=*/true));
    Play(1);
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::ClawCut, /*force=*/true, wildCard));
    // The request comes while two windows are still busy. It must neither cover the claw nor be
    // forgotten.
    controller.PopSummaryView(/*force=*/false); // a round of the machine below is over
    EXPECT_TRUE(IsOpen("ClawCut"));
    Play(7);
    Press("CardSysRewardTips/Frame/Buttons/Collect");
    // The wheel is still open below, but it isn't turning, so it holds nothing back.
    ASSERT_TRUE(IsOpen("CardSysSummary"));
    WindowManager::Instance().BackWindow();

    // Now the wheel is turning, and the same request has to wait again.
    Press("FranticSpin/Spin");
    AddCards({FindCard(*season, false)});
    controller.PopSummaryView(/*force=*/false);
    EXPECT_TRUE(IsOpen("FranticSpin"));
}

TEST_F(OpenedWindows, CountFromNothingWhatIsSpentAlready) {
    AddCards({FindCard(*season, true)});
    // The golden card has brought a turn, and the counter is set to zero as if it were spent.
    // Counting from the present value less the gain would begin at 0 - 1 = -1; the text must not
    // go below zero.
    season->TestSetCounters(0, 0, 0);
    controller.PopSummaryView(/*force=*/false);
    EXPECT_EQ(TextOf("CardSysSummary/Single/Settlement/Spins/Count"), "0");
}

TEST_F(OpenedWindows, PlayTheClawMachineOnceADay) {
    // The price comes from the configuration, so one star less is just too few and the exact price
    // is just enough.
    const int cost = CardSysConfig::Instance().GetInfinityMachineDataByIndex(0).StarCost;
    season->TestSetCounters(cost - 1, 0, 0);
    ASSERT_TRUE(controller.TryPopWindow(CardSysWindowType::ClawCutEntrance, /*force=*/true));
    Press("ClawCutEntrance/Frame/0/Play");
    EXPECT_TRUE(IsOpen("ClawCutEntrance")) << "too few stars";
    season->TestSetCounters(cost, 0, 0);
    // The window is still open from before and has to follow the counter without being opened
    // again.
    EXPECT_EQ(TextOf("ClawCutEntrance/Frame/Stars/Count"), std::to_string(cost));
    Press("ClawCutEntrance/Frame/0/Play");
    ASSERT_TRUE(IsOpen("ClawCut"));
    Play(7);
    ASSERT_TRUE(IsOpen("CardSysRewardTips"));
    // The prize is on show but not collected yet, so no coins may fly.
    EXPECT_TRUE(coins.events.empty());
    Press("CardSysRewardTips/Frame/Buttons/Collect");
    EXPECT_FALSE(coins.events.empty()) << "the machine's credits";
}

TEST_F(OpenedWindows, ListRewardsAndThenTheCardsOfTheLastList) {
    const RewardNode package{7, RewardType::CollectCardPackage, 1, "1", ""};
    const RewardNode other{8, RewardType::CollectCardPackage, 2, "2", ""};
    const RewardNode credits{9, RewardType::Credits, 1000, "", "CREDITS"};
    bool isLater = false;
    const auto open = [&] {
        // Gives the player the package itself; the window opened next only lists rewards. Without
        // this there would be no cards to show after the list.
        RewardsManager::Instance().AddReward({package}, /*merge=*/false);
        EXPECT_TRUE(controller.TryOpenRewardTips(
            {package, credits, other}, "", /*force=*/true, {}, [&] { isLater = true; }));
        Play(0.5);
    };
    open();
    const Node& list = *UIUtility::FindObj("CardSysRewardTips/Frame/List");
    // Each package node counts as one, so the two make "x2" and not 1 + 2 = 3. Together with the
    // credits that leaves two lines.
    ASSERT_EQ(list.Children().size(), 2u) << "packages count together";
    EXPECT_EQ(list.Children()[0]->Find("Count")->Get<engine::Text>()->text, "x2");
    // Opened while the first list is still there, so this one has to queue behind it.
    open();
    EXPECT_TRUE(coins.events.empty());
    WindowManager::Instance().BackWindow();
    Play(0.5);
    // One list has been closed, so its coins have flown once; those of the second are still to
    // come. The cards wait for the second list as well.
    EXPECT_EQ(coins.events.size(), 1u);
    ASSERT_TRUE(IsOpen("CardSysRewardTips")) << "the other list";
    WindowManager::Instance().BackWindow();
    Play(0.5);
    ASSERT_TRUE(IsOpen("CardSysSummary"));
    WindowManager::Instance().BackWindow();
    Play(0.5);

    open();
    // Later runs the callback and leaves the new cards for another time.
    Press("CardSysRewardTips/Frame/Buttons/Later");
    EXPECT_TRUE(isLater);
    EXPECT_FALSE(IsOpen("CardSysSummary"));

    // The general window for rewards has to bring the waiting cards too, once it is closed.
    PopWindowManager::Instance()->PopCommonRewardsTips({package, other}, "", /*merge=*/true);
    Play(0.5);
    EXPECT_EQ(TextOf("CommonRewardsTipsUI/Frame/Rewards/List/Reward/Value"), "2") << "not its id";
    Press("CommonRewardsTipsUI/Frame/Collect");
    EXPECT_TRUE(IsOpen("CardSysSummary"));
}

TEST_F(OpenedWindows, CloseWithTheSeasonWhateverTheyDo) {
    season->TestSetCounters(10'000, 20, 0);
    AddCards({FindCard(*season, false), FindCard(*season, true)});
    // Lives until the end of the test and keeps the summary of new cards back meanwhile, so the
    // windows below can lie on one another undisturbed.
    const SummaryHold hold;
    for (const CardSysWindowType type :
         {CardSysWindowType::FranticSpin, CardSysWindowType::ClawCutEntrance, CardSysWindowType::ClawCut}) {
        ASSERT_TRUE(controller.TryPopWindow(type, /*force=*/true)) << engine::NameOf(type);
        Play(0.5);
    }
    // Press doesn't mind that other windows lie above the wheel, so the season ends with a turn
    // under way, a list asked for, a window queued and a group chosen.
    Press("FranticSpin/Spin");
    controller.TryOpenRewardTips(RewardsManager::Instance().GetRewardsById(601), "", /*force=*/false);
    controller.AddToWindowList({CardSysWindowType::FranticSpin});
    controller.SetCurrentDisplayGroupIndex(5);
    EXPECT_FALSE(IsOpen(""));
    Play(1);
    TovrelEventManager::instance().Raise(UserDataLoadEvent()); // another player's data
    // Longer than a turn of the wheel or a run of the claw, so a late callback would have opened
    // its window by now.
    Play(8);
    EXPECT_TRUE(IsOpen("")) << world.status.ToJson();
    EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown());
    EXPECT_EQ(controller.CurrentDisplayGroupIndex(), 0) << "the next season may have fewer groups";
}

struct SeasonOfAnySize : SeasonWindows, testing::WithParamInterface<int> {
    // GetParam is static in GoogleTest, so it can be used before the base that offers it has been
    // constructed.
    SeasonOfAnySize() : SeasonWindows(GetParam()) {}
};

TEST_P(SeasonOfAnySize, TakesEachOfItsWindowsAlong) {
    const CardSysConfig& config = CardSysConfig::Instance();
    EXPECT_EQ(config.CardGroupCount(), GetParam());
    const RewardNode credits{9, RewardType::Credits, 1000, "", "CREDITS"};
    // Nine cards to a group: with 3 groups the last card is 27, with 8 it is 72. The highest ids
    // show whether a window copes with the end of its tables.
    const int lastGroup = GetParam(), lastCard = 9 * lastGroup;
    const CardSysWindowInfo windows[] = {
        {CardSysWindowType::PrimaryView},
        {CardSysWindowType::ClawCutEntrance},
        {CardSysWindowType::ClawCut},
        {CardSysWindowType::CardsAlbum, true, lastGroup},
        {CardSysWindowType::ExploreLayer, true, lastCard},
        {CardSysWindowType::WildCardTable},
        {CardSysWindowType::FranticSpin},
        {CardSysWindowType::CardSysRewardTips, true, CardSysRewards{{{credits, 1}}}},
        {CardSysWindowType::WildCardSelect},
        {CardSysWindowType::FrenzyChallengeView, true, lastGroup},
        {CardSysWindowType::CompleteGroup, true, lastGroup},
        {CardSysWindowType::CompleteAll, true, 0},
        {CardSysWindowType::CardSysSummary}}; // covers the others
    // Sets up counters and wild cards each time, because the load of other user data may have
    // taken them away. The wild cards last ten days, longer than the season, so a window can't
    // close merely because they have run out.
    const auto open = [&](const CardSysWindowInfo& window) {
        season->TestSetCounters(1000, 20, 0);
        season->AddWildCard(ZvsCardRarity::Both, 10 * kDay);
        AddCardResult package; // of cards that are there now
        package.commingCards = config.GetCardDatas(true, true);
        // The summary needs the packages that were just built, which the table above can't hold;
        // the other windows take their argument from there.
        const bool isSummary = window.type == CardSysWindowType::CardSysSummary;
        EXPECT_TRUE(controller.TryPopWindow(
            window.type, window.force, isSummary ? std::any(std::vector{package, package}) : window.about));
        Play(1);
        EXPECT_TRUE(IsOpen(std::string(engine::NameOf(window.type)))) << world.status.ToJson();
    };
    for (const CardSysWindowInfo& window : windows) {
        SCOPED_TRACE(engine::NameOf(window.type));
        open(window);
        TovrelEventManager::instance().Raise(UserDataLoadEvent()); // another player's data
        Play(1);
        EXPECT_TRUE(IsOpen("")) << world.status.ToJson();
        EXPECT_FALSE(SummaryHold::IsHeld()) << "new cards would never be shown again";
        // Loading has closed the season. Entering the map opens it again as a new activity, which
        // has to be fetched before the next window is tried.
        TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
        season = ActivityManager::Opened<CardSeasonActivity>();
        ASSERT_TRUE(season);
    }
    // This time nothing is closed in between, so all of them lie on one another when the season
    // ends after two and a half of these three days.
    for (const CardSysWindowInfo& window : windows)
        open(window);
    Play(3 * kDay, 60);
    EXPECT_FALSE(season);
    EXPECT_TRUE(IsOpen("")) << world.status.ToJson();
    EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown());
}

// Eight groups are the fixture's default; three make a season in which a fixed index or page would
// point past the end.
INSTANTIATE_TEST_SUITE_P(Groups, SeasonOfAnySize, testing::Values(3, 8));

} // namespace
