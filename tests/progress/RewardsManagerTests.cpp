/*
 * Checks how rewards from a table are paid: merged or one by one, out of packs, in which order and
 * with which credit source. Add collects the rows of the given ids, pays them in one call and
 * returns the credit changes heard meanwhile, so the tests can compare amounts and sources
 * together. Special rewards are observed through the manager's own event and the values they
 * change in the user data. The last test covers saving and the queue of credit totals kept for
 * displays.
 */
#include "progress/rules/RewardsManager.h"

#include "core/features/RTPCtrlManager.h"
#include "events/CreditsEvents.h"
#include "progress/rules/BuffManager.h"
#include "progress/rules/VIPSystem.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

namespace {

using Changes = std::vector<std::pair<std::int64_t, CreditsChangeSource>>;

struct Rewards : testing::Test, OnlineGame {
    Rewards() {
        const auto row = [](int id, RewardType type, std::int64_t value, const char* param = "") {
            return RewardsData{id, type, value, param, false, ""};
        };
        // The last text of a credits row names its source, by name or by number: "10002" turns out
        // as HourlyBonus and "Nobody" as None. For a pack it lists pairs of id and count. Six rows
        // share id 7, so that id brings a list.
        files["Excels/Game/GameSetting_Rewards.tsv"] = TableOf<RewardsData>(
            {row(1, RewardType::Credits, 1000, "DailyBonus"),
             row(2, RewardType::Credits, 500, "10002"),
             row(3, RewardType::VipExp, 50),
             row(4, RewardType::RewardPack, 0, "2, 2; 3,1; 1; x,1"),
             row(5, RewardType::RewardPack, 0, "4,1;6,1"),
             row(6, RewardType::Credits, 7, "Nobody"),
             row(7, RewardType::CollectCardPackage, 0, "3"),
             row(7, RewardType::WheelBonus, 2),
             row(7, RewardType::CollectCardPackage, 0, "4"),
             row(7, RewardType::ExpBoostBuff, 2),
             row(7, RewardType::LuckyCount, 90),
             row(7, RewardType::WheelBonus, 1)});
    }
    Changes Add(std::initializer_list<int> ids, bool merge) {
        std::vector<RewardNode> list;
        for (const int id : ids)
            std::ranges::copy(Manager().GetRewardsById(id), std::back_inserter(list));
        // The listener has to exist before the rewards are paid, or their events would be missed.
        const Heard<CreditsChangeEvent> changes;
        Manager().AddReward(list, merge);
        Changes result;
        for (const CreditsChangeEvent& change : changes.events)
            result.emplace_back(change.ChangeValue, change.Source);
        return result;
    }

    static RewardsManager& Manager() { return RewardsManager::Instance(); }
};

TEST_F(Rewards, AddUpOnlyWhenMergedAndKeepTheFirstSource) {
    using enum CreditsChangeSource;
    // Merging gives 1000 + 500 = 1500 in a single change, which keeps the source of the first row.
    EXPECT_EQ(Add({1, 2}, true), (Changes{{1500, DailyBonus}}));
    EXPECT_EQ(Add({1, 2, 6}, false), (Changes{{1000, DailyBonus}, {500, HourlyBonus}, {7, None}}));
}

TEST_F(Rewards, ComeOutOfPacksOnce) {
    using enum CreditsChangeSource;
    const int points = VIPSystem::Instance().Points();
    // Pack 4 holds reward 2 twice, 2 * 500 = 1000, and reward 3 once, the 50 points below. The
    // parts "1", without a count, and "x,1" are skipped.
    EXPECT_EQ(Add({4}, true), (Changes{{1000, HourlyBonus}})) << "parts that don't read pay nothing";
    EXPECT_EQ(VIPSystem::Instance().Points(), points + 50);
    // Pack 5 names pack 4 and reward 6; only the 7 credits of reward 6 are paid.
    EXPECT_EQ(Add({5}, true), (Changes{{7, None}})) << "a pack within a pack stays closed";
}

TEST_F(Rewards, EndWithCardsOneByOne) {
    std::vector<std::pair<RewardType, std::string>> paid;
    Manager().ActivitySpecialReward.Add(
        &Manager(), [&](const RewardNode& node) { paid.emplace_back(node.RewardType, node.RewardParam); });
    const std::int64_t luck = UserBasicData::Instance().LuckyCount;
    Add({7}, true);
    using enum RewardType;
    // The two wheel rows are merged into one payment, 2 + 1 = 3 free wheels. Card packages aren't
    // merged, since each has its own parameter, and they come last although the table begins with
    // one.
    EXPECT_EQ(
        paid,
        (decltype(paid){
            {WheelBonus, ""},
            {ExpBoostBuff, ""},
            {LuckyCount, ""},
            {CollectCardPackage, "3"},
            {CollectCardPackage, "4"}}));
    EXPECT_EQ(UserBasicData::Instance().FreeWheelBonus, 3);
    EXPECT_EQ(UserBasicData::Instance().LuckyCount, luck + 90);
    EXPECT_TRUE(BuffManager::Instance().HasBuff(BuffId::Exp2X));
}

TEST_F(Rewards, AreInTheFileOncePaidAndRememberWhatDisplaysCountUpTo) {
    CreditsManager::Instance().SetCredits(100);
    Manager().AddRewardById(1, true, true);
    Manager().AddRewardById(3, true, true); // no credits
    // With false as second argument the 500 credits are paid but leave no entry. The total goes
    // 100, 1100, 1600, 2100, and the history holds only 1100 and 2100.
    Manager().AddRewardById(2, false, true);
    Manager().AddRewardById(2, true, true);
    EXPECT_EQ(Manager().GetNextCreditsHistory(), 1100);
    EXPECT_EQ(Manager().GetNextCreditsHistory(), 2100);
    // An empty history answers -1. Reading takes each entry out, oldest first.
    EXPECT_EQ(Manager().GetNextCreditsHistory(), -1);
    // Loading replaces the values in memory by those in the file, so the 2100 below must already
    // have been saved by the payments themselves.
    UserBasicData::Instance().Load();
    EXPECT_EQ(CreditsManager::Instance().Credits(), 2100u);
}

} // namespace
