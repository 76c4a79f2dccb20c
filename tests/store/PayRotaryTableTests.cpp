/*
 * Checks the wheel that is sold for money: how its level follows recent payments, how a prize is
 * drawn and where the wheel stops. Noting a purchase draws a cell and writes it into the
 * purchase's tokens; the grant later pays what they say, even after the offer has ended.
 * BeginOffer has to come before the purchase, which takes its prize from that offer.
 */
#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/games/PayRotaryTableUiControler.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/StoreManager.h"
#include "tests/PopViews.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/widgets/PrizeWheel.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct WheelOfLuck : testing::Test, TestGame {
    WheelOfLuck() {
        world.content.SetReader(ReadMachine("M1"));
        wheel.Init();
    }
    static IAPData Begin(const std::string& product) {
        IAPData purchase;
        purchase.PurchaseKey = "key";
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    std::uint64_t Pay(const IAPData& purchase) {
        const std::uint64_t before = CreditsManager::Instance().Credits();
        wheel.Grant(*IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId), purchase);
        return CreditsManager::Instance().Credits() - before;
    }

    PayRotaryTableSystem& wheel = PayRotaryTableSystem::Instance();
};

TEST_F(WheelOfLuck, BeginsAtThePriceThatThePlayerPaysLately) {
    using std::chrono::days;
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    // The same 99.99 gives level 1 when it was paid 95 days ago and level 4 when it is paid now,
    // so old payments drop out.
    const struct {
        std::map<DateTime, float> payments;
        int level;
    } cases[] = {
        {{}, 1},
        {{{now - days(95), 99.99f}}, 1},
        {{{now - days(80), 4.99f}, {now, 14.99f}}, 2},
        {{{now, 14.99f}}, 2}, // as near to level 3
        {{{now, 99.99f}}, 4},
    };
    // A level of -1 makes the wheel choose anew; without it the first case would fix the level for
    // all the others.
    for (const auto& c : cases) {
        *UserBasicData::Instance().WheelLevel = -1;
        *UserBasicData::Instance().PayRecords = c.payments;
        EXPECT_EQ(wheel.GetWheelOfLuckID(), c.level) << c.payments.size();
    }
    *UserBasicData::Instance().PayRecords = {};
    EXPECT_EQ(wheel.GetWheelOfLuckID(), 4) << "it was chosen once";
    wheel.SetWheelLevel(/*add=*/true);
    EXPECT_EQ(wheel.GetWheelOfLuckID(), 4);
    // Five steps down from 4 would reach -1, the mark for no level, if the wheel did not stop at
    // 1.
    for (int i = 0; i < 5; ++i)
        wheel.SetWheelLevel(/*add=*/false);
    EXPECT_EQ(wheel.GetWheelOfLuckID(), 1);
}

TEST_F(WheelOfLuck, PaysThePrizeThatWasShownWheneverThePaymentComes) {
    wheel.BeginOffer();
    const std::vector<std::int64_t> prizes = wheel.Prizes();
    UserBasicData::Instance().SetUserLevelData({30, 0}, /*save=*/false); // all prizes would be higher
    const std::string product = wheel.Product()->ID;
    std::set<int> cells;
    IAPData purchase;
    // So many draws make it practically certain that each cell comes up, which the count of cells
    // after the loop needs.
    for (int i = 0; i < 2000; ++i) {
        purchase = Begin(product);
        const PayRotaryTableSystem::Result result = PayRotaryTableSystem::ResultOf(purchase).value();
        cells.insert(result.Cell);
        ASSERT_EQ(result.Credits, static_cast<std::uint64_t>(prizes[static_cast<std::size_t>(result.Cell)]));
    }
    EXPECT_EQ(cells.size(), prizes.size());
    wheel.EndOffer();
    EXPECT_EQ(Pay(purchase), PayRotaryTableSystem::ResultOf(purchase)->Credits);
    EXPECT_EQ(wheel.GetWheelOfLuckID(), 2);

    // Without its tokens the purchase names no cell, so the grant draws one itself; as it may be
    // any, only a lower bound is checked.
    purchase.tokens.clear();
    EXPECT_GE(Pay(purchase), static_cast<std::uint64_t>(prizes[0])) << "drawn when it is paid";
}

TEST_F(WheelOfLuck, StopsOnItsPrize) {
    BringPopViews(world);
    world.scenes.Open("MainMapNew");
    Play(0.5);
    PopWindowManager::Instance()->PopPayRotaryTable();
    Play(1);
    Node* window = UIUtility::FindObj("PayRotaryTableNew");
    ASSERT_TRUE(window && window->IsActive());
    IAPData purchase = Begin(wheel.Product()->ID);
    // The drawn cell is replaced after the purchase was noted, so that the place where the wheel
    // must stop is known.
    purchase.tokens["WheelCell"] = "5";
    TovrelEventManager::instance().Raise(OnStorePurchaseSucceed{&purchase});
    Play(20);
    const Node& turned = window->GetBelow<PrizeWheel>()->GetNode();
    std::vector<const Node*> prizes;
    for (const Node* child : turned.Children()) {
        if (child->Name() == "WheelValue")
            prizes.push_back(child);
    }
    // The prizes are children in the order of the cells, so place 5 is cell 5. Hardly any sideways
    // offset and a positive y put it straight above the hub.
    const Vec2 place = prizes.at(5)->WorldPosition() - turned.WorldPosition();
    EXPECT_NEAR(place.x, 0, 1);
    EXPECT_GT(place.y, 0) << "below the pointer";
    const auto areaOf = [](const Node& node) { return node.ToWorld().Bounds(node.LocalRect()); };
    EXPECT_TRUE(Overlap(areaOf(*prizes[5]), areaOf(*window->FindDeep("Pointer"))).IsEmpty())
        << "which covers no digit of a long prize";
    EXPECT_TRUE(window->FindDeep("Result/Collect")->IsActive());
}

} // namespace
