/*
 * Checks an event that shows and opens machines to players who pay. One machine appears after a
 * first payment and opens with a further purchase of certain products; the other opens once the
 * total paid is high enough. The states are kept in the player's data, so they survive a reload
 * and can be changed by a payment that arrives while no event object exists. Purchases are
 * announced before they are paid, which ties them to a run.
 */
#include "activities/pay_machine/rules/PayMachineActivity.h"

#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "framework/UIUtility.h"
#include "store/rules/StoreManager.h"
#include "tests/TestGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

#include <gtest/gtest.h>

#include <limits>
#include <optional>

namespace {

constexpr std::int64_t kStart = 1'800'000'000, kLength = 5 * 86'400;

// M101 shows to all who have paid, and opens with any purchase from $4.99. M102 is open from 20 dollars on.
struct MachinesForPayers : testing::Test, TestGame {
    MachinesForPayers() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("paymachine1");
        Open(kStart);
    }

    void Open(std::int64_t start) {
        ActivityData row;
        row.Type = ActivityType::PayMachine;
        row.BundleName = "paymachine1";
        row.StartDate = start;
        row.EndDate = start + kLength;
        event.emplace(row);
        ASSERT_TRUE(event->OpenActivity());
    }
    // Closing in the middle of a run must keep the states; only closing after the end clears them.
    void Reopen() { // as whenever the player's data are loaded
        event->CloseActivity();
        UserBasicData::Instance().Load();
        Open(kStart);
    }
    static IAPData StartPurchase(const char* product) {
        IAPData purchase;
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    // Adds the price to the total paid, on which the machines depend, and returns the catalog row
    // that the success handlers need.
    static const IAPCatalogData& Pay(const IAPData& purchase) {
        const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        UserBasicData::Instance().RecordPayAmount(row.Price, /*save=*/true);
        return row;
    }
    // Pay runs while the argument is made, so the new total is already recorded when the states
    // are worked out.
    void Buy(const char* product) {
        const IAPData purchase = StartPurchase(product);
        event->HandlePayMachineState(Pay(purchase));
    }
    // Gives M101 first, then M102, or nothing when no run has stored states. In the tests 0 is
    // hidden, 1 is shown but locked, and 2 is opened but not yet presented, which is not the same
    // as Open.
    static std::vector<int> States() {
        const std::map<std::string, int>& states = UserBasicData::Instance().PayMachineLockStateDic;
        return states.empty() ? std::vector<int>() : std::vector{states.at("M101"), states.at("M102")};
    }

    std::optional<PayMachineActivity> event;
};

TEST_F(MachinesForPayers, ShowThenOpenAndStayOpenToTheEnd) {
    EXPECT_EQ(States(), (std::vector{0, 0}));
    EXPECT_FALSE(event->CanBillBoard());
    Buy("2");
    EXPECT_EQ(States(), (std::vector{1, 0})) << "the payment that shows it doesn't open it";
    EXPECT_EQ(event->ActivityState(), PayMachineDisplayState::Lock);
    Buy("1");
    EXPECT_EQ(States(), (std::vector{1, 0})) << "not one of its products";
    Buy("3");
    EXPECT_EQ(States(), (std::vector{2, 0}));
    Reopen();
    EXPECT_EQ(States(), (std::vector{2, 0}));
    // This payment takes the total to M102's target, so it goes from 0 straight to 2 without being
    // locked in between.
    Buy("3");
    EXPECT_EQ(States(), (std::vector{2, 2})) << "there is nothing to unlock it with";
    EXPECT_TRUE(event->CanBillBoard());
    // The billboard needs a machine that was opened and not yet presented. The map is sorted by
    // name, so its last entry is M102, which is tried as Open and as Hide while M101 stays Open.
    for (const auto hidden : {PayMachineDisplayState::Open, PayMachineDisplayState::Hide}) {
        auto& states = *UserBasicData::Instance().PayMachineLockStateDic;
        for (auto& [machine, state] : states)
            state = static_cast<int>(PayMachineDisplayState::Open); // the lobby has shown it
        states.rbegin()->second = static_cast<int>(hidden);
        EXPECT_FALSE(event->CanBillBoard());
    }

    Play(kLength + 3600, 3600);
    event->CloseActivity();
    EXPECT_TRUE(States().empty());
    // The total paid carries over, so M102 opens at once. M101 is shown again but needs a new
    // purchase to open.
    Open(kStart + kLength);
    EXPECT_EQ(States(), (std::vector{1, 2})) << "a new run";
}

TEST_F(MachinesForPayers, OpenAtThePricesThatTheirWindowNames) {
    engine::Node& window = *UIUtility::CreateObj("Activities/paymachine1/Active_PayMachineTip");
    float least = std::numeric_limits<float>::max();
    // The window names the lowest price among the products that open M101, so the text must change
    // along with the product list or the prices.
    for (const int id : event->GetPayMachineInfoByMachineName("M101")->unlockProductIds)
        least = std::min(least, IAPCatalogConfig::Instance().FindIAPItemByID(std::to_string(id))->Price);
    EXPECT_EQ(
        window.Find("Frame/Palace/How")->Get<engine::Text>()->text, "FROM $" + NumberText::Write(least));
    EXPECT_EQ(
        window.Find("Frame/Opera/How")->Get<engine::Text>()->text,
        "$" + NumberText::Write(event->GetPayMachineInfoByMachineName("M102")->targetPrice));
}

TEST_F(MachinesForPayers, OpenWithPaymentsThatComeBeforeTheEventIsThere) {
    // All three are announced during the first run; what differs is when they are paid.
    const IAPData first = StartPurchase("2"), second = StartPurchase("2"), old = StartPurchase("2");
    event.reset(); // the game was killed, and its next start delivers them at once
    PayMachineActivity::OnBuySuccess({&Pay(first), &first});
    Open(kStart);
    EXPECT_EQ(States(), (std::vector{1, 0}));
    event.reset();
    // M101 is already shown by the first payment, so this one opens it, though no event object is
    // there to handle it.
    PayMachineActivity::OnBuySuccess({&Pay(second), &second});
    EXPECT_EQ(States(), (std::vector{2, 0}));

    Play(kLength + 3600, 3600);
    Open(kStart + kLength);
    // The new run has stored its states by now. Had the old purchase counted, M101 would have gone
    // from 1 to 2.
    event.reset();
    PayMachineActivity::OnBuySuccess({&Pay(old), &old});
    EXPECT_EQ(States(), (std::vector{1, 0})) << "it belongs to another run";
}

} // namespace
