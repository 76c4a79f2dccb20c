/*
 * Checks the luck that a purchase brings later, once the player has used up most of what he
 * bought. Buy records a purchase made with 1000 credits and 100 of luck, and LuckAt then sets luck
 * and credits and returns the luck that results. Each purchase can pay two bonuses, so the order
 * of the LuckAt calls after a Buy matters.
 */
#include "core/features/LongLuckyPeriodManager.h"

#include "tests/core/TestPlayer.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

struct LongLuckyPeriods : testing::Test, TestPlayer {
    LongLuckyPeriods() {
        Write(
            "Lucky",
            "key val\nLongLuckyAdd_CreditsFactor1 " + Hidden(0.7f) + "\nLongLuckyAdd_LuckyFactor1 " +
                Hidden(0.5f) + "\nLongLuckyAdd_CreditsFactor2 " + Hidden(0.3f) +
                "\nLongLuckyAdd_LuckyFactor2 " + Hidden(0.2f) + "\n");
        IAPCatalogData item;
        item.ID = "7";
        item.NewCREDITS = 1000;
        item.CreditsAddLongLucky2 = 2;
        item.CreditsAddLongLucky3 = 3;
        IAPCatalogData larger = item;
        larger.ID = "8";
        larger.NewCREDITS = 9e18f;
        WriteCatalog({item, larger});
        LongLuckyPeriodManager::Instance().Init();
    }
    // The player had 1000 credits, and 100 of luck.
    void Buy(int item) {
        User().SetUserLevelData({1, 0}, false);
        User().LuckyCount = 0;
        // 2000 lies above both limits, so this call itself brings no luck.
        CreditsManager::Instance().SetCredits(2000);
        User().SetInfosWhenPurchase(item, 1000, 100);
    }
    // The luck that the player has when credits and luck have come to this.
    static std::int64_t LuckAt(std::uint64_t credits, std::int64_t lucky) {
        // Luck must be set first, because it is the change of credits that checks the limits and
        // adds to it.
        User().LuckyCount = lucky;
        CreditsManager::Instance().SetCredits(credits);
        return User().LuckyCount;
    }
};

TEST_F(LongLuckyPeriods, BringLuckTwiceForAPurchase) {
    EXPECT_EQ(LuckAt(0, 0), 0) << "nothing was bought";
    Buy(7);
    // The first limits are 1000 + 0.7 * 1000 = 1700 credits and 100 + 0.5 * 1000 = 600 of luck.
    // Both must be undercut, then 2 * 1000 is added.
    EXPECT_EQ(LuckAt(1700, 0), 0);
    EXPECT_EQ(LuckAt(1699, 600), 600);
    EXPECT_EQ(LuckAt(1699, 599), 2599);
    EXPECT_EQ(LuckAt(1699, 599), 599) << "once";
    // The second limits are 1300 credits and 300 of luck, and the bonus is 3 * 1000.
    EXPECT_EQ(LuckAt(1299, 299), 3299);
    EXPECT_EQ(LuckAt(0, 0), 0);
    EXPECT_EQ(User().LastPurchaseItemID, 0);

    Buy(7);
    EXPECT_EQ(LuckAt(0, 0), 3000) << "the second comes first if all is gone at once";
    EXPECT_EQ(LuckAt(1699, 0), 0);
    Buy(99);
    EXPECT_EQ(LuckAt(0, 0), 0) << "there is no such product";
    Buy(8);
    // Three times 9e18 exceeds 64 bits, so the luck stops at the largest value.
    EXPECT_EQ(LuckAt(0, 0), std::numeric_limits<std::int64_t>::max());
}

} // namespace
