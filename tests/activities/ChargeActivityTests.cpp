/*
 * Checks a chain of packs, some paid and some free, that can only be taken in order. Buy notes a
 * purchase of the pack whose turn it is, and Pay delivers it later through the purchase grants, so
 * tests can put time, price changes or a new run between the two. The position in the chain is
 * saved with the player and outlives the event object.
 */
#include "activities/charge/rules/ChargeActivity.h"

#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "store/rules/PurchaseGrants.h"
#include "tests/TestGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

constexpr std::int64_t kStart = 1'800'000'000, kLength = 4 * 86'400;

struct ChainOfPacks : testing::Test, TestGame {
    ChainOfPacks() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("charge1");
        Open(kStart);
    }

    void Open(std::int64_t start) {
        ActivityData row;
        row.Type = ActivityType::Charge;
        row.BundleName = "charge1";
        row.StartDate = start;
        row.EndDate = start + kLength;
        event.emplace(row);
        ASSERT_TRUE(event->OpenActivity());
    }
    // Doesn't move the chain on; only the payment does. Two calls in a row therefore buy the same
    // pack.
    IAPData Buy() const {
        IAPData purchase;
        purchase.LocalItemId = event->GetProductId(ChargeActivity::CurCount());
        event->NotePurchase(purchase);
        return purchase;
    }
    // Also checks that the balance grows by exactly the credits that the grant reports.
    static std::uint64_t Pay(const IAPData& purchase) {
        const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        const std::uint64_t before = CreditsManager::Instance().Credits();
        const std::uint64_t told = FindPurchaseGrant(*row)->TryGrant(*row, purchase)->Credits;
        EXPECT_EQ(CreditsManager::Instance().Credits(), before + told);
        return told;
    }

    std::optional<ChargeActivity> event;
};

TEST_F(ChainOfPacks, IsTakenInOrderAndBeginsAnewWithEachRun) {
    const std::uint64_t shown = event->GetCredits(0);
    event->StartPurchase(1);
    EXPECT_EQ(ChargeActivity::CurCount(), 0) << "its turn has not come";
    EXPECT_EQ(Pay(Buy()), shown);

    const std::uint64_t before = CreditsManager::Instance().Credits();
    ASSERT_TRUE(event->IsFree(1));
    event->StartPurchase(1);
    // The first touch has moved the chain from 1 to 2, so pack 1 no longer has its turn and pays
    // nothing.
    event->StartPurchase(1); // a second touch
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + event->GetCredits(1));
    EXPECT_EQ(ChargeActivity::CurCount(), 2);

    Open(kStart); // the player's data were loaded
    EXPECT_EQ(ChargeActivity::CurCount(), 2);
    Pay(Buy());
    // Pack 3 is the last one: after it nothing can be bought, and the event no longer advertises
    // itself.
    event->StartPurchase(3);
    EXPECT_FALSE(ChargeActivity::CanBuy() || event->CanBillBoard() || event->ShouldPopActiveWindow());

    Play(kLength, 3600);
    Open(kStart + kLength);
    EXPECT_EQ(ChargeActivity::CurCount(), 0);
}

TEST_F(ChainOfPacks, BringsWhatWasShownWheneverThePaymentComes) {
    const std::uint64_t shown = event->GetCredits(0);
    // Both are noted before either is paid, so both name pack 0 at its present credits. Each then
    // pays in full, but the chain goes from 0 to 1 and not to 2.
    const IAPData first = Buy(), second = Buy();
    UserBasicData::Instance().RecordPayAmount(500, /*save=*/true); // others cost more now, and bring more
    EXPECT_GT(event->GetCredits(0), shown);
    EXPECT_EQ(Pay(first), shown);
    EXPECT_EQ(Pay(second), shown);
    EXPECT_EQ(ChargeActivity::CurCount(), 1) << "that pack was taken already";

    // Takes the free pack, so that the late purchase is for pack 2.
    event->StartPurchase(1);
    const IAPData late = Buy();
    event.reset();
    Play(kLength, 3600);
    Open(kStart + kLength);
    // The player still gets the credits for the money, while the new run's chain stays at its
    // beginning.
    EXPECT_GT(Pay(late), shown);
    EXPECT_EQ(ChargeActivity::CurCount(), 0) << "it belongs to another run";
}

} // namespace
