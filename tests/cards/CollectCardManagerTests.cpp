/*
 * Checks the card album by way of the player's record: a bet draws cards that wait to be revealed,
 * revealing puts them into the album or pays for known ones, and a complete group pays once. Small
 * tables make most draws certain. After payments the record is loaded again, so that what counts
 * is what was saved.
 */
#include "cards/rules/CollectCardManager.h"

#include "events/CreditsEvents.h"
#include "tables/CardWeightByBetData.h"
#include "tables/CollectCardData.h"
#include "tables/CollectCardGroupData.h"
#include "tests/config/TableGame.h"
#include "userdata/UserBasicData.h"

namespace {

constexpr int kGroup = 7;

// Each bet from 10 on brings a card, and from 100 on two, of which the second kind is rare. The first three
// are for new players.
struct Album : TableGame {
    Album() {
        std::vector<CollectCardData> cards;
        for (int index = 0; index < 4; ++index) {
            CollectCardData& card = cards.emplace_back();
            card.Id = 1 + index;
            card.Group = kGroup;
            card.Index = index;
            // Three cards have 1 star and the last has 4. No card has 2 or 3, which the draws
            // below make use of.
            card.Star = index < 3 ? 1 : 4;
            card.Reward = 10 * card.Id;
            card.Weight = 1;
        }
        CollectCardGroupData group;
        group.Group = kGroup;
        group.Reward = 5000;
        WriteRows<CollectCardData>("Game/GameSetting_CollectCard", cards);
        WriteRows<CollectCardGroupData>("Game/GameSetting_CollectCardGroup", {group});
        // Each text lists weights by index. "0,0,0,0,1" stands for 4 stars, and "0,0,1,0,1,0" for
        // 2 or 4 stars with equal chances; "0,0,1" stands for two cards. The last two texts of a
        // row apply to new players, who get no card at a bet of 100.
        WriteRows<CardWeightByBetData>(
            "Game/GameSetting_CardWeightByBet",
            {{10, "0,0,0,0,1", "0,1", "0,1", "0,1"}, {100, "0,0,1,0,1,0", "0,0,1", "0,1", "1,0"}});
    }
    // Replaces whatever was waiting. Ids that the tables don't know are left out of the result, so
    // it can be shorter than the list.
    std::vector<bool> Reveal(const std::vector<int>& ids) { // whether each was in the album
        records.CardNeedRevel = ids;
        std::vector<bool> known;
        for (const RevealedCard& revealed : album.RevelCard())
            known.push_back(revealed.hasCollected);
        return known;
    }

    UserBasicData& records = UserBasicData::Instance();
    CollectCardManager& album = CollectCardManager::Instance();
};

TEST_F(Album, GetsWhatTheBetAndThePlayersExperienceAllow) {
    const auto draw = [&](std::uint64_t bet) {
        std::vector<int> stars;
        for (const CollectCardData* card : album.TryCollectCard(bet))
            stars.push_back(card->Star);
        return stars;
    };
    EXPECT_EQ(draw(9), std::vector<int>());
    EXPECT_EQ(album.GetMaxStarByBet(9), 0);
    // A bet of 99 still uses the row of 10. The cards drawn wait to be revealed and don't count as
    // experience yet.
    for (int round = 0; round < 20; ++round)
        EXPECT_EQ(draw(99), std::vector<int>{1}) << "nothing is revealed: still a new player";
    EXPECT_EQ(draw(100), std::vector<int>());
    EXPECT_EQ(album.GetMaxStarByBet(100), 0) << "no card comes, whatever the stars";
    EXPECT_EQ(album.GetNeedRevealCardNumber(), 20);

    // Three cards in the album end the time as a new player, so other weights apply from here on.
    Reveal({1, 2, 3});
    EXPECT_EQ(draw(10), std::vector<int>{4});
    EXPECT_EQ(album.GetMaxStarByBet(1'000'000), 4);
    std::size_t cards = 0;
    for (int round = 0; round < 100; ++round)
        cards += draw(100).size();
    // 100 rounds with two draws each, half of them empty, give about 100 cards. The limits are
    // wide enough for chance.
    EXPECT_GT(cards, 50u);
    EXPECT_LT(cards, 150u) << "no card has two stars, so half of the draws bring none";
}

TEST_F(Album, KeepsANewCardAndPaysOneThatComesAgain) {
    records.SetCredits(0, /*save=*/true);
    // The first 2 and the 1 are new and pay nothing. The second 2 pays its reward of 20.
    EXPECT_EQ(Reveal({2, 99, 2, 1}), (std::vector<bool>{false, true, false})) << "content has no 99";
    EXPECT_EQ(album.GetNeedRevealCardNumber(), 0);
    EXPECT_EQ(album.GetTotalCollectCount(), 2);
    records.Load(); // what a killed game leaves
    EXPECT_EQ(records.Credits(), 20u);
    EXPECT_EQ(album.GetTotalCollectCount(), 2);
    EXPECT_EQ(album.GetNeedRevealCardNumber(), 0);
    EXPECT_EQ(Reveal({1}), std::vector<bool>{true});
    EXPECT_EQ(records.Credits(), 30u);
}

TEST_F(Album, PaysACompleteGroupOnce) {
    records.SetCredits(0, /*save=*/true);
    Reveal({1, 2, 3});
    EXPECT_FALSE(album.CollectGroupReward(kGroup));
    EXPECT_FALSE(album.CollectGroupReward(kGroup + 1));
    Reveal({4});
    // New cards pay nothing, so the credits are exactly the 5000 of the group.
    EXPECT_TRUE(album.CollectGroupReward(kGroup));
    records.Load();
    EXPECT_EQ(records.Credits(), 5000u);
    EXPECT_TRUE(album.CollectedGroupReward(kGroup));
    EXPECT_FALSE(album.CollectGroupReward(kGroup));
    EXPECT_EQ(album.GetTotalCollectCount(), 4) << "the mark of the reward is no card";
}

} // namespace
