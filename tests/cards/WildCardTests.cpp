/*
 * Tests wild cards, which the player turns into a card of his choice, and what else belongs to an
 * open season: challenges and extras in the store. The fixture opens the activity directly from a
 * row, without a table of events. Tests then press through the windows by path, where a button
 * that can't be reached throws, and compare the result with the season's record.
 */
#include "activities/rules/ActivityManager.h"
#include "assets/AssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "tests/WindowGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/windows/WindowManager.h"

namespace {

constexpr int kDay = 86'400;

// The season that players get, while it is open.
struct WildCards : WindowGame {
    WildCards() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        ActivityData row;
        row.Type = ActivityType::CardSeason;
        row.BundleName = "cardseason1";
        // The bundle has to be on the device before the activity opens, and the season can be
        // fetched only after that.
        PlayerTrials::Download(row.BundleName);
        ActivityManager::Instance().OpenActivity(row);
        windows.Init();
        season = ActivityManager::Opened<CardSeasonActivity>();
    }
    void Open(CardSysWindowType type) {
        windows.TryPopWindow(type, /*force=*/true);
        Play(0.5);
    }
    static std::string TextAt(const char* path) {
        return UIUtility::FindObj(path)->Get<engine::Text>()->text;
    }
    std::size_t Count(ZvsCardRarity rarity) const { return season->GetWildCardsByRarity(rarity).size(); }

    CardSysSeasonActivityController& windows = CardSysSeasonActivityController::Instance();
    engine::Ref<CardSeasonActivity> season;
};

TEST_F(WildCards, BecomeTheCardThatThePlayerSeesAndConfirms) {
    // One wild card for normal cards and two that serve for both rarities. The window calls the
    // latter Super, hence its count of 2.
    season->AddWildCard(ZvsCardRarity::Normal, kDay);
    season->AddWildCard(ZvsCardRarity::Both, kDay);
    season->AddWildCard(ZvsCardRarity::Both, 2 * kDay);
    Open(CardSysWindowType::WildCardSelect);
    EXPECT_EQ(TextAt("WildCardSelect/Frame/Super/Count/Text"), "2");
    EXPECT_ANY_THROW(FindPressSpot("Golden/Choose", PressKind::Tap)) << "he has none";

    Press("Super/Choose");
    Press("Cards/9");
    // Turning the page leaves the choice of card 9 behind. WantIt must not ask about a card that
    // the player no longer sees, so there is no Yes to press until he turns back.
    Press("Frame/Next");
    Press("WantIt");
    EXPECT_ANY_THROW(FindPressSpot("Yes", PressKind::Tap)) << "what he has chosen is on another page";
    Press("Frame/Previous");
    Press("WantIt");
    const auto tellsOfCard = [] { return UIUtility::FindObj("Query/Frame/Owned")->IsActive(); };
    EXPECT_FALSE(tellsOfCard());
    Press("Yes");
    EXPECT_TRUE(season->IsCardCollected(9));
    EXPECT_EQ(season->SeasonUserData().collectedCards.size(), 1u);
    // One of the two was used; the normal one is untouched.
    EXPECT_EQ(Count(ZvsCardRarity::Both), 1u);
    EXPECT_EQ(Count(ZvsCardRarity::Normal), 1u);

    // The new card has opened windows of its own, which would lie over the next choice.
    WindowManager::Instance().ClearAllWindows(); // what it has brought
    Open(CardSysWindowType::WildCardSelect);
    Press("Super/Choose");
    Press("Cards/9");
    Press("WantIt");
    EXPECT_TRUE(tellsOfCard()) << "he has it already";
}

TEST_F(WildCards, TakeTheirTableAlongWhenTheyAreOver) {
    season->AddWildCard(ZvsCardRarity::Golden, 60);
    Open(CardSysWindowType::WildCardSelect);
    Press("Golden/Choose");
    EXPECT_TRUE(IsOpen("WildCardTable"));
    Press("Cards/1");
    // Half a second has passed already while the window opened, so the 60 seconds of the wild card
    // are over at the end.
    Play(60, 0.5);
    EXPECT_FALSE(IsOpen("WildCardTable"));
    EXPECT_EQ(Count(ZvsCardRarity::Golden), 0u);

    season->AddWildCard(ZvsCardRarity::Golden, 60);
    Open(CardSysWindowType::WildCardSelect);
    // Here only the window before the table is open. It stays and brings its count down to zero.
    Play(61, 0.5);
    EXPECT_EQ(TextAt("WildCardSelect/Frame/Golden/Count/Text"), "0");
}

TEST_F(WildCards, LeadToTheChallengesThatTheyWin) {
    const CardSysConfig& config = CardSysConfig::Instance();
    // With nine cards to a group these are the last ones of the first three groups.
    season->AddCards(
        {config.GetCardDataById(9), config.GetCardDataById(18), config.GetCardDataById(27)}, true);
    // Read after the cards have been added, so that the turns they bring themselves are left out.
    // The three more at the end come from the challenges alone.
    const int turns = season->SeasonUserData().franticSpin;
    windows.PopSummaryView(/*force=*/true);
    WindowManager::Instance().BackWindow();
    Play(1);
    EXPECT_EQ(TextAt("FrenzyChallengeView/Frame/Progress/Text"), "3/13");
    EXPECT_EQ(season->SeasonUserData().gotFrenzyChallenge, 3) << "he has seen them";
    Press("FrenzyChallengeView/Frame/Collect");
    EXPECT_EQ(season->SeasonUserData().franticSpin, turns + 1 + 2);

    // The same window with nothing left to collect, so its button has another text.
    Open(CardSysWindowType::FrenzyChallengeView);
    EXPECT_EQ(TextAt("FrenzyChallengeView/Frame/Collect/Text"), "KEEP GOING");
}

TEST_F(WildCards, ShareTheSeasonWithPackagesOfTheStore) {
    StoreExtraManager& store = StoreExtraManager::Instance();
    EXPECT_EQ(store.GetActivityExtraRewardNodes("3").size(), 1u) << "a package of cards";
    season->onGetStoreCards.Raise(ZvsCardRarity::Golden);
    // Both purchases have to share one line in the store's tips.
    season->onGetStoreCards.Raise(ZvsCardRarity::Golden); // another purchase
    Play(0.1);
    const auto& lines = StoreTipsExtraGridContainer::Instance().Grids();
    EXPECT_EQ(std::ranges::count_if(lines, [](const auto& line) { return bool(line); }), 1);

    // Closing the season has to take its extras out of the store as well.
    season->CloseActivity();
    EXPECT_TRUE(store.GetActivityExtraRewardNodes("3").empty());
}

} // namespace
