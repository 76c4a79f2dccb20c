/*
 * Writes small tab-separated tables and checks what the config singletons answer from them. A
 * table is in place before the config that reads it is first asked; a later change is followed by
 * Reload(), and references taken earlier stay in use. Several answers join tables: bets depend on
 * unlock levels and machine types, level needs on the map settings, wheel prizes on inflation.
 * Many expected values sit at an edge: a level outside the table, an absent key, unreadable text,
 * an unknown machine.
 */
#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/ConfigManager.h"
#include "config/FriendSettingConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/MailTextConfig.h"
#include "config/MapSettingConfig.h"
#include "config/MapWheelConfig.h"
#include "config/NumericalInflationController.h"
#include "config/SheetConfigBase.h"
#include "config/SpecialSoundConfig.h"
#include "config/UiWindowsConfig.h"
#include "config/UserLevelConfig.h"
#include "config/VIPConfig.h"
#include "tables/MiscData.h"
#include "tests/config/TableGame.h"

namespace {

using ConfigTables = TableGame;

// The caller passes the other nine cells already joined by tabs, in the order of the header in
// ComputeLevelsAboveTheirLast.
std::string LevelRow(int level, const std::string& rest) {
    return std::to_string(level) + "\t" + rest + "\n";
}

// A mistake in one of many rows must not leave a game with half of a table.
TEST_F(ConfigTables, KeepTheirRowsUntilACompleteTableComes) {
    const std::string columns = "Key\tOptions\tMachines\n";
    const auto bet = [] { return BetOptionConfig::Instance().GetMachineBetOptionByIndex("M1", 0, false); };
    // The empty Machines cell makes type1 the list of machines that no row names, which is how M1
    // gets its 10.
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
    // The same first row is accepted once no faulty row follows it.
    Write("Game/GameSetting_BetOption", columns + "type1\t30,40\t\n");
    ConfigManager::Reload();
    EXPECT_EQ(bet(), 30u);
}

// Nobody rises for ever or divides by nothing.
TEST_F(ConfigTables, AnswerWithoutRows) {
    // This test writes no table, so the answers come from empty ones: 0 for numbers, null for a
    // row, and a progress below 1 even with a billion points.
    ConfigManager::Init();
    EXPECT_EQ(BetUnlockSettingConfig::Instance().GetMaxBetByBetOption("M1", 5, true), 0u);
    EXPECT_LT(UserLevelConfig::Instance().GetLevelProgress(1, 1e9f, false), 1);
    EXPECT_EQ(VIPConfig::Instance().GetPointAboutVIPLevel(100), 0);
    EXPECT_EQ(VIPConfig::Instance().FindVIPDataByLevel(1), nullptr);
}

TEST_F(ConfigTables, ReadTheTextsOfSettings) {
    // Builds a config from rows in memory, without a file or ConfigManager. The sheet is copied
    // into shared ownership, so it outlives the local one.
    const auto settings = [](const std::vector<MiscData>& rows) {
        MiscSheet sheet;
        sheet.DataArray = rows;
        return SheetConfigBase(std::make_shared<const MiscSheet>(sheet));
    };
    // Any number but zero switches on. An empty text takes the default, but an unreadable one such
    // as "yes" gives false although the default is true.
    const std::map<std::string, bool> switches{
        {"TRUE", true}, {"2", true}, {"0", false}, {"yes", false}, {"", true}}; // the default
    for (const auto& [text, value] : switches)
        EXPECT_EQ(settings({{"key", text}}).GetBoolValueFromKey("key", true), value) << text;
    const SheetConfigBase sheet =
        settings({{"key", "1, 2 ,3,,"}, {"key", "5"}, {"type", "Vip"}, {"number", "1"}, {"fault", "Big"}});
    // The first of the two "key" rows is read, so 5 does not appear. Blanks around a number and
    // the empty parts after the last commas are dropped.
    EXPECT_EQ(sheet.GetKeyValues<int>("key"), (std::vector<int>{1, 2, 3}));
    EXPECT_EQ(sheet.GetKeyEnum<MapMachineType>("type"), MapMachineType::Vip);
    // A number is accepted in place of a name. An unknown name gives Normal even if the caller
    // passes Vip, since the default is kept for an absent key.
    EXPECT_EQ(sheet.GetKeyEnum<MapMachineType>("number"), MapMachineType::Tiny);
    EXPECT_EQ(sheet.GetKeyEnum("fault", MapMachineType::Vip), MapMachineType::Normal) << "not the default";
    EXPECT_EQ(sheet.GetKeyEnum("none", MapMachineType::Vip), MapMachineType::Vip);
    EXPECT_EQ(sheet.GetIntValueFromKey("Key", 7), 7) << "letter case counts";
    // Whole numbers are stricter than switches and enumerations: text that is no number throws.
    EXPECT_THROW(sheet.GetIntValueFromKey("fault"), std::runtime_error);
}

TEST_F(ConfigTables, TellBetsOfAMachineAndLevel) {
    // V2 stands in two rows. The first one that names it counts, so its bets are 100 and 200, not
    // 5.
    Write(
        "Game/GameSetting_BetOption",
        "Key\tOptions\tMachines\ntype1\t1,2,3,4,5,6,7,8\t\nrich\t100,200\tV1,V2\nlate\t5\tV2\n");
    Write("Game/GameSetting_BetUnlockSetting", "Level\tBetOptionsIndex\n1\t0\n2\t1\n3\t1\n4\t7\n");
    const BetOptionConfig& bets = BetOptionConfig::Instance();
    EXPECT_EQ(bets.GetMachineBetOptions("V2"), (std::vector<std::uint64_t>{100, 200}));
    // An index outside the list moves to the nearer end: of eight bets, 99 gives the last and -3
    // the first. With true as the last argument, index 0 gives the highest bet as well.
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", 99, false), 8u);
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", -3, false), 1u);
    EXPECT_EQ(bets.GetMachineBetOptionByIndex("M1", 0, true), 8u);
    EXPECT_EQ(bets.GetFirstOptionBetAmountByBetIndex(2), 3u);

    const BetUnlockSettingConfig& unlocks = BetUnlockSettingConfig::Instance();
    // A level uses the last row at or below it, and that row's index picks the bet: level 3 has
    // index 1, the second bet, 2. Level 45 still uses the row of level 4 (index 7, bet 8), and
    // level 0, before the first row, is treated like level 1.
    for (const auto& [level, bet] : std::map<int, std::uint64_t>{{0, 1}, {1, 1}, {3, 2}, {4, 8}, {45, 8}})
        EXPECT_EQ(unlocks.GetMaxBetByBetOption("M1", level, false), bet) << level;
    EXPECT_EQ(unlocks.GetMaxBetByBetOption("V1", 1, true), 200u);
    // Level 4 is where the highest bet arrives; level 5 has the same bet but does not count.
    // IsSameBet compares what two levels allow, so 4 and 9 agree, while 3 and 9 have the indices 1
    // and 7.
    EXPECT_TRUE(unlocks.IsMaxBet(4) && !unlocks.IsMaxBet(5));
    EXPECT_TRUE(unlocks.IsSameBet(2, 3) && unlocks.IsSameBet(4, 9) && unlocks.IsSameBet(8, 9));
    EXPECT_FALSE(unlocks.IsSameBet(3, 9));
}

TEST_F(ConfigTables, ComputeLevelsAboveTheirLast) {
    // Level 2 is the last real level here. The final row, numbered 3, holds what is added for
    // levels above it, so its values must not be taken for those of level 3.
    Write(
        "Game/GameSetting_LevelConfig",
        "Level\tRequiredXP\tRequiredXPBefore\tXPBetMultiplier\tLevelUpBonusCredits\tLevelUpBonusLTLucky\t"
        "LevelUpBonusVIPPoints\tPopWindow\tHourBonus\tAnalysisInAf\n" +
            LevelRow(1, "100\t10\t1\t0\t0\t0\t0\t1\t0") + LevelRow(2, "5000\t20\t1\t700\t0\t0\t1\t1\t1") +
            LevelRow(3, "1\t3\t2\t50\t6\t7\t0\t9\t1"));
    const UserLevelConfig& levels = UserLevelConfig::Instance();
    // Without SubLevelExp the required XP stops growing: level 12 needs the 5000 of level 2.
    EXPECT_EQ(levels.GetLevelDataByLevel(12).RequiredXP, 5000);

    // The text means ten levels of 1000 each, then twenty of 2000 each. Eleven levels above the
    // last need 10 * 1000 + 2000 = 12000 more, thirty need 50000, and the 31st adds 1000 as the
    // first band does. Reload is called because the levels were already asked once without this
    // setting.
    Write("Game/GameSetting_MapSetting", "Key\tVal\nSubLevelExp\t10,1000;20,2000\n");
    MapSettingConfig::Reload();
    const std::map<int, int> needs{{0, 0}, {1, 1000}, {10, 10000}, {11, 12000}, {30, 50000}, {31, 51000}};
    for (const auto& [above, more] : needs)
        EXPECT_EQ(levels.GetOverStepLevelExp(2 + above), more) << above;
    // Level 12 is ten above the last, so it needs 5000 + 10000. RequiredXPBefore and the credits
    // grow by ten times the final row, but the VIP points are its plain 7, not 70, and
    // AnalysisInAf is off although both rows set it.
    const LevelConfigData row = levels.GetLevelDataByLevel(12);
    EXPECT_EQ(row.Level, 12);
    EXPECT_EQ(row.RequiredXP, 15000);
    EXPECT_EQ(row.RequiredXPBefore, 20 + 3 * 10);
    EXPECT_EQ(row.LevelUpBonusCredits, 700 + 50 * 10);
    EXPECT_EQ(row.LevelUpBonusVIPPoints, 7);
    EXPECT_FALSE(row.AnalysisInAf);

    // Progress is measured against the need of the next level: 2500 of the 5000 of level 2, then
    // 3000 of 5000 + 1000 for level 3.
    EXPECT_EQ(levels.GetLevelProgress(1, 2500, false), 0.5f);
    EXPECT_EQ(levels.GetLevelProgress(2, 3000, false), 0.5f); // towards a computed one
    // The lower end is excluded: level 2, the one row with PopWindow set, is found from 0 but not
    // from 2. A range that runs backwards finds nothing.
    EXPECT_EQ(levels.GetLevelPopData(0, 5)->Level, 2);
    EXPECT_FALSE(levels.GetLevelPopData(2, 5) || levels.GetLevelPopData(2, 1));
}

TEST_F(ConfigTables, TellTheVIPLevelOfPoints) {
    std::string rows = "VIPLeveL\tVIPLevelName\tVIPLevelNeedPoint\tStoreAddition\tDailyBonusAddition\t"
                       "HourBonusAddition\tFriendsGiftsAddition\tExclusiveMachine\tSpecialOffer\n";
    // Super needs 0 points just as level 1 does, so a search by points has to pass it over;
    // otherwise 5000 points would not end at level 4.
    for (const char* row : {"1\tA\t0", "2\tB\t100", "3\tC\t500", "4\tD\t2000", "5\tSuper\t0"})
        rows += std::string(row) + "\t0\t0\t0\t0\t\t7\n";
    Write("Game/GameSetting_VIP", rows);
    const VIPConfig& vip = VIPConfig::Instance();
    // Reaching a threshold is enough: 100 points give level 2, and 499 are still short of level 3.
    for (const auto& [points, level] : std::map<int, int>{{50, 1}, {100, 2}, {499, 2}, {5000, 4}})
        EXPECT_EQ(vip.GetPointAboutVIPLevel(points), level) << points;
    EXPECT_EQ(vip.FindSuperVIPData()->VIPLevelName, "Super");
    // A level above the table falls back on the last ordinary row, D, and not on Super. Level 0
    // has no row to fall back on.
    EXPECT_EQ(vip.FindVIPDataByLevel(9)->VIPLevelName, "D");
    EXPECT_EQ(vip.FindVIPDataByLevel(0), nullptr);
    EXPECT_EQ(vip.GetSpecialOfferIDByLevel(3), 7);
}

// This is a plain pointer, so rows can be added with + only if they are a std::string.
constexpr const char* kInflation =
    "InflationSystemType\tReachingCondition\tInflationRatio\tLevelSpan\tMaxLevel\tRatioPreSpan\n";

TEST_F(ConfigTables, GrowCreditsWithTheLevel) {
    // Above level 30 the Rewards ratio grows by 0.5 for each full 5 levels, up to level 100. The
    // Ads row has a span of 0, which adds nothing: its ratio remains 1.15 at level 7 in spite of
    // the 9 in the last column.
    Write(
        "System/SystemSetting_NumericalInflationRule",
        kInflation + std::string("Rewards\t10,20,30\t1.5,2,3\t5\t100\t0.5\nAds\t1\t1.15\t0\t1\t9\n"));
    const auto& controller = NumericalInflationController::Instance();
    // Level 34 has no full span above 30 and keeps ratio 3; level 35 has one, 3.5. Level 100 has
    // 70 / 5 = 14 spans, 3 + 14 * 0.5 = 10, and level 150 is counted as 100.
    const std::map<int, int> amounts{
        {0, 1000}, {9, 1000}, {10, 1500}, {25, 2000}, {34, 3000}, {35, 3500}, {100, 10000}, {150, 10000}};
    for (const auto& [level, amount] : amounts)
        EXPECT_EQ(controller.InflateCredits(InflatioType::Rewards, 1000, level), Decimal(amount)) << level;
    // Ratios are decimal numbers: not 1,149,999,976.
    EXPECT_EQ(controller.InflateCredits(InflatioType::Ads, 1'000'000'000, 7), Decimal(1'150'000'000));
    // A type without a row leaves the amount as it is.
    EXPECT_EQ(controller.InflateCredits(InflatioType::IAP, 7, 50), Decimal(7));
    // The inflation level is one more than the number of Rewards conditions reached: level 35 has
    // passed 10, 20 and 30, which gives 4. Spans do not raise it.
    for (const auto& [level, inflationLevel] : std::map<int, int>{{9, 1}, {10, 2}, {35, 4}})
        EXPECT_EQ(controller.GetInflationLevel(level), inflationLevel) << level;
}

TEST_F(ConfigTables, TurnWheelsToThePrizesOfTheLevel) {
    Write(
        "System/SystemSetting_NumericalInflationRule",
        kInflation + std::string("HourBonus\t5,6\t1.55,1.0004\t0\t6\t0\n"));
    // A row of wheel 2 stands between those of wheel 1, so cells are gathered by Id and need not
    // be neighbours.
    Write(
        "Game/GameSetting_MapWheel",
        "Id\tReward\tAngle\tWeight\n1\t1000\t30\t10\n2\t1\t360\t1\n1\t2\t60\t20\n1\t3\t270\t70\n");
    const MapWheelConfig& wheels = MapWheelConfig::Instance();
    const MapWheel wheel = wheels.GetMapWheelById(1, 5).value();
    // Prizes use the HourBonus ratios: 1000 * 1.55 at level 5. At level 6, 1000 * 1.0004 = 1000.4
    // becomes a whole 1000.
    EXPECT_EQ(wheel.MapWhellCells[0].Reward, 1550);
    EXPECT_EQ(wheels.GetMapWheelById(1, 6)->MapWhellCells[0].Reward, 1000);
    EXPECT_FALSE(wheels.GetMapWheelById(3, 5));
    EXPECT_EQ(wheel.TotalWeight(), 100);
    // The weights 10, 20 and 70 give the cells the ranges 0-9, 10-29 and 30-99. A value of 100
    // lies past them all and gives cell 0.
    for (const auto& [weight, index] : std::map<int, int>{{0, 0}, {10, 1}, {29, 1}, {30, 2}, {100, 0}})
        EXPECT_EQ(wheel.GetWheelIndexByWeight(weight), index) << weight;
}

TEST_F(ConfigTables, ReadSettingsWithTheirDefaults) {
    Write(
        "Game/GameSetting_MapSetting",
        "Key\tVal\nShowAdsAtFirstTime\t0\nEnableVipRoom\t1\nRewardAdsCD\t30\nMapEffect\t\n"
        "NewMachineGamePanel\tM1,M4\nPayUserSpinMonitorIntervalTime\t0.5\n");
    MapSettingConfig& settings = MapSettingConfig::Instance();
    EXPECT_TRUE(settings.IsVipRoomEnable() && !settings.ShowAdsAtFirstTime());
    EXPECT_EQ(settings.MinSpinCountOfPopTimeLimitStore(), 50);
    EXPECT_EQ(settings.Read("PayUserSpinMonitorIntervalTime", 600.0f), 0.5f);
    // MapEffect has a row with an empty value, which counts as absent, so the caller's default is
    // used.
    EXPECT_EQ(settings.Read("MapEffect", "Coins"), "Coins");
    EXPECT_EQ(settings.GetNewMachineGamePanelList(), (std::vector<std::string>{"M1", "M4"}));
    EXPECT_TRUE(settings.GetFourJackpotMachines().empty());

    // Unreadable text gives zero, not the default: "many" yields 0 where an absent row yielded 50.
    // The word "true" does not switch on here, unlike "TRUE" in GetBoolValueFromKey.
    const std::string words = "ShowAdsAtFirstTime\ttrue\nMinSpinCountOfPopTimeLimitStore\tmany\n";
    Write("Game/GameSetting_MapSetting", "Key\tVal\nRewardAdsCD\t30\n" + words);
    MapSettingConfig::Reload();
    EXPECT_FALSE(settings.ShowAdsAtFirstTime());
    EXPECT_EQ(settings.MinSpinCountOfPopTimeLimitStore(), 0);

    // This getter is asked before the table changes and keeps its 30 afterwards, whereas Read
    // looks into the new table and finds 60.
    EXPECT_EQ(settings.RewardAdsShowCD(), 30);
    Write("Game/GameSetting_MapSetting", "Key\tVal\nRewardAdsCD\t60\n");
    MapSettingConfig::Reload();
    EXPECT_EQ(settings.RewardAdsShowCD(), 30); // players would see it change while they wait
    EXPECT_EQ(settings.Read("RewardAdsCD", 0), 60);
}

TEST_F(ConfigTables, ChooseWindowsOfAMoment) {
    Write(
        "Game/GameSetting_UiWindows",
        "ID\tShowTime\tPriority\nDailyBonus\tFirstDayEnterMap\t1\nDice\tFirstDayEnterMap\t5\n"
        "SpecialOffer\tBackrupt\t9\n");
    using enum UiWindow;
    using Windows = std::vector<UiWindow>;
    constexpr auto kTime = ShowWindowTime::FirstDayEnterMap;
    const UiWindowsConfig& config = UiWindowsConfig::Instance();
    // Windows of a moment are not ordered by priority: Dice has 5 and still comes second.
    EXPECT_EQ(config.GetWindowsByShowTime(kTime), (Windows{DailyBonus, Dice}));
    // A given list is narrowed to the moment: SpecialOffer belongs to Backrupt and drops out.
    EXPECT_EQ(
        config.GetWindowsByShowTime(kTime, Windows{Dice, SpecialOffer, DailyBonus}),
        (Windows{Dice, DailyBonus}));
    EXPECT_EQ(config.GetWindowsByShowTime(kTime, Windows{SpecialOffer}), Windows());
    // The highest priority goes first, 9, 5, 1. BecomeVip has no row and goes last.
    Windows list{BecomeVip, DailyBonus, SpecialOffer, Dice};
    config.SortUIWindowList(list);
    EXPECT_EQ(list, (Windows{SpecialOffer, Dice, DailyBonus, BecomeVip}));
}

TEST_F(ConfigTables, KnowGiftsMailsAndSounds) {
    Write(
        "Game/GameSetting_FriendSetting",
        "Key\tVal\nCollectNumMax\t20\nSendNumMax\t30\nGiftCoins\t5000\nCreditsToLuckyFactor\t0.25\n");
    EXPECT_EQ(FriendSettingConfig::Instance().GiftCoins(), 5000);
    EXPECT_EQ(FriendSettingConfig::Instance().CreditsToLuckyFactor(), 0.25f);

    Write("Game/GameSetting_MailText", "Key\tVal\tBonus\tNeedXMark\nfeedback\tTell us!\t5\t1\n");
    const MailTextConfig& mails = MailTextConfig::Instance();
    EXPECT_EQ(mails.TryGetTextWithKey("feedback"), "Tell us!");
    // An unknown key comes back as its own text, so a caller has something to show.
    EXPECT_EQ(mails.TryGetTextWithKey("Hello"), "Hello");
    EXPECT_TRUE(mails.TryGetNeedXMarkWithKey("feedback") && !mails.TryGetNeedXMarkWithKey("Hello"));

    Write("Game/GameSetting_SpecialSound", "Sound\tVolumn\nClick\t1\n");
    EXPECT_EQ(SpecialSoundConfig::Instance().GetSoundVolumn(AudioType::Click), 1.0f);
    // An empty optional keeps an unlisted sound apart from one with volume 0.
    EXPECT_EQ(SpecialSoundConfig::Instance().GetSoundVolumn(AudioType::BigWin), std::nullopt);
}

TEST_F(ConfigTables, OrderTheMachinesOfTheLobby) {
    std::string rows =
        "Key\tId\tVal\tUnlockVipLv\tStarDelay\tPlayAgainDelay\tMapMachineType\tNewUserUnlockLevel\t"
        "ShouldShowHandlerType\tShouldShowHandlerParam\tLabel\tAlwaysFront\n";
    for (const char* row :
         {"M1\t1\t9\t0\t2\t3\tNormal\t5\tDefault\t\t\t0",
          "M2\t2\t1\t0\t1\t1\tTiny\t1\tDefault\t\tnew\t0",
          "M3\t3\t1\t0\t1\t1\tNormal\t1\tDefault\t\tHot\t0", // locked
          "M4\t4\t1\t0\t1\t1\tNormal\t1\tDefault\t\tact\t0",
          "M5\t5\t1\t0\t1\t1\tNormal\t1\tDefault\t\thot\t0",
          "M6\t6\t1\t0\t1\t1\tNormal\t1\tDefault\t\thot,act\t0",
          "M7\t7\t1\t0\t1\t1\tNormal\t1\tDefault\t\t\t0", // favourites
          "M8\t8\t1\t0\t1\t1\tNormal\t1\tDefault\t\t\t0",
          "M9\t9\t1\t0\t1\t1\tNormal\t1\tDefault\t\tNew,hot\t0",
          "V1\t101\t1\t2\t1\t1\tVip\t1\tDefault\t\t\t1",
          "V2\t102\t1\t2\t1\t1\tVip\t1\tDefault\t\t\t0"})
        rows += std::string(row) + "\n";
    Write("Game/GameSetting_MachineUnlockSetting", rows);
    const MachineUnlockSettingConfig& config = MachineUnlockSettingConfig::Instance();
    const auto isUnlocked = [](const std::string& machine) { return machine != "M3"; };
    // Here -1 means that a machine is no favourite.
    const auto favouriteIndex = [](const std::string& machine) {
        return machine == "M7" ? 0 : machine == "M8" ? 1 : -1;
    };
    std::string order;
    for (const MachineUnlockSettingData& machine : config.GetSortedDatas({"V2", isUnlocked, favouriteIndex}))
        order += machine.Key + " ";
    // The first argument, V2, leads even V1, which is AlwaysFront. New M9 beats the favourites,
    // where the higher index comes first. Then follow hot with act, hot, act and no label. Locked
    // M3 falls behind despite its label, and Tiny M2 is last although it is new.
    EXPECT_EQ(order, "V2 V1 M9 M8 M7 M6 M5 M4 M1 M3 M2 ");

    // From version 2.34.0 on, NewUserUnlockLevel (5) applies; older or empty versions use Val (9).
    const std::map<std::string, int> levels{{"", 9}, {"2.33.9", 9}, {"2.34.0", 5}, {"3.0.0", 5}};
    for (const auto& [version, level] : levels)
        EXPECT_EQ(config.GetUnlockLevel("M1", version), level) << version;
    EXPECT_EQ(config.GetMachineStartDelay("M1"), 2);
    EXPECT_EQ(config.GetLabels("M9"), (std::vector<std::string>{"New", "hot"}));
    // An unknown machine gets the largest int as its level, so it stays locked at any level below
    // that.
    EXPECT_EQ(config.GetUnlockLevel("M99", ""), std::numeric_limits<int>::max());
    EXPECT_EQ(config.GetMachineIdByName("M99"), -1);
    EXPECT_EQ(config.GetMachineStartDelay("M99"), 1);
    EXPECT_FALSE(config.IsNormalMachine("M99"));
    EXPECT_EQ(config.GetLockedVipMachineList(), (std::vector<std::string>{"V1", "V2"}));
    EXPECT_TRUE(config.GetMachinesByShouldShowHandlerType(MachineShouldShowHandlerType::PayMachine).empty());

    // No unlock levels are written here, so M1 gets the lowest bet. V1 gets the highest because
    // the machine table above makes it a Vip machine.
    Write("Game/GameSetting_BetOption", "Key\tOptions\tMachines\ntype1\t10,20\t\n");
    EXPECT_EQ(BetUnlockSettingConfig::Instance().GetMaxBet("M1", 1), 10u);
    EXPECT_EQ(BetUnlockSettingConfig::Instance().GetMaxBet("V1", 1), 20u);
}

} // namespace
