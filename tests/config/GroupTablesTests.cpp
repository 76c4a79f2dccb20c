/*
 * Sorts players into groups by payment and play, and checks the offers and ads that follow from
 * the group. The fixture writes the class bounds and both rule tables; a test then changes the
 * shared user data and asks the configs. Control runs from a player's figures to classes, from
 * classes to a group and an active ID, and from that pair to a row of GroupData with products,
 * windows and an ad strategy. Since the user data is shared, the order of changes within a test
 * matters.
 */
#include "config/AdBonusConfig.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "config/GroupRepresentConfig.h"
#include "config/GroupRuleConfig.h"
#include "config/UserGroup.h"
#include "config/UserSourceConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "tables/NumericalInflationRuleData.h"
#include "tests/config/TableGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

namespace {

// Adds the group tables to the game of the base fixture, so that each test starts with the same
// rules.
struct GroupTables : TableGame {
    GroupTables() {
        // A row has one class more than it has bounds. With 10 and 100, amounts below 10 are class
        // 0, those from 10 up to 100 class 1, and the rest class 2.
        WriteRows<GroupRepresentData>(
            "Game/GameSetting_GroupRepresent",
            {{"PayAmout", {0, 1, 2}, {10, 100}},
             {"PayCount", {0, 1}, {1}},
             {"HistoryMaxPay", {0, 1}, {1}},
             {"Spin", {0, 1}, {50}},
             {"Session", {0}, {}}});
        // Rules are tried from the top and the first that accepts the player wins. Group 5 wants a
        // recent payment and a pay class of 1 or 2; group 3 lists every class and so catches the
        // others. It has to stay last.
        WriteRows<GroupRuleData>(
            "Game/GameSetting_GroupRule",
            {{5, {1}, {0, 1}, {1, 2}, {0, 1}}, {3, {0, 1}, {0, 1}, {0, 1, 2}, {0, 1}}});
        // An empty list sets no condition. ID 2 wants spin class 1, while ID 4 takes both spin
        // classes.
        WriteRows<GroupRule2Data>("Game/GameSetting_GroupRule2", {{2, {}, {1}, {0}}, {4, {}, {0, 1}, {0}}});
    }
    static UserBasicData& User() { return UserBasicData::Instance(); }
    static DateTime Ago(int days) {
        return NetworkTimeHelper::Instance().GetNowTime() - std::chrono::days(days);
    }
};

TEST_F(GroupTables, SortPlayersByWhatTheyPay) {
    const GroupRepresentConfig& classes = GroupRepresentConfig::Instance();
    for (const auto& [paid, expected] : std::map<int, int>{{9, 0}, {10, 1}, {99, 1}, {100, 2}, {5000, 2}})
        EXPECT_EQ(classes.GetRepresent(paid, GroupRepresent::PayAmount), expected) << paid;
    // A payment counts as recent for less than seven days: six days ago still does, seven no
    // longer.
    EXPECT_EQ(GroupRepresentConfig::GetHasPayInValidPeriodRepresent(Ago(6)), 1);
    EXPECT_EQ(GroupRepresentConfig::GetHasPayInValidPeriodRepresent(Ago(7)), 0);

    // Each of the last two conditions is broken once: 9.99 falls into pay class 0, and a payment
    // eight days ago is too old. Both land in group 3.
    const std::pair<GroupMember, int> members[] = {
        {{.PayAmount = 9.99f, .LastPaytime = Ago(1)}, 3},
        {{.PayAmount = 10, .LastPaytime = Ago(1)}, 5},
        {{.PayAmount = 10, .LastPaytime = Ago(8)}, 3},
    };
    for (const auto& [member, group] : members)
        EXPECT_EQ(UserGroup::GetUserGroupIDWith(member), group) << member.PayAmount;
}

TEST_F(GroupTables, TreatNewPlayersApart) {
    // Three days after the first visit a player is still new; after four the rules apply.
    User().FirstEnterGameTime = Ago(3);
    EXPECT_EQ(UserGroup::GetUserGroupID(), UserGroup::NewBie);
    EXPECT_EQ(GroupConfig::GetActiveID(), UserGroup::NewBie);
    User().FirstEnterGameTime = Ago(4);
    EXPECT_EQ(UserGroup::GetUserGroupID(), 3);
    EXPECT_EQ(GroupConfig::GetActiveID(), 4);
    *UserMachineData::Instance().TotalSpinCount = 100;
    *User().SpinDays = 2;
    // The spin class uses spins per day: 100 spins on 2 days make 50, which reaches the bound for
    // class 1.
    EXPECT_EQ(GroupConfig::GetActiveID(), 2);

    // Nobody is left without a group, even if the last rule doesn't accept everyone.
    WriteRows<GroupRule2Data>("Game/GameSetting_GroupRule2", {{4, {}, {0}, {0}}});
    // The only rule left wants spin class 0, which this player no longer has. The answer is the ID
    // found before, so the earlier call is part of the check.
    ActiveGroupRuleConfig::Reload();
    EXPECT_EQ(GroupConfig::GetActiveID(), 2) << "as before";

    // Paying ends the special treatment of new players, even on the first day.
    User().FirstEnterGameTime = Ago(0);
    User().PlayerPayState = UserPayState::PayUser;
    EXPECT_EQ(UserGroup::GetUserGroupID(), 3);
}

TEST_F(GroupTables, OfferProductsToAGroup) {
    std::vector<GroupData> rows(2);
    // A row serves each pairing of its groups and active IDs, here groups 2 and 3 with 1 or 2.
    // Product 0 in SmallBuy stands for no product, as the last check shows.
    rows[0].GroupID = {2, 3};
    rows[0].ActiveID = "1,2";
    rows[0].SmallBuy = {0};
    rows[0].Buy = {1, 2};
    rows[0].AdStrategy = 7;
    rows[0].AvailableWindows = {UiWindow::BackFlow, UiWindow::Dice};
    rows[1].GroupID = {1};
    rows[1].ActiveID = "1";
    rows[1].Dice = 24;
    WriteRows("Game/GameSetting_Group", rows);
    const GroupConfig& groups = GroupConfig::Instance();
    EXPECT_EQ(groups.GetAdStrategyId(3, 1), 7);
    // No row joins group 3 with active ID 4, so the answers come from an empty row: strategy 0 and
    // no products.
    EXPECT_EQ(groups.GetAdStrategyId(3, 4), 0);
    EXPECT_TRUE(groups.GetDataWith(3, 4).Buy.empty());

    EXPECT_TRUE(groups.IsWindowAvailabe(UiWindow::Dice, 3, 1));
    // Without a group the player's own is used. The row of a new player lists no windows.
    EXPECT_FALSE(groups.IsWindowAvailabe(UiWindow::Dice));

    EXPECT_EQ(groups.GetProductID(StoreType::CrazyDice), 24); // of the player, who is new
    EXPECT_TRUE(groups.IsProductExist(StoreType::CrazyDice));
    EXPECT_FALSE(groups.IsProductExist(StoreType::CrazyDice, 3));
    EXPECT_EQ(groups.GetProductIDArray(StoreType::Buy, 3), (std::vector{1, 2}));
    EXPECT_TRUE(groups.IsProductExist(StoreType::Buy, 3));
    EXPECT_FALSE(groups.IsProductExist(StoreType::SmallBuy, 3));
}

TEST_F(GroupTables, ChooseAdsByTheSourceOfPlayers) {
    WriteRows<UserSourceData>(
        "Game/GameSetting_UserSource",
        {{1, "fair", "other", 5}, {2, "fair", "video", 6}, {3, "web", "x", 7}});
    const UserSourceConfig& sources = UserSourceConfig::Instance();
    // The text is split at underscores into a source and a kind. An unlisted kind falls back on
    // the "other" row of its source, so "fair_picture" gets 5. "web" names no kind and has no such
    // row, so it gets strategy 1, as the empty text does.
    const std::pair<const char*, int> texts[] = {
        {"fair_video_3", 6}, {"fair_picture", 5}, {"web", 1}, {"", 1}};
    for (const auto& [text, strategy] : texts)
        EXPECT_EQ(sources.GetAdStrategyId(text), strategy) << text;
    EXPECT_EQ(sources.GetDataID("fair", "video"), 2);
    EXPECT_EQ(sources.GetSourceStr(3), "web");
    EXPECT_EQ(sources.GetSourceStr(9), "unknow");
}

// One strategy with ID 1, shared by two tests; ID 2 is left free for the checks of an unknown
// strategy.
AdStrategyData Strategy() {
    AdStrategyData data;
    data.ID = 1;
    data.RewardCredit = {100, 200, 300};
    data.RewardADSTimeInterval = {2, 10, 60};
    data.PlaqueADSTimeInterval = {3, 600, 2};
    data.InterstitialSpinSection = {20, 50, 200};
    data.InterstitialProbability = {0, 0.1f, 0.3f};
    data.MailAdRewardProb = {0, 5};
    data.MailAdRewardBaseRatio = {2, 4};
    data.BigWinAmountInBaseRatioArea = {2, 5};
    data.RewardADCreditBase = 1000;
    return data;
}

TEST_F(GroupTables, PayForWatchedAds) {
    WriteRows<NumericalInflationRuleData>(
        "System/SystemSetting_NumericalInflationRule",
        {{InflatioType::Ads, {1}, {1.5f}, /*LevelSpan=*/0, /*MaxLevel=*/1}});
    // Level 1 reaches the only condition of the Ads rule, so the ratio 1.5 applies below.
    User().SetUserLevelData(LevelData{1, 0}, /*save=*/false);
    WriteRows<AdStrategyData>("Game/GameSetting_AdStrategy", {Strategy()});
    const AdStrategyConfig& ads = AdStrategyConfig::Instance();
    // The count is an index into RewardCredit: 0 gives 100 * 1.5 and 2 gives 300 * 1.5. Outside
    // the three entries there is no reward.
    for (const auto& [times, credits] : std::map<int, int>{{-1, 0}, {0, 150}, {2, 450}, {3, 0}})
        EXPECT_EQ(ads.GetRewardCreditByTimes(1, times), credits) << times;
    EXPECT_EQ(ads.GetRewardADSTimeInterval(1, 5), 20);
    EXPECT_EQ(ads.GetRewardADSTimeInterval(1, 40), 60);
    // A section starts at its bound: 49 spins are still in the one from 20, 50 open the next, and
    // 1000 stay in the last. Below 20 the chance is 0.
    for (const auto& [spins, chance] : std::map<int, float>{{10, 0}, {49, 0}, {50, 0.1f}, {1000, 0.3f}}) {
        *UserMachineData::Instance().TotalSpinCount = spins;
        EXPECT_EQ(ads.GetInterstitialProbabilityByCurrentSpinTimes(1), chance) << spins;
    }
    // The first weight is 0, so the draw is certain to take ratio 4: 1000 * 4, without inflation.
    // The big win limits do include it: 1000 * 1.5 times 2 and 5.
    EXPECT_EQ(ads.GetMailAdRewardCreditByProb(1), 4000);
    EXPECT_EQ(ads.GetBigWinAmountArea(1), (std::pair<std::uint64_t, std::uint64_t>(3000, 7500)));
    EXPECT_EQ(ads.GetPlaqueADSFreshInterval(1), 600);

    EXPECT_FALSE(ads.IsHasMailRewardAd(1));
    EXPECT_TRUE(ads.IsHasMailRewardAd(2)); // there is no such strategy
    EXPECT_EQ(ads.GetPlaqueADSFreshInterval(2), 0);
    EXPECT_EQ(ads.GetRewardADSTimeInterval(2, 5), 0);
}

TEST_F(GroupTables, OfferTheBestAdOfAMachine) {
    // Offers differ in the days since registration, the spins between offers and the priority. M4
    // is the machine they are not for.
    const auto offer = [](int id, int days, int spins, int priority) {
        return AdBonusData{
            "ad" + std::to_string(id), id, days, spins, priority, {"M4"}, 60, {100, 500}, {0, 0}, true};
    };
    WriteRows<AdBonusData>(
        "Game/GameSetting_AdBonus",
        {offer(0, 0, 5, 9),
         offer(1, 0, 5, 3),
         offer(2, 0, 5, 5),
         offer(3, 0, 5, 5),
         offer(4, 2, 5, 6),
         offer(5, 0, 0, 7)});
    GroupData group; // its strategy allows no double wins
    group.GroupID = {1};
    group.ActiveID = "1";
    group.AdStrategy = 1;
    WriteRows<GroupData>("Game/GameSetting_Group", {group});
    WriteRows<AdStrategyData>("Game/GameSetting_AdStrategy", {Strategy()});
    const AdBonusConfig& bonuses = AdBonusConfig::Instance();
    // Sets the spin count first, because the choice depends on it, and returns -1 if there is no
    // offer.
    const auto best = [&](int spins, const char* machine = "M1") {
        *UserMachineData::Instance().TotalSpinCount = spins;
        const AdBonusData* row = bonuses.GetBestFitAdBonusData(machine);
        return row ? row->AdTypeId : -1;
    };
    User().RegistrationTime = Ago(1);
    // Offers come at multiples of their spins, so 15 fits 5 while 12 does not, and 0 brings none.
    // Offer 5 has a spin step of 0 and is not chosen in spite of its priority 7.
    EXPECT_EQ(best(0), -1);
    EXPECT_EQ(best(12), -1);
    EXPECT_EQ(best(15), 3); // the later one of two
    EXPECT_EQ(best(15, "M4"), -1);
    User().RegistrationTime = Ago(2);
    // Offer 4 asks for two days since registration and now beats the priority 5 of offer 3.
    EXPECT_EQ(best(15), 4);
    User().PlayerPayState = UserPayState::PayUser;
    EXPECT_EQ(best(15), -1);

    // Both entries beside the rewards are 0, and the draw then gives the first reward.
    EXPECT_EQ(bonuses.GetRandomAdBonusRewardByAdType("ad1"), 100);
    EXPECT_TRUE(bonuses.AvailableForThisMachine("M1", 1));
    EXPECT_FALSE(bonuses.AvailableForThisMachine("M4", 1) || bonuses.AvailableForThisMachine("M1", 99));
}

} // namespace
