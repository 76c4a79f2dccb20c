#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/ConfigManager.h"
#include "config/MapSettingConfig.h"
#include "config/UserLevelConfig.h"
#include "config/VIPConfig.h"
#include "tests/config/TableGame.h"

namespace {

using ConfigTables = TableGame;

std::string LevelRow(int level, const std::string& rest) {
    return std::to_string(level) + "\t" + rest + "\n";
}

// A mistake in one of many rows must not leave a game with half of a table.
TEST_F(ConfigTables, KeepTheirRowsUntilACompleteTableComes) {
    const std::string columns = "Key\tOptions\tMachines\n";
    const auto bet = [] { return BetOptionConfig::Instance().GetMachineBetOptionByIndex("M1", 0, false); };
    Write("Game/GameSetting_BetOption", columns + "type1\t10,20\t\n");
    ConfigManager::Init();
    EXPECT_EQ(bet(), 10u);
    EXPECT_EQ(log.find("BetOption"), log.npos) << log;

    const struct {
        const char *rows, *reason;
    } faults[] = {
        {"type1\t30,40\t\nvip\t5x\t\n", "BetOption.tsv:3: Options: \"5x\" is not"},
        {"type1\t30,40\t\nvip\t60,50\t\n", "BetOption.tsv:3: Options: bets must rise"},
        {"vip\t50,60\t\n", "there must be one list \"type1\""},
    };
    for (const auto& [rows, reason] : faults) {
        Write("Game/GameSetting_BetOption", columns + rows);
        ConfigManager::Reload();
        EXPECT_EQ(bet(), 10u) << rows;
        EXPECT_NE(log.find(reason), log.npos) << log;
    }
    Write("Game/GameSetting_BetOption", columns + "type1\t30,40\t\n");
    ConfigManager::Reload();
    EXPECT_EQ(bet(), 30u);
}

// Nobody rises for ever or divides by nothing.
TEST_F(ConfigTables, AnswerWithoutRows) {
    ConfigManager::Init();
    EXPECT_EQ(BetUnlockSettingConfig::Instance().GetMaxBetByBetOption("M1", 5, true), 0u);
    EXPECT_LT(UserLevelConfig::Instance().GetLevelProgress(1, 1e9f, false), 1);
    EXPECT_EQ(VIPConfig::Instance().GetPointAboutVIPLevel(100), 0);
    EXPECT_EQ(VIPConfig::Instance().FindVIPDataByLevel(1), nullptr);
}

TEST_F(ConfigTables, TellBetsOfAMachineAndLevel) {
    Write(
        "Game/GameSetting_BetOption",
        "Key\tOptions\tMachines\ntype1\t1,2,3,4,5,6,7,8\t\nrich\t100,200\tV1,V2\nlate\t5\tV2\n");
    Write("Game/GameSetting_BetUnlockSetting", "Level\tBetOptionsIndex\n1\t0\n2\t1\n3\t1\n4\t7\n");
    const BetOptionConfig& bets = BetOptionConfig::Instance();
    EXPECT_EQ(bets.GetMachineBetOptions("V2"), (std::vector<std::uint64_t>{100, 200}));
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", 99, false), 8u);
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", -3, false), 1u);
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", 0, true), 8u);
    EXPECT_EQ(bets.GetFirstOptionBetAmountByBetIndex(2), 3u);

    const BetUnlockSettingConfig& unlocks = BetUnlockSettingConfig::Instance();
    for (const auto& [level, bet] : std::map<int, std::uint64_t>{{0, 1}, {1, 1}, {3, 2}, {4, 8}, {45, 8}})
        EXPECT_EQ(unlocks.GetMaxBetByBetOption("M1", level, false), bet) << level;
    EXPECT_EQ(unlocks.GetMaxBetByBetOption("V1", 1, true), 200u);
    EXPECT_TRUE(unlocks.IsMaxBet(4) && !unlocks.IsMaxBet(5));
    EXPECT_TRUE(unlocks.IsSameBet(2, 3) && unlocks.IsSameBet(4, 9) && unlocks.IsSameBet(8, 9));
    EXPECT_FALSE(unlocks.IsSameBet(3, 9));
}

TEST_F(ConfigTables, ComputeLevelsAboveTheirLast) {
    Write(
        "Game/GameSetting_LevelConfig",
        "Level\tRequiredXP\tRequiredXPBefore\tXPBetMultiplier\tLevelUpBonusCredits\tLevelUpBonusLTLucky\t"
        "LevelUpBonusVIPPoints\tPopWindow\tHourBonus\tAnalysisInAf\n" +
            LevelRow(1, "100\t10\t1\t0\t0\t0\t0\t1\t0") + LevelRow(2, "5000\t20\t1\t700\t0\t0\t1\t1\t1") +
            LevelRow(3, "1\t3\t2\t50\t6\t7\t0\t9\t1"));
    const UserLevelConfig& levels = UserLevelConfig::Instance();
    EXPECT_EQ(levels.GetLevelDataByLevel(12).RequiredXP, 5000);

    Write("Game/GameSetting_MapSetting", "Key\tVal\nSubLevelExp\t10,1000;20,2000\n");
    MapSettingConfig::Reload();
    const std::map<int, int> needs{{0, 0}, {1, 1000}, {10, 10000}, {11, 12000}, {30, 50000}, {31, 51000}};
    for (const auto& [above, more] : needs)
        EXPECT_EQ(levels.GetOverStepLevelExp(2 + above), more) << above;
    const LevelConfigData row = levels.GetLevelDataByLevel(12);
    EXPECT_EQ(row.Level, 12);
    EXPECT_EQ(row.RequiredXP, 15000);
    EXPECT_EQ(row.RequiredXPBefore, 20 + 3 * 10);
    EXPECT_EQ(row.LevelUpBonusCredits, 700 + 50 * 10);
    EXPECT_EQ(row.LevelUpBonusVIPPoints, 7);
    EXPECT_FALSE(row.AnalysisInAf);

    EXPECT_EQ(levels.GetLevelProgress(1, 2500, false), 0.5f);
    EXPECT_EQ(levels.GetLevelProgress(2, 3000, false), 0.5f); // towards a computed one
    EXPECT_EQ(levels.GetLevelPopData(0, 5)->Level, 2);
    EXPECT_FALSE(levels.GetLevelPopData(2, 5) || levels.GetLevelPopData(2, 1));
}

TEST_F(ConfigTables, TellTheVIPLevelOfPoints) {
    std::string rows = "VIPLeveL\tVIPLevelName\tVIPLevelNeedPoint\tStoreAddition\tDailyBonusAddition\t"
                       "HourBonusAddition\tFriendsGiftsAddition\tExclusiveMachine\tSpecialOffer\n";
    for (const char* row : {"1\tA\t0", "2\tB\t100", "3\tC\t500", "4\tD\t2000", "5\tSuper\t0"})
        rows += std::string(row) + "\t0\t0\t0\t0\t\t7\n";
    Write("Game/GameSetting_VIP", rows);
    const VIPConfig& vip = VIPConfig::Instance();
    for (const auto& [points, level] : std::map<int, int>{{50, 1}, {100, 2}, {499, 2}, {5000, 4}})
        EXPECT_EQ(vip.GetPointAboutVIPLevel(points), level) << points;
    EXPECT_EQ(vip.FindSuperVIPData()->VIPLevelName, "Super");
    EXPECT_EQ(vip.FindVIPDataByLevel(9)->VIPLevelName, "D");
    EXPECT_EQ(vip.FindVIPDataByLevel(0), nullptr);
    EXPECT_EQ(vip.GetSpecialOfferIDByLevel(3), 7);
}

} // namespace
