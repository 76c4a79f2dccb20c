/*
 * Plays a card season from its tables to its saved record: cards come in from packages, groups and
 * the album pay credits, and known cards turn into stars that buy turns. The fixture writes small
 * tables and a season bundle, opens the season through the same events as the game, and then
 * drives it by rounds, level-ups, purchases and the passing of time. Tests compare the live data
 * with what is decoded from the player's saved bytes, so a missing save shows up too.
 */
#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Files.h"
#include "events/AccountEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "progress/rules/RewardsManager.h"
#include "store/rules/StoreManager.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

namespace {

constexpr std::uint64_t kHour = 3600, kDay = 24 * kHour;
constexpr int kStar = 5, kGroupPrize = 1000, kAlbumPrize = 10000; // of each card, and credits

// Two groups of three cards, the last of each golden. Package 1 has one card of the lowest tier, which is
// card 11; package 2 all that there is, and costs 500 in bets; package 3 is golden.
struct CardSeason : testing::Test, OnlineGame {
    CardSeason() {
        std::vector<ZvsCardData> cards;
        // The groups come in falling order, here and in the group table, so nothing may rely on
        // sorted rows. The ids are 21, 22, 23, 11, 12 and 13.
        for (const int group : {2, 1}) {
            for (int i = 1; i <= 3; ++i) {
                ZvsCardData& card = cards.emplace_back();
                card.Id = group * 10 + i;
                card.Group = group;
                card.Rarity = i == 3;
                card.StarValue = kStar;
                // A golden card has 1 here and so brings one turn, and the others bring none.
                card.SpinValue = card.Rarity;
                card.Weight = card.Level = 1;
                // The weight lists in the bundle's config have one entry each, for index 0, which
                // is the index of card 11.
                card.PackageIndex = card.Id == 11 ? 0 : card.Id;
            }
        }
        std::vector<ZvsCardGroupData> groups(2);
        for (int i = 0; i < 2; ++i) {
            groups[i].Id = 2 - i;
            groups[i].FinishRewards = kGroupPrize;
        }
        std::vector<InfinityMachineData> buttons(1);
        buttons[0].StarCost = 2 * kStar;
        buttons[0].Rewards = 700;
        // This is the id in extra_reward_infos below, which leads to reward 90.
        buttons[0].ExtraId = {1};
        std::vector<FranticSpinData> wheel(1);
        wheel[0].Id = 1;
        // Although 90 stands here twice, a turn gives it once, which is 2 new turns and not 4.
        wheel[0].RewardIds = "90;90";
        wheel[0].Weight = 1;
        std::vector<RewardsData> rewards(1);
        rewards[0].Id = 90;
        rewards[0].RewardType = RewardType::FranticSpin;
        rewards[0].RewardValue = 2;
        files["Excels/Game/GameSetting_Rewards.tsv"] = TableOf(rewards);
        RewardsManager::Instance(); // reads it
        std::vector<ActivityData> seasons(2);
        for (int i = 0; i < 2; ++i) {
            seasons[i].ID = i + 1;
            seasons[i].Type = ActivityType::CardSeason;
            seasons[i].BundleName = "season";
            // The seasons last nine days and begin ten days apart, so there is none between day 9
            // and day 10.
            seasons[i].StartDate = 1'800'000'000 + i * static_cast<std::int64_t>(10 * kDay);
            seasons[i].EndDate = seasons[i].StartDate + static_cast<std::int64_t>(9 * kDay);
        }
        files["Excels/Activities/ActivitiesSetting_Activity.tsv"] = TableOf(seasons);
        AskTheServerForTheTime();
        ActivityConfig::Instance().Init();
        ActivityManager::Instance().Init();
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources(); // to which the season's content is added
        const std::string sheet = "Excels/Activities/ActivitiesSetting_";
        // The name must be the BundleName of the seasons above. The file has to be there before
        // Open() looks for an opened season.
        const std::filesystem::path file = ActivityAssetManager::GetActivityAssetFilePath("season");
        std::filesystem::create_directories(file.parent_path());
        // The numbers that the tests rely on: a package for bets needs 500 in bets and at least 3
        // rounds, and then comes with a chance of 99 in 100. The album pays 10000 times the factor
        // of its cycle, which is 1 and then 1.1. Two golden cards earn 7 turns once.
        engine::ReplaceFile(
            file,
            engine::Bundle::Pack(
                {{sheet + "ZvsCard.tsv", TableOf(cards)},
                 {sheet + "ZvsCardGroup.tsv", TableOf(groups)},
                 {sheet + "InfinityMachine.tsv", TableOf(buttons)},
                 {sheet + "FranticSpin.tsv", TableOf(wheel)},
                 {"CardPackageConfig.txt", R"({
                     "card_package_config": [
                         {"id": 1, "value": 100, "level": 1, "card_weights": [[1]]},
                         {"id": 2, "value": 500, "level": 4, "card_weights": [[1], [1]]},
                         {"id": 3, "value": 1, "level": 5, "ignore": 1, "card_weights": [[1]]}],
                     "frenzy_challenge_rewards": [{"collect_count": 2, "freespin_times": 7}],
                     "rewards": 10000, "factors": [1, 1.1], "least_spin_times": 3,
                     "get_package_possibility": 99,
                     "extra_reward_infos": [{"id": 1, "reward_id": 90, "weight": 1}],
                     "store_reward_infos": [{"iap_id": 3, "package_id": 3}],
                     "level_up_reward_infos": [
                         {"priority": 1, "level_target": 5, "package_id": 1},
                         {"priority": 2, "level_target": 10, "package_id": 2}]})"}}));
        Open();
    }

    // ASSERT_TRUE leaves just this function, so a caller goes on even if no season was found.
    void Open() { // and again, as after another player's data
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
        season = ActivityManager::Opened<CardSeasonActivity>();
        ASSERT_TRUE(season);
    }
    // Ids may repeat, and their order is kept: {11, 11} on an empty album is one new card and one
    // known card, which makes 5 stars.
    AddCardResult Add(const std::vector<int>& ids) {
        std::vector<const ZvsCardData*> cards;
        for (const int id : ids)
            cards.push_back(CardSysConfig::Instance().GetCardDataById(id));
        return season->AddCards(cards, /*add=*/true);
    }
    // Reports a round as booked without spinning: it counts as one round with this bet and wins
    // nothing.
    void PlayRound(std::uint64_t bet) {
        const CoreSpinResult result(SpinResultType::Win, *machine, machine->MakeSpinInput(bet));
        spinFollowers.bookRound.Raise({machine->Name(), bet, 0, WinType::None, result});
    }
    const CardSysSeasonUserData& Data() const { return season->SeasonUserData(); }
    // What a game has that is killed now and starts again.
    CardSysSeasonUserData Saved() const {
        return CardSysSeasonUserDataManager::Decode(*player.CardSysSeasonDataBytes);
    }
    std::uint64_t Credits() const { return CreditsManager::Instance().Credits(); }

    UserBasicData& player = UserBasicData::Instance();
    // Turns false by itself once the season is over, which the last test relies on.
    engine::Ref<CardSeasonActivity> season;
    std::unique_ptr<CoreMachine> machine = std::make_unique<CoreMachine>("M1", UserMachineData::Instance());
};

TEST_F(CardSeason, KeepsItsRecordAsOlderGamesDo) {
    std::vector<std::uint8_t> fresh(61);
    fresh[0] = 1;
    EXPECT_EQ(CardSysSeasonUserDataManager::Encode({}), fresh);

    CardSysSeasonUserData data;
    data.firstOpenAtThisCycle = false;
    data.starCount = 7;
    data.useClawMachineStamp = 1'800'000'000'000;
    // Card 7 goes in before card 3, so that a container sorting by id would be noticed below.
    data.collectedCards[7] = false;
    data.collectedCards[3] = true;
    data.superWildCards = {5};
    std::vector<std::uint8_t> bytes = CardSysSeasonUserDataManager::Encode(data);
    bytes.push_back(9); // of a newer game
    const CardSysSeasonUserData read = CardSysSeasonUserDataManager::Decode(bytes);
    // Comparing the encoded forms covers all that is saved, and shows that the extra byte at the
    // end is ignored.
    EXPECT_EQ(CardSysSeasonUserDataManager::Encode(read), CardSysSeasonUserDataManager::Encode(data));
    EXPECT_EQ(read.collectedCards.front().first, 7) << "the first to come stays the first";
    // The sizes fall, because growing the bytes again would fill them with zeros. The flag was
    // saved as false, so true means that a cut record gives way to a fresh one.
    for (const std::size_t size : {70u, 57u, 56u, 0u}) { // cut off
        bytes.resize(size);
        EXPECT_TRUE(CardSysSeasonUserDataManager::Decode(bytes).firstOpenAtThisCycle) << size;
    }
}

TEST_F(CardSeason, MakesStarsOfKnownCardsAndPaysGroupsAndAlbum) {
    const std::uint64_t before = Credits();
    std::vector<std::string> order;
    engine::Object listener;
    season->onAddCard.Add(&listener, [&](const AddCardResult&, bool) { order.push_back("cards"); });
    season->onGroupsComplete.Add(&listener, [&](const std::vector<int>& groups) {
        order.push_back("group " + std::to_string(groups.front()));
    });
    season->onAllComplete.Add(
        &listener, [&](int cycle) { order.push_back("album " + std::to_string(cycle)); });

    // The first 11 and the 13 are new, the second 11 makes 5 stars, and the golden 13 brings the
    // first turn.
    const AddCardResult result = Add({11, 11, 13});
    EXPECT_EQ(result.newCards.size(), 2u);
    EXPECT_EQ(result.starCount, kStar) << "the second one is known already";
    EXPECT_EQ(Data().franticSpin, 1);
    Add({13});
    EXPECT_EQ(Data().franticSpin, 2) << "golden ones bring a turn each time";
    EXPECT_EQ(Credits(), before);

    Add({12});
    EXPECT_EQ(Credits(), before + kGroupPrize);
    // Completes group 2 and with it the album: 1000 for each group and 10000 for the album make
    // 12000 in all.
    Add({21, 22, 23});
    EXPECT_EQ(Credits(), before + 2 * kGroupPrize + kAlbumPrize);
    // Four calls give four "cards", each ahead of what it completes. The album is announced before
    // the group that completed it.
    EXPECT_EQ(
        order,
        std::vector<std::string>({"cards", "cards", "cards", "group 1", "cards", "album 0", "group 2"}));
    // A complete album is emptied at once, and the next cycle begins.
    EXPECT_TRUE(Data().collectedCards.empty());
    EXPECT_TRUE(Data().firstOpenAtThisCycle);
    // The second cycle has the factor 1.1, and 10000 * 1.1 is 11000.
    EXPECT_EQ(season->GetFinalReward(-1), 11'000u) << "the next one pays more";

    // The golden cards still count here, although the album has just been emptied.
    EXPECT_TRUE(season->CanCollectFrenzyChallenges()) << "both golden cards";
    season->CollectFrenzyChallenges();
    season->CollectFrenzyChallenges();
    // Two turns for card 13, which came twice, one for card 23 and 7 for the challenge. The second
    // call to collect adds nothing.
    EXPECT_EQ(Data().franticSpin, 2 + 1 + 7);
    EXPECT_EQ(CardSysSeasonUserDataManager::Encode(Saved()), CardSysSeasonUserDataManager::Encode(Data()));
}

TEST_F(CardSeason, OpensPackagesForBetsLevelsAndPurchases) {
    // Together 600, which is enough in bets, but 3 rounds are needed.
    PlayRound(300);
    PlayRound(300);
    EXPECT_TRUE(Data().collectedCards.empty()) << "too few rounds";
    // Rounds without a bet raise the count of rounds and leave the 600 as it is. With 99 in 100
    // for each try, 20 rounds are plenty.
    for (int i = 0; i < 20 && Data().collectedCards.empty(); ++i) // 1 in 100 brings nothing
        PlayRound(0);
    EXPECT_EQ(Data().starCount, kStar) << "package 2, with the same card twice";
    // The package takes its 500 from the 600 and leaves the rest for the next one, while the
    // rounds are counted from 0 again.
    EXPECT_EQ(Data().betAmountValue, 100u);
    EXPECT_EQ(Data().betSpinTimes, 0);

    TovrelEventManager& events = TovrelEventManager::instance();
    player.IsInRound = true;
    events.Raise(LevelupEvent{9, 10});
    EXPECT_EQ(Data().starCount, kStar) << "the round isn't saved yet";
    player.IsInRound = false;
    PlayRound(0);
    // Level 10 fits both targets, 5 and 10, but just the entry of higher priority pays. That is
    // package 2, whose two cards are known by now and make 10 stars.
    EXPECT_EQ(Data().starCount, 3 * kStar);
    // Level 15 fits the target 5 alone, and package 1 adds one known card, or 5 stars. Level 16
    // fits none.
    events.Raise(LevelupEvent{14, 15});
    events.Raise(LevelupEvent{15, 16});
    EXPECT_EQ(Data().starCount, 4 * kStar);

    IAPData purchase;
    purchase.LocalItemId = "3";
    const IAPCatalogData* product = IAPCatalogConfig::Instance().FindIAPItemByID("3");
    events.Raise(BuySuccessEvent{product, &purchase});
    EXPECT_EQ(Data().starCount, 4 * kStar) << "nobody had shown him a package";
    // This must come before the success event. Without it, the same purchase has just brought
    // nothing.
    StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
    events.Raise(BuySuccessEvent{product, &purchase});
    EXPECT_EQ(Data().starCount, 5 * kStar);
}

TEST_F(CardSeason, SellsTurnsOfTheClawMachineOnceADay) {
    // Makes 5 stars, and a turn costs 10.
    Add({11, 11});
    EXPECT_STREQ(season->ConsumeStar(0).Description, "Not enough stars.");
    // Both are known now, so there are 15 stars. The turn leaves 5.
    Add({11, 11});
    const std::uint64_t before = Credits();
    const ConsumeStarResult result = season->ConsumeStar(0);
    // An assertion that ends the test, since Reward is dereferenced next.
    ASSERT_EQ(result.ResultType, ConsumeStarResultType::Success);
    EXPECT_EQ(result.Reward->rewardId, 90);
    EXPECT_EQ(Credits(), before + 700);
    EXPECT_EQ(Saved().starCount, kStar);
    // Back to 15 stars, so that the refusal can't be for want of stars.
    Add({11, 11});
    EXPECT_STREQ(season->ConsumeStar(0).Description, "Cooling down.");
    Play(kDay, 60);
    EXPECT_EQ(season->ConsumeStar(0).ResultType, ConsumeStarResultType::Success);
}

TEST_F(CardSeason, PlaysTheTurnsThatThePlayerHas) {
    Add({13, 23});
    EXPECT_EQ(season->GetAllFranticSpinResults().size(), 2u);
    // The two turns are played and bring 2 each. Those 4 are kept and not played in the same call,
    // which would otherwise find no end.
    EXPECT_EQ(Saved().franticSpin, 4) << "each turn has brought two, for later";
    EXPECT_EQ(season->GetFranticSpinResult().id, 1);
    // One turn is spent and brings two: 4 - 1 + 2.
    EXPECT_EQ(Saved().franticSpin, 5);
    season->ResetData();
    // Without a turn to play, the result has the id 0.
    EXPECT_EQ(season->GetFranticSpinResult().id, 0);
}

TEST_F(CardSeason, LosesWildCardsInTheirOrder) {
    season->AddWildCard(ZvsCardRarity::Normal, 2 * kDay);
    season->AddWildCard(ZvsCardRarity::Normal, kDay);
    season->AddWildCard(ZvsCardRarity::Both, kHour);
    // Uses up the card that runs out first, which was added second. The one of two days is
    // therefore left below.
    season->UseWildCard(ZvsCardRarity::Normal, 12);
    // The wild card for both kinds doesn't stand in when a golden one is asked for.
    season->UseWildCard(ZvsCardRarity::Golden, 13);
    EXPECT_TRUE(season->IsCardCollected(12));
    EXPECT_FALSE(season->IsCardCollected(13)) << "he has no such wild card";
    EXPECT_EQ(season->GetWildCardsByRarity(ZvsCardRarity::Normal).front(), 1'800'000'000 + 2 * kDay);
    // Just past the hour, so the card for both kinds is gone, from the saved record as well.
    Play(kHour + 60, 60);
    EXPECT_FALSE(season->HasWildCard(false, false, true));
    EXPECT_TRUE(Saved().superWildCards.empty());
    Play(2 * kDay, 60);
    EXPECT_FALSE(season->HasWildCard(true, true, true));
}

TEST_F(CardSeason, BeginsAnewWithTheNextSeasonOnly) {
    Add({11, 11});
    // Opening the same season again keeps its stars.
    Open();
    EXPECT_EQ(Data().starCount, kStar);
    // Day 9.5 lies between the seasons. One more day leads to day 10.5, when the second one is
    // open.
    Play(9.5 * kDay, 600);
    EXPECT_FALSE(season);
    Play(kDay, 600);
    Open();
    EXPECT_EQ(Data().starCount, 0);
}

} // namespace
