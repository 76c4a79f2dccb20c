/*
 * Plays a season of cards through kills and works out from the player's record whether each card,
 * star and turn was given exactly once. The constructor lays down a small season with round
 * numbers, and the test's steps then act on it at random. ExpectWhatIsHis takes what can be known
 * for sure, first credits, then packages, then cards, and derives the next quantity from the one
 * before. The counts of one check are the lower bounds of the next.
 */
#include "activities/rules/ActivityManager.h"
#include "assets/AssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/rules/CollectCardManager.h"
#include "engine/core/Files.h"
#include "progress/rules/UserLevelSystem.h"
#include "tables/CardWeightByBetData.h"
#include "tables/RewardsData.h"
#include "tests/TestContent.h"
#include "tests/kills/KilledDiarists.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <random>

namespace {

// A player with two albums of cards. He spins, also into new levels, buys, reveals, and spends what the
// season has brought him at the claw machine, at the wheel and on wild cards. He is killed at any moment.
//
// Each package has a card and a golden card, of one star each, and so brings a turn of the wheel; the wheel's
// own have one card. Rounds, levels and purchases tell how many packages there must be, and credits how often
// he was at the claw machine, which adds one. The cards beyond those came from the wheel, whose turns must
// agree.
struct KilledCardPlayers : KilledDiarists {
    static constexpr std::int64_t kClaw = 13, kOlderCard = 1000; // credits
    static constexpr int kGroups = 3, kCards = 3 * kGroups, kStars = 3, kWildCards = 500, kChallenge = 7;
    static constexpr int kLevel = 300; // rewards grow no more
    static constexpr const char* kProduct = "4";

    KilledCardPlayers() {
        MissionBundle missions;
        missions.AddCounters();
        missions.Write(folder + "now/tablet");
        WriteSeason();
        // The content and the season's files have to be in place before BeginAmong begins the game
        // with them.
        changeContent = [] {
            std::vector<RewardsData> packages(4);
            for (int i = 0; i < 4; ++i) {
                // Reward 1 is package 1, reward 2 is package 2, and so on. The claw machine and
                // the wheel name these rewards, and the configuration in WriteSeason says what is
                // in each package.
                packages[i].Id = packages[i].RewardValue = i + 1;
                packages[i].RewardType = RewardType::CollectCardPackage;
                packages[i].RewardParam = std::to_string(i + 1);
            }
            // Every round brings a card with one star for the older album.
            const std::string weights = TableOf<CardWeightByBetData>({{0, "0,1", "0,1", "0,1", "0,1"}});
            AssetManager::Instance().AddBundle(engine::Bundle::Open(
                "cards",
                engine::Bundle::Pack(
                    {{"Excels/Game/GameSetting_Rewards.tsv", TableOf(packages)},
                     {"Excels/Game/GameSetting_CardWeightByBet.tsv", weights}})));
        };
        const auto game = BeginAmong(
            {OpenForever(1, ActivityType::NewMission, "new_mission1"),
             OpenForever(2, ActivityType::CardSeason, "season")});
        UserBasicData& player = UserBasicData::Instance();
        CardSysSeasonUserData cards;
        // So many that they outlast the test. The check counts the used ones as 500 less those
        // still there.
        cards.normalWildCards.assign(kWildCards, 4'000'000'000);
        player.CardSysSeasonDataBytes = CardSysSeasonUserDataManager::Encode(cards);
        player.SetUserLevelData({kLevel, 0}, /*save=*/true);
    }
    void WriteSeason() const {
        std::vector<ZvsCardData> cards(kCards);
        for (int i = 0; i < kCards; ++i) {
            cards[i].Id = i + 1;
            // Cards 1 to 3 are group 1, cards 4 to 6 group 2, cards 7 to 9 group 3.
            cards[i].Group = i / 3 + 1;
            // The comparison gives 1 for the third card of each group and 0 for the others, so
            // cards 3, 6 and 9 are the golden ones.
            cards[i].Rarity = cards[i].SpinValue = cards[i].PackageIndex = i % 3 == 2;
            cards[i].StarValue = cards[i].Weight = cards[i].Level = 1;
        }
        std::vector<ZvsCardGroupData> groups(kGroups);
        for (int i = 0; i < kGroups; ++i) {
            groups[i].Id = i + 1;
            groups[i].FinishRewards = 100 * groups[i].Id;
        }
        std::vector<InfinityMachineData> claw(1);
        // A visit costs 3 stars and pays 13 credits. It also brings one of the extra rewards 1 and
        // 2, which are packages of two cards, as those from rounds, levels and the store are.
        claw[0].StarCost = kStars;
        claw[0].Rewards = kClaw;
        claw[0].ExtraId = {1, 2};
        std::vector<FranticSpinData> wheel(1);
        wheel[0].Id = wheel[0].Weight = 1;
        // Packages 3 and 4 have a single list of weights and so a single card. This difference
        // lets the check tell cards of the wheel from those of other packages.
        wheel[0].RewardIds = "3;4";
        const std::string sheet = "Excels/Activities/ActivitiesSetting_";
        engine::ReplaceFile(
            folder + "now/tablet/ActivityAsset/season",
            engine::Bundle::Pack(
                {{sheet + "ZvsCard.tsv", TableOf(cards)},
                 {sheet + "ZvsCardGroup.tsv", TableOf(groups)},
                 {sheet + "InfinityMachine.tsv", TableOf(claw)},
                 {sheet + "FranticSpin.tsv", TableOf(wheel)},
                 {"CardPackageConfig.txt", R"({
                     "card_package_config": [
                         {"id": 1, "value": 1, "level": 5, "ignore": 1, "card_weights": [[1], [0, 1]]},
                         {"id": 2, "value": 20000, "level": 1, "card_weights": [[1], [0, 1]]},
                         {"id": 3, "value": 1, "level": 3, "ignore": 1, "card_weights": [[1]]},
                         {"id": 4, "value": 1, "level": 4, "ignore": 1, "card_weights": [[1]]}],
                     "frenzy_challenge_rewards": [{"collect_count": 2, "freespin_times": 7}],
                     "rewards": 5000, "factors": [1], "least_spin_times": 1, "get_package_possibility": 100,
                     "extra_reward_infos": [{"id": 1, "reward_id": 1, "weight": 1},
                                            {"id": 2, "reward_id": 2, "weight": 1}],
                     "store_reward_infos": [{"iap_id": 4, "package_id": 1}],
                     "level_up_reward_infos": [{"priority": 1, "level_target": 1, "package_id": 2}]})"}}));
    }

    // --- what he does

    bool IsReady() const override { return ActivityManager::Opened<CardSeasonActivity>(); }
    // Picks the first card of a group, which is a normal one: a chance of 5 gives group 2, counted
    // from 0, and card 7.
    static void UseWildCard(unsigned chance) {
        const int group = static_cast<int>(chance % kGroups);
        ActivityManager::Opened<CardSeasonActivity>()->UseWildCard(ZvsCardRarity::Normal, 3 * group + 1);
    }

    // --- what he must have

    void ExpectWhatIsHis(LivingGame& game) override {
        // Has to come before anything is read, or a delivery under way would be missing from one
        // side of the sums.
        WaitForDeliveries(game);
        const UserBasicData& player = UserBasicData::Instance();
        const CardSysSeasonUserData& season = ActivityManager::Opened<CardSeasonActivity>()->SeasonUserData();
        const CollectCardManager& album = CollectCardManager::Instance();
        const CardSysConfig& config = CardSysConfig::Instance();
        const std::int64_t rounds = MissionBundle::Counted(MissionBundle::kRounds);
        const std::int64_t wins = MissionBundle::Counted(MissionBundle::kWins);
        EXPECT_EQ(rounds * kBet, player.BetsPlayed);

        const UserLevelSystem& levels = UserLevelSystem::Instance();
        // From here on, all credits that can be explained without the claw machine are added up.
        // What is left over must be its work.
        std::int64_t earned = wins - rounds * kBet;
        for (const LevelConfigData& level : levels.GetConfigsByLevelRange(kLevel, levels.Level()))
            earned += level.LevelUpBonusCredits;
        // Cards of the older album that neither wait nor are collected were second copies, and
        // paid 1000 each.
        earned += kOlderCard * (rounds - album.GetNeedRevealCardNumber() - album.GetTotalCollectCount());
        earned += season.cycle * static_cast<std::int64_t>(config.GetFinalPrize());
        // A group has paid once in each finished cycle, and once more if it is complete in this
        // one. In cycle 2 a complete group counts three times, an incomplete one twice.
        for (int group = 1; group <= kGroups; ++group)
            earned += (season.cycle + ActivityManager::Opened<CardSeasonActivity>()->IsGroupComplete(group)) *
                static_cast<std::int64_t>(config.GetCardGroupRewardsById(group));
        const Gains paid = Paid();
        const std::int64_t rest = CompareWith(paid, earned);
        // Each visit accounts for 4 * 13 = 52 here. A rest of 104 means two visits; with 110 the
        // division still gives 2, but the next line fails, as 6 are unexplained.
        const std::int64_t claw = rest / (4 * kClaw);
        EXPECT_EQ(rest, claw * 4 * kClaw);
        // A visit that was counted once must not be lost by a later kill.
        EXPECT_GE(claw, counts.claw);

        // Bets that have not yet made up a package stay in betAmountValue and are taken off before
        // the division. Each new level, each payment and each visit to the claw machine adds one
        // package.
        const std::int64_t packages =
            (rounds * kBet - static_cast<std::int64_t>(season.betAmountValue)) / 20'000 + levels.Level() -
            kLevel + paid.payments + claw;
        const std::int64_t wild = kWildCards - std::ssize(season.normalWildCards);
        // A finished cycle used up all nine cards, and each second copy became a star, which he
        // still has or has spent. Wild cards filled places without a package, so they are taken
        // off. With 5 cards, 1 cycle, 4 stars, 2 visits and 1 wild card, that is 5 + 9 + 4 + 6 - 1
        // = 23.
        const std::int64_t cards = std::ssize(season.collectedCards) + season.cycle * kCards +
            season.starCount + claw * kStars - wild;
        // If those 23 cards stand against 10 packages of two, the wheel gave 3 and was turned
        // three times.
        const std::int64_t turns = cards - 2 * packages;
        EXPECT_GE(turns, counts.turns);
        const auto golden =
            ActivityManager::Opened<CardSeasonActivity>()->GetCollectedCardIds(false, true).size();
        // Two golden cards complete the challenge. A finished cycle had three, so it counts as
        // one, and those he has not collected yet have brought no turns.
        const std::int64_t challenges =
            season.cycle + (golden >= 2) - std::ssize(season.preCollectedFrenzyChallenges);
        // In the example, 10 packages and one collected challenge gave 10 + 7 turns, and with 3
        // used, 14 must be left.
        EXPECT_EQ(season.franticSpin, packages + challenges * kChallenge - turns);
        counts = {rounds, claw, turns, wild, season.cycle};
    }
    std::string Sums() const override {
        return std::to_string(counts.rounds) + " rounds, " + std::to_string(counts.claw) +
            " times at the claw machine, " + std::to_string(counts.turns) + " turns, " +
            std::to_string(counts.wild) + " wild cards, " + std::to_string(counts.albums) + " albums";
    }

    struct {
        std::int64_t rounds = 0, claw = 0, turns = 0, wild = 0, albums = 0;
    } counts;
};

TEST_F(KilledCardPlayers, HaveEachCardStarAndTurnOnce) {
    PlayThroughKills([this](LivingGame& game, std::mt19937& mood) {
        auto& season = *ActivityManager::Opened<CardSeasonActivity>();
        // This comes before the spin, so that the round which may follow can reach a new level.
        if (mood() % 4 == 0)
            NearLevel();
        if (mood() % 3 != 0)
            Spin(game);
        switch (mood() % 8) {
        case 0:
            CollectCardManager::Instance().RevelCard();
            break;
        case 1:
            season.TestRefreshClawMachine();
            season.ConsumeStar(0);
            break;
        case 2:
            season.GetFranticSpinResult();
            break;
        case 3:
            season.GetAllFranticSpinResults();
            break;
        case 4:
            UseWildCard(mood());
            break;
        case 5:
            season.CollectFrenzyChallenges();
            break;
        case 6:
            game.Buy(kProduct);
            break;
        default: // he only plays
            break;
        }
    });
}

} // namespace
