/*
 * Plays through days in a row, gaps and long absences with a small table of bonuses, and compares
 * the credits paid. The fixture writes the tables and asks for the server time; Collect then
 * refreshes the manager, claims and moves on by one day at a time. Refreshing fixes the amount and
 * claiming pays it, so the order of the two matters.
 */
#include "lobby/rules/DailyBonusManager.h"

#include "events/ProgressEvents.h"
#include "progress/rules/RewardsManager.h"
#include "tables/VIPData.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

namespace {

// Three days: 100, 200 and 300 credits; ten times as much for players who were away for more than 7 days.
struct DailyBonuses : testing::Test, OnlineGame {
    DailyBonuses() {
        std::vector<RewardsData> rewards;
        std::vector<DailyBonusData> days;
        // The ids of the ordinary rewards are 1 to 3 and those of the rich ones 11 to 13. The row
        // for day 1, for example, names 2 and 12, which pay 200 and 2000.
        for (int day = 0; day < 3; ++day) {
            rewards.push_back({day + 1, RewardType::Credits, 100 * (day + 1), "DailyBonus", false, ""});
            rewards.push_back({day + 11, RewardType::Credits, 1000 * (day + 1), "DailyBonus", false, ""});
            days.push_back({day, day + 1, day + 11, 300, 300});
        }
        files["Excels/Game/GameSetting_Rewards.tsv"] = TableOf(rewards);
        files["Excels/Game/GameSetting_DailyBonus.tsv"] = TableOf(days);
        AskTheServerForTheTime();
    }
    // What comes on each of the days that follow one another; those with a 0 are missed.
    std::vector<std::uint64_t> Collect(const std::vector<bool>& days) {
        std::vector<std::uint64_t> paid;
        for (const bool isThere : days) {
            const std::uint64_t before = CreditsManager::Instance().Credits();
            Bonus().RefreshDayBonus();
            if (isThere) {
                EXPECT_TRUE(Bonus().GetDayBonus());
                EXPECT_FALSE(Bonus().GetDayBonus()) << "once a day";
            }
            paid.push_back(CreditsManager::Instance().Credits() - before);
            // A day of 86400 seconds passes after missed days too, so the next call of Collect
            // begins on the day after the last.
            Play(86400, 60);
        }
        return paid;
    }
    static DailyBonusManager& Bonus() { return DailyBonusManager::Instance(); }
    using Amounts = std::vector<std::uint64_t>;
};

TEST_F(DailyBonuses, GrowWithEachDayInARowAndBeginAnewAfterAGap) {
    const Heard<DailyBonusGetEvent> claims;
    // The table ends with the third day, so the fourth pays 300 again. The missed fifth pays 0 and
    // sets the row back to 100, while LoginDays goes on counting all six claims.
    EXPECT_EQ(Collect({1, 1, 1, 1, 0, 1, 1}), (Amounts{100, 200, 300, 300, 0, 100, 200}));
    EXPECT_EQ(claims.events.size(), 6u);
    EXPECT_EQ(UserBasicData::Instance().LoginDays, 6);
    EXPECT_TRUE(Bonus().IsRewardRecieved(1));
    EXPECT_FALSE(Bonus().IsRewardRecieved(2)) << "the last one comes again";
    UserBasicData::Instance().Load();
    EXPECT_EQ(Bonus().GetSerialLoginDay(), 2) << "it is in the file";
}

TEST_F(DailyBonuses, AreRicherForAWeekOnceInALifetime) {
    const std::vector<bool> away(8, false), week(8, true);
    Collect({1});
    Collect(away);
    EXPECT_EQ(Bonus().GetLowerBonus(0), 100);
    EXPECT_EQ(Bonus().GetBaseBonus(0), 1000);
    // Seven days are rich, with 3000 repeated from the third on. The eighth is still in the same
    // row, so it pays the ordinary 300 and not 100. After the second absence the player gets just
    // 100.
    EXPECT_EQ(Collect(week), (Amounts{1000, 2000, 3000, 3000, 3000, 3000, 3000, 300}));
    Collect(away);
    EXPECT_EQ(Collect({1}), (Amounts{100}));
}

TEST_F(DailyBonuses, PayWhatWasShownWithWhatVipLevelsAdd) {
    VIPData bronze, silver, super;
    bronze.VIPLeveL = 1;
    silver.VIPLeveL = 2;
    silver.VIPLevelNeedPoint = 100;
    silver.DailyBonusAddition = 0.5f;
    super.VIPLeveL = 3;
    super.DailyBonusAddition = 1;
    files["Excels/Game/GameSetting_VIP.tsv"] = TableOf<VIPData>({bronze, silver, super});
    UserBasicData::Instance().SetVIPPoint(100, false);
    Bonus().RefreshDayBonus();
    // 100 credits and half as much again for silver.
    EXPECT_EQ(Bonus().Rewards().at(0).RewardValue, 150);
    UserBasicData::Instance().IsSuperVIP = true;
    Bonus().RefreshDayBonus();
    // The flag goes after the refresh but before the claim. What was shown is paid: 100 × (1 + 0.5
    // + 1) = 250.
    UserBasicData::Instance().IsSuperVIP = false;
    const std::uint64_t before = CreditsManager::Instance().Credits();
    Bonus().GetDayBonus();
    EXPECT_EQ(CreditsManager::Instance().Credits() - before, 250u);
}

TEST_F(DailyBonuses, ComeOnANewDayOfTheCalendarWhateverAWrongClockHasNoted) {
    // The day counts, not the hours: a claim a minute before midnight on the 14th allows one on
    // the 15th. A note one day ahead still blocks, but one almost a year ahead must not lock the
    // player out until then.
    SavedAtOnce<DateTime>& last = UserBasicData::Instance().LastDayBonusDateTime;
    const struct {
        DateTime last;
        bool isThere;
    } cases[] = {
        {MakeDateTime(2027, 1, 14, 23, 59), true},
        {MakeDateTime(2027, 1, 15), false},
        {MakeDateTime(2027, 1, 16, 1), false}, // taken further east
        {MakeDateTime(2028, 1, 1), true},
    };
    for (const auto& c : cases) {
        last = c.last;
        EXPECT_EQ(Bonus().CanGainDailyBonus(), c.isThere) << c.last.time_since_epoch().count();
    }
}

} // namespace
