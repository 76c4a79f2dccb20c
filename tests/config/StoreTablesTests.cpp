/*
 * Checks the lookups behind the store: what a purchase brings, which band of a table an amount
 * falls in, and which row a title leads to. The tests write small sheets through the fixture and
 * then ask the configuration singletons, which take level, VIP state and pay state from
 * UserBasicData. Expectations build on each other, because the player and the item keep what
 * earlier lines have set.
 */
#include "config/BackFlowRewardLTLuckyConfig.h"
#include "config/BankruptCompensateConfig.h"
#include "config/ChestConfig.h"
#include "config/CompensationConfig.h"
#include "config/DiceConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/PayRotaryTableConfig.h"
#include "config/PiggyBankConfig.h"
#include "config/PiggyInfoConfig.h"
#include "tables/NumericalInflationRuleData.h"
#include "tables/VIPData.h"
#include "tests/config/TableGame.h"
#include "userdata/UserBasicData.h"

namespace {

// Bought credits grow to so much at level 2.
struct StoreTables : TableGame {
    // The rule has level 2 as its only step, so the ratio shows no effect until Rise() has put the
    // player there. Tests use this to compare both states.
    void Inflate(float ratio) {
        WriteRows<NumericalInflationRuleData>(
            "System/SystemSetting_NumericalInflationRule",
            {{InflatioType::IAP, {2}, {ratio}, /*LevelSpan=*/0, /*MaxLevel=*/2}});
    }
    static void Rise() { UserBasicData::Instance().SetUserLevelData(LevelData{2, 0}, /*save=*/false); }
};

TEST_F(StoreTables, GiveVIPsMoreForTheSamePrice) {
    Inflate(1.2f);
    std::vector<VIPData> levels(3); // the last is that of the super VIP
    for (int i = 0; i < 3; ++i)
        levels[i].VIPLeveL = i + 1;
    levels[1].VIPLevelNeedPoint = 100;
    levels[0].StoreAddition = 0.1f;
    levels[2].StoreAddition = 0.5f;
    WriteRows("Game/GameSetting_VIP", levels);
    Rise();
    const IAPCatalogConfig& catalog = IAPCatalogConfig::Instance();
    IAPCatalogData item;
    item.Price = 4.99f;
    item.NewCREDITS = 1000;
    item.OneDLAddVIPPoint = 10;
    item.AffectByVipLevel = 1;
    item.DiscountRatio = 20;
    item.ShouldPromotion = true;
    // 1000 credits * 1.2 for the level * 1.1 for VIP level 1 = 1320, and the promotion makes it
    // 1980. The start value takes the discount of 20 percent out again: 1320 / 1.2 = 1100.
    EXPECT_EQ(catalog.GetCreditsWithoutPromotion(item), 1320);
    EXPECT_EQ(catalog.GetCreditsWithPromotion(item, 1.5f), 1980);
    EXPECT_EQ(catalog.GetCreditsUIStartChange(item), 1100);
    UserBasicData::Instance().IsSuperVIP = true;
    // The additions are summed: 1200 * (1 + 0.1 + 0.5) = 1920, where multiplying 1.1 by 1.5 would
    // give 1980.
    EXPECT_EQ(catalog.GetCreditsWithoutPromotion(item), 1920);

    // The price is rounded before it is multiplied by the 10 points, and halves go to the even
    // number: 2.5 becomes 2 and 3.5 becomes 4. The loop leaves the price at 4.99 for the checks
    // below.
    for (const auto& [price, points] : std::map<float, int>{{2.5f, 20}, {3.5f, 40}, {4.99f, 50}}) {
        item.Price = price;
        EXPECT_EQ(IAPCatalogConfig::GetVIPPoint(item), points) << price;
    }
    // A factor of up to 1 leaves the item's own 20 percent. A greater one is multiplied in: 1.2 *
    // 1.5 = 1.8, which is 80 percent more.
    for (const auto& [factor, bonus] : std::map<float, float>{{0.8f, 20}, {1.0f, 20}, {1.5f, 80}})
        EXPECT_FLOAT_EQ(IAPCatalogConfig::GetDisCountItem(item, factor), bonus) << factor;

    // With both switches off, neither the VIP addition nor the factor of 1.5 counts, and the
    // points are a flat 10 instead of 50.
    item.AffectByVipLevel = 0;
    item.ShouldPromotion = false;
    EXPECT_EQ(catalog.GetCreditsWithPromotion(item, 1.5f), 1200);
    EXPECT_EQ(IAPCatalogConfig::GetVIPPoint(item), 10);
}

TEST_F(StoreTables, KeepGreatAmountsRound) {
    Inflate(5000);
    Rise();
    IAPCatalogData item;
    item.NewCREDITS = 80'000'000;
    item.DiscountRatio = 25;
    item.ShouldPromotion = true;
    EXPECT_EQ(IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(item), 400'000'000'000);
    // 1.1f is a little more than 1.1. Taken at its exact value it would add some 9,500 credits to
    // an amount of this size, so that error must not get into the result.
    EXPECT_EQ(IAPCatalogConfig::Instance().GetCreditsWithPromotion(item, 1.1f), 440'000'000'000);
    EXPECT_EQ(IAPCatalogConfig::Instance().GetCreditsUIStartChange(item), 320'000'000'000);
}

TEST_F(StoreTables, LeadFromATitleToAFeature) {
    using enum ProductFeature;
    // The name of a feature may stand anywhere in the title. If there are two, the order of the
    // features decides and not their place in the title.
    const std::pair<const char*, ProductFeature> titles[] = {
        {"Bucket of Credits", None},
        {"PassLevel5", PassLevel},
        {"ONE MORE ROUND", MORE},
        {"SnakeLadderPropA", SnakeLadderProp},
        {"Dice of the PiggyBank", PiggyBank}, // the first one of the list
    };
    for (const auto& [title, feature] : titles)
        EXPECT_EQ(IAPCatalogConfig::GetFeature(title), feature) << title;
}

TEST_F(StoreTables, FindTheBandOfAPiggyBank) {
    // The upper end is exclusive here, so 1000 belongs to the second row. An upper end of 0 means
    // no limit.
    WriteRows<PiggyBankData>("Game/GameSetting_PiggyBank", {{1, 0, 1000, 1}, {2, 1000, 0, 2}});
    for (const auto& [coins, id] : std::map<int, int>{{0, 1}, {999, 1}, {1000, 2}, {1'000'000'000, 2}})
        EXPECT_EQ(PiggyBankConfig::Instance().FindPiggyBankDataWithCoins(coins)->ID, id) << coins;
    // Here the upper end is inclusive: two payments are still in the first row, three are in the
    // second.
    WriteRows<PiggyInfoData>("Game/GameSetting_PiggyInfo", {{1, 0, 2, 14, 0}, {2, 3, 0, 15, 0}});
    for (const auto& [times, id] : std::map<int, int>{{0, 1}, {2, 1}, {3, 2}, {99, 2}})
        EXPECT_EQ(PiggyInfoConfig::Instance().FindPiggyInfoDataWithPayTimes(times)->ID, id) << times;
}

TEST_F(StoreTables, FindTheDiceGameForAWin) {
    Inflate(2);
    std::vector<DiceData> rows(3);
    const std::int64_t ranges[][2] = {{1000, 5000}, {5001, 20000}, {20001, 0}};
    for (int i = 0; i < 3; ++i) {
        rows[i].DiceType = i + 1;
        rows[i].DiceNum = 1;
        rows[i].MinRatio = i == 1 ? 50 : 10;
        rows[i].Minreward = ranges[i][0];
        rows[i].Maxreward = ranges[i][1];
        rows[i].GameResult = {1};
        rows[i].Probability = "1";
    }
    WriteRows("Game/GameSetting_Dice", rows);
    const DiceConfig& dice = DiceConfig::Instance();
    const auto typeOf = [&](std::uint64_t credits, float ratio) {
        const DiceData* data = dice.GetDiceDataByOptions(credits, ratio);
        return data ? data->DiceType : 0;
    };
    EXPECT_EQ(typeOf(999, 50), 0);
    EXPECT_EQ(typeOf(1000, 50), 1);
    EXPECT_EQ(typeOf(5001, 50), 2);
    EXPECT_EQ(typeOf(5001, 49), 0); // no other row has its credits
    EXPECT_EQ(typeOf(20001, 50), 3);
    EXPECT_EQ(typeOf(std::numeric_limits<std::uint64_t>::max(), 50), 3);

    Rise();
    // At level 2 the upper ends are doubled to 10000 and 40000. Doubling 5001 as well would give
    // 10002 and leave 10001 in no row, yet it has to be in the second.
    EXPECT_EQ(typeOf(10000, 50), 1);
    EXPECT_EQ(typeOf(10001, 50), 2);
    EXPECT_EQ(typeOf(40000, 50), 2);
    EXPECT_EQ(typeOf(40001, 50), 3);

    rows[0].IAPId = 24;
    rows[0].PayUserIAPId = 25;
    EXPECT_EQ(DiceConfig::GetIAPIdByDifferentUser(rows[0]), 24);
    UserBasicData::Instance().PlayerPayState = UserPayState::PayUser;
    EXPECT_EQ(DiceConfig::GetIAPIdByDifferentUser(rows[0]), 25);
}

TEST_F(StoreTables, LetThePaidWheelGrow) {
    Inflate(1.5f);
    WriteRows<PayRotaryTableData>(
        "Game/GameSetting_PayRotaryTable",
        {{0, 100, {0.5f}, 1000, {0.5f}, 7, {0.5f}, 1, {1}, 180},
         {1, 200, {0.5f}, 2000, {0.5f}, 9, {0.5f}, 3, {0}, 180}});
    const PayRotaryTableConfig& wheel = PayRotaryTableConfig::Instance();
    using List = std::vector<std::int64_t>;
    EXPECT_EQ(wheel.GetBonusListById(2), (List{1000, 2000}));
    Rise();
    EXPECT_EQ(wheel.GetBonusListById(2), (List{1500, 3000}));
    // Fractions are cut off and not rounded: 9 * 1.5 = 13.5 gives 13.
    EXPECT_EQ(wheel.GetBonusListById(3), (List{10, 13}));
    EXPECT_EQ(wheel.GetBonusListById(5), List());
}

TEST_F(StoreTables, MakeGoodWhatWentWrong) {
    WriteRows<CompensationData>(
        "Game/GameSetting_Compensation", {{"Coin", "a", 1}, {"Others", "b", 2}, {"CoinPack", "c", 3}});
    // BigCoinPack contains both Coin and CoinPack and has to get the closer row, though Coin comes
    // first in the sheet. Dice fits neither and falls back to Others.
    const std::pair<const char*, int> titles[] = {{"BigCoinPack", 3}, {"Coins", 1}, {"Dice", 2}};
    for (const auto& [title, credits] : titles)
        EXPECT_EQ(CompensationConfig::Instance().GetCompensationData(title)->ExtraCredits, credits) << title;

    WriteRows<BankruptCompensateData>(
        "Game/GameSetting_BankruptCompensate", {{"0-9.99", {100, 300, 1000}}, {"10-99.99", {7}}});
    // The last step that has been reached gives the index of the credits: 5 times is past 3 but
    // not 10, so index 1, which is 300. The second band has one entry, so the same 5 times give 0
    // there.
    const int steps[] = {0, 3, 10};
    const struct {
        float paid;
        int times, credits;
    } cases[] = {
        {0, 0, 100},
        {9.99f, 5, 300},
        {3.33f * 3, 12, 1000}, // 9.99 with an error far behind the point
        {9.995f, 0, 0},
        {10, 0, 7},
        {10, 5, 0},
        {1, -1, 0},
    };
    for (const auto& [paid, times, credits] : cases) {
        EXPECT_EQ(BankruptCompensateConfig::Instance().GetCompensateCredits(paid, times, steps), credits)
            << paid << " " << times;
    }
}

TEST_F(StoreTables, FindTheBandOfAReturnOrAChest) {
    EXPECT_EQ(BackFlowRewardLTLuckyConfig::Instance().GetLinerX(5), 0);
    WriteRows<BackFlowRewardLTLuckyData>(
        "Game/GameSetting_BackFlowRewardLTLucky", {{3, 1, 10}, {7, 2, 20}, {30, 3, 30}});
    // The instance has already been used without a sheet, so it has to reload before the new rows
    // count.
    BackFlowRewardLTLuckyConfig::Reload();
    // The last row whose days are reached counts, and fewer than the first row's 3 days still give
    // the first row.
    for (const auto& [days, x] : std::map<int, int>{{1, 1}, {5, 1}, {7, 2}, {29, 2}, {30, 3}, {400, 3}})
        EXPECT_EQ(BackFlowRewardLTLuckyConfig::Instance().GetLinerX(days), x) << days;
    WriteRows<ChestData>("Game/GameSetting_Chest", {{0, 60, {}, {}, 0, ""}, {4.99f, 30, {}, {}, 0, ""}});
    EXPECT_EQ(ChestConfig::Instance().GetDataWithMoney(4.98f).CDTime, 60);
    EXPECT_EQ(ChestConfig::Instance().GetDataWithMoney(4.99f).CDTime, 30);
}

} // namespace
