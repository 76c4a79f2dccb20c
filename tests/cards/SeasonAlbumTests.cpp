/*
 * Walks through the book, the album and the single-card view as a player would: a test asks the
 * season's controller for a window, lets game time pass with Play, and then reads nodes by path to
 * see what is on screen. The fixture inherits a running season and adds only the steps that these
 * tests share. Opening and closing need time to settle, so a check that comes straight after a raw
 * click sees the state before any time has passed.
 */
#include "activities/rules/ActivityManager.h"
#include "engine/view/Image.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/TextInput.h"
#include "events/LobbyEvents.h"
#include "framework/TesterMode.h"
#include "tests/cards/SeasonWindows.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "ui/windows/WindowManager.h"

using namespace engine;

namespace {

struct SeasonAlbum : SeasonWindows {
    // Nothing is asserted here, so a test can also call it after the season has ended to show that
    // the book stays away.
    void OpenBook() {
        controller.PopPrimaryView();
        Play(2);
    }
    // The node and its Image have to exist; unlike IsShown this has no answer for a missing path.
    static const std::string& PictureOf(const std::string& path) {
        return UIUtility::FindObj(path)->Get<Image>()->sprite;
    }
    void Back() {
        WindowManager::Instance().BackWindow();
        Play(1);
    }

    const CardSysConfig& config = CardSysConfig::Instance();
    // Built after the SeasonWindows constructor has run, so it holds nothing that was raised
    // there. The last event tells the present state of the machines.
    Heard<MainMapMachineActiveEvent> lobby;
};

TEST_F(SeasonAlbum, LeadsFromTheWheelToEachCardAndBack) {
    OpenBook();
    EXPECT_FALSE(lobby.events.back().Show) << "it covers the machines";
    EXPECT_TRUE(IsShown("PrimaryView/FirstCycle"));
    Play(6);
    EXPECT_FALSE(IsShown("PrimaryView/FirstCycle"));
    Back();
    EXPECT_TRUE(lobby.events.back().Show);
    OpenBook();
    EXPECT_FALSE(IsShown("PrimaryView/FirstCycle")) << "once in each cycle";

    // The wheel's cells follow the order of this list, so cell 1 leads to groups[1].
    const auto groups = config.GetCardGroupDatas();
    auto* wheel = UIUtility::FindObj("PrimaryView/Book/Wheel/Groups")->Get<ListView>();
    auto* cell = wheel->FindCell(1)->Get<Button>();
    cell->Click();
    // Click is called directly because Press would let half a second pass in between. A second
    // album would show at the end, where two steps back must lead to the book.
    cell->Click(); // in a hurry
    Play(1);
    ASSERT_TRUE(IsOpen("CardsAlbum"));
    EXPECT_EQ(TextOf("CardsAlbum/Book/Group/Name"), groups[1].Name);
    Press("CardsAlbum/Book/Previous");
    EXPECT_FALSE(IsShown("CardsAlbum/Book/Previous"));
    // Previous has led from index 1 to index 0, so size - 1 presses reach the last group: with
    // eight groups, seven.
    for (std::size_t i = 1; i < groups.size(); ++i)
        Press("CardsAlbum/Book/Next");
    EXPECT_EQ(TextOf("CardsAlbum/Book/Group/Name"), groups.back().Name);
    EXPECT_FALSE(IsShown("CardsAlbum/Book/Next"));

    const std::string name = TextOf("CardsAlbum/Book/Cards/5/Face/Name");
    Press("CardsAlbum/Book/Cards/5");
    ASSERT_TRUE(IsOpen("ExploreLayer"));
    EXPECT_EQ(TextOf("ExploreLayer/Card/Name"), name);
    // The first step leaves the card, the second the album.
    Back();
    Back();
    ASSERT_TRUE(IsOpen("PrimaryView")) << "one album has opened";
    EXPECT_EQ(UIUtility::FindObj("PrimaryView/Book")->alpha, 1);
}

TEST_F(SeasonAlbum, TellsHowLongTheSeasonLastsAndClosesWithIt) {
    OpenBook();
    // The season lasts 216,000 seconds, two and a half days. Part of a day is dropped from the
    // text, and the time of day left over appears only when no whole day remains.
    EXPECT_EQ(TextOf("PrimaryView/Top/End/Days"), "2 DAYS");
    EXPECT_FALSE(IsShown("PrimaryView/Top/End/Time"));
    Back();
    Play(2 * kDay, 60);
    OpenBook();
    EXPECT_EQ(TextOf("PrimaryView/Top/End/Days"), "0 DAYS");
    EXPECT_TRUE(IsShown("PrimaryView/Top/End/Time"));
    // Album and card are laid over the book, so the end of the season meets three windows at once.
    controller.TryPopWindow(CardSysWindowType::CardsAlbum, /*force=*/true);
    controller.TryPopWindow(CardSysWindowType::ExploreLayer, /*force=*/true);
    // The steps of this test add up to at least 2 + 1 + 172,800 + 2 + 43,200 = 216,005 seconds,
    // just past the end at 216,000.
    Play(kDay / 2, 60);
    EXPECT_TRUE(IsOpen("")) << world.status.ToJson();
    OpenBook();
    EXPECT_TRUE(IsOpen("")) << "there is no season";
}

TEST_F(SeasonAlbum, LeavesARecordAloneThatTakesThePlaceOfItsOwn) {
    controller.TryPopWindow(CardSysWindowType::FrenzyChallengeView, /*force=*/false);
    AddCards({config.GetCardDatas(true, true).front()->Id});
    controller.PopSummaryView(/*force=*/false);
    Play(0.5);
    ASSERT_TRUE(IsOpen("FrenzyChallengeView")) << "the cards wait";

    // The new record has to be in the user data before the event that announces it. Its seven
    // stars and empty collection would change if the waiting cards were still written into it.
    CardSysSeasonUserData other;
    other.starCount = 7;
    UserBasicData::Instance().CardSysSeasonDataBytes = CardSysSeasonUserDataManager::Encode(other);
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    Play(0.5);
    EXPECT_TRUE(IsOpen(""));
    // Asked for anew, because the fixture's reference was taken before this load.
    EXPECT_EQ(ActivityManager::Opened<CardSeasonActivity>()->SeasonUserData().starCount, 7);
    EXPECT_EQ(ActivityManager::Opened<CardSeasonActivity>()->SeasonUserData().collectedCards.size(), 0u);
}

TEST_F(SeasonAlbum, HasAConsoleForTestersAlone) {
    OpenBook();
    EXPECT_FALSE(IsShown("PrimaryView/Top/Test"));
    Back();
    TesterMode::Instance().isOn = true;
    OpenBook();
    Press("PrimaryView/Top/Test");
    const auto type = [](const std::string& field, const std::string& text) {
        UIUtility::FindObj("TestConsle/Frame/" + field)->Get<TextInput>()->SetValue(text);
    };
    type("starCount", "700");
    type("normalCards", "5");
    type("goldenCards", "");
    Press("TestConsle/Frame/Save");
    EXPECT_EQ(season->SeasonUserData().starCount, 700);
    EXPECT_EQ(season->GetWildCardsByRarity(ZvsCardRarity::Normal).size(), 5u);
    EXPECT_TRUE(season->GetWildCardsByRarity(ZvsCardRarity::Golden).empty());
    EXPECT_TRUE(IsShown("PrimaryView/Entries/Wild")) << "the book shows them at once";

    const int group = config.GetCardGroupDatas().front().Id;
    // The two ids below are the ends of a range. Both rarities are listed, so that it takes in the
    // group's golden cards too.
    const auto cards = config.GetCardDatasByGroupId(group, ZvsCardRarity::Both);
    type("addCardsMin", std::to_string(cards.front()->Id));
    type("addCardsMax", std::to_string(cards.back()->Id));
    Press("TestConsle/Frame/Add");
    EXPECT_TRUE(season->IsGroupComplete(group));
    bool hasCelebrated = false;
    // Closes, one by one, the windows that the new cards have brought, and notes whether the
    // celebration was among them. The limit of eight ends the loop if the book never comes back.
    for (int i = 0; i < 8 && !IsOpen("PrimaryView"); ++i) {
        hasCelebrated |= IsOpen("CompleteGroup");
        Back();
    }
    EXPECT_TRUE(hasCelebrated) << "as in a game";
}

TEST_F(SeasonAlbum, ShowsALargePictureOnceItIsThere) {
    const ZvsCardData& card = *config.GetCardDatas(/*normal=*/false, /*golden=*/true).front();
    controller.TryPopWindow(CardSysWindowType::ExploreLayer, /*force=*/true, card.Id);
    EXPECT_EQ(PictureOf("ExploreLayer/Card/Picture"), "Images/CardSys/missing_golden");
    EXPECT_FALSE(IsShown("ExploreLayer/Download"));
    EXPECT_FALSE(IsShown("ExploreLayer/Golden"));
    Back();

    AddCards({card.Id});
    controller.TryPopWindow(CardSysWindowType::ExploreLayer, /*force=*/true, card.Id);
    EXPECT_EQ(PictureOf("ExploreLayer/Card/Picture"), config.GetCardSpriteByCardId(card.Id));
    // Press would play half a second, in which the loading sign could come and go unseen.
    UIUtility::FindObj("ExploreLayer/Download")->Get<Button>()->Click();
    EXPECT_TRUE(IsShown("ExploreLayer/Card/Loading"));
    EXPECT_FALSE(IsShown("ExploreLayer/Download"));
    // Each round plays a little and then asks whether the request is still running. The extra step
    // after it gives the window time to take in the answer.
    WaitFor([this] {
        Play(0.1);
        return !world.web.IsBusy();
    });
    Play(0.1);
    EXPECT_FALSE(IsShown("ExploreLayer/Card/Loading"));
    EXPECT_TRUE(IsShown("ExploreLayer/Download")) << "this server has no pictures; the player may ask again";

    SpriteStoreManager::Instance().SetSprite(card.Md5, Picture(72, 96, {255, 0, 0, 255}));
    // Going one card back and forth shows the same card again, now with the picture that was
    // stored under its Md5.
    Press("ExploreLayer/Previous");
    Press("ExploreLayer/Next");
    EXPECT_EQ(PictureOf("ExploreLayer/Card/Picture"), SpriteStoreManager::Instance().GetSprite(card.Md5));
    EXPECT_FALSE(IsShown("ExploreLayer/Download"));
}

} // namespace
