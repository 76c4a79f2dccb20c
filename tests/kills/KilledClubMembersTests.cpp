#include "assets/AssetManager.h"
#include "core/spin/CoreMachine.h"
#include "progress/rules/UserLevelSystem.h"
#include "social/rules/ClubManager.h"
#include "tables/NumericalInflationRuleData.h"
#include "tests/TestContent.h"
#include "tests/kills/KilledDiarists.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>

namespace {

// A member of the club, whose stages last four of his pauses. He spins, also into new levels, buys, checks in
// and collects, and is killed at any moment, also when a stage has ended.
//
// Rounds, levels, payments and check-ins tell how many points he has ever had. Those that are neither on the
// bar nor paid for were taken bar by bar when stages ended. No other gain or loss makes up a whole bar.
struct KilledClubMembers : KilledDiarists {
    static constexpr int kBar = 307, kSpinPoints = 7, kLevelPoints = 3, kPoints = 130, kCheckInPoints = 11;
    static constexpr std::int64_t kRate = 13; // credits for a point
    static constexpr int kLevel = 300;
    static constexpr const char* kProduct = "3";

    KilledClubMembers() {
        changeContent = [this] {
            SetClocks();
            std::string days;
            for (int day = 1; day < 1000; ++day)
                days += std::to_string(day) + "," + std::to_string(kCheckInPoints) + ";";
            const std::vector<ClubConfigData> club = {
                {"ClubBarLength", std::to_string(kBar)},
                {"SpinCount", "1"},
                {"SpinMin", std::to_string(kSpinPoints)},
                {"SpinMax", std::to_string(kSpinPoints)},
                {"MinBetLevel", "0,0"},
                {"LevelSpan", "1"},
                {"EverySpanLevelMin", std::to_string(kLevelPoints)},
                {"PointByIPAIdstr", std::string(kProduct) + "," + std::to_string(kPoints)},
                {"ExchangeRate", std::to_string(kRate)},
                {"DailyCheckIn", days}};
            const std::string system = "Excels/System/SystemSetting_";
            AssetManager::Instance().AddBundle(engine::Bundle::Open(
                "club",
                engine::Bundle::Pack(
                    {{system + "ClubConfig.tsv", TableOf(club)},
                     {system + "NumericalInflationRule.tsv",
                      TableOf(std::vector<NumericalInflationRuleData>())}})));
        };
        const auto game = BeginAmong({});
        UserBasicData::Instance().SetUserLevelData({kLevel, 0}, /*save=*/true);
    }
    void SetClocks() const { // the server's has gone on while the game stood still
        engine::World::Current().clock.SetUtc((start + passed + 60) * 1000);
        Control(Clock());
    }

    bool IsReady() const override { return ClubManager::IsRightTime(); }
    void NoteRound(const BookedRound& round) override {
        Write(std::to_string(Rounds()) + " " + std::to_string(round.win));
    }

    void ExpectWhatIsHis(LivingGame& game) override {
        WaitForDeliveries(game);
        const UserBasicData& player = UserBasicData::Instance();
        const ClubUserData& club = player.ClubData;
        std::map<std::int64_t, std::int64_t> wins; // a round that was cut off is played again
        std::ifstream lines(folder + "now/books");
        for (std::int64_t round = 0; lines >> round;)
            lines >> wins[round];
        const std::int64_t rounds = Rounds();
        EXPECT_GE(std::ssize(wins), rounds);
        wins.erase(wins.upper_bound(rounds), wins.end()); // not played again: the server's copy was newer
        const UserLevelSystem& levels = UserLevelSystem::Instance();
        std::int64_t earned = -rounds * kBet;
        for (const auto& [round, win] : wins)
            earned += win;
        for (const LevelConfigData& level : levels.GetConfigsByLevelRange(kLevel, levels.Level()))
            earned += level.LevelUpBonusCredits;
        const Gains paid = Paid();
        const std::int64_t credits =
            CompareWith(paid, earned) + 4 * static_cast<std::int64_t>(club.DepositCredits);
        EXPECT_EQ(credits % (4 * kRate), 0);
        const std::int64_t spare = credits / (4 * kRate);
        const std::int64_t points = rounds * kSpinPoints + (levels.Level() - kLevel) * kLevelPoints +
            paid.payments * kPoints + std::ssize(club.CollectedIndexs) * kCheckInPoints;
        const std::int64_t taken = points - spare - club.BarPoints - club.DepositClubPoints;
        EXPECT_EQ(taken % kBar, 0) << points << " less " << spare << " and " << club.BarPoints;
        EXPECT_GE(taken / kBar, counts.bars);
        EXPECT_GE(spare, counts.spare);
        EXPECT_LE(std::ssize(club.CollectedIndexs), club.CheckInDays);
        counts = {rounds, taken / kBar, spare, club.CheckInDays};
    }
    std::string Sums() const override {
        return std::to_string(counts.rounds) + " rounds, " + std::to_string(counts.bars) + " bars, " +
            std::to_string(counts.spare) + " points to spare, " + std::to_string(counts.days) +
            " days of checking in";
    }

    struct {
        std::int64_t rounds = 0, bars = 0, spare = 0, days = 0;
    } counts;
};

TEST_F(KilledClubMembers, HaveEachPointOnce) {
    PlayThroughKills([this](LivingGame& game, std::mt19937& mood) {
        ClubManager& club = ClubManager::Instance();
        if (mood() % 4 == 0)
            NearLevel();
        if (mood() % 3 != 0)
            Spin(game);
        switch (mood() % 6) {
        case 0:
            game.Buy(kProduct);
            break;
        case 1:
            PassTime(game, 6 * 3600);
            break;
        case 2:
            club.TryCheckIn();
            break;
        case 3:
            club.TryCollectDailyBonus();
            break;
        case 4:
            club.GetClubRewards();
            break;
        default: // he only plays
            break;
        }
    });
}

} // namespace
