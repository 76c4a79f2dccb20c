/*
 * Checks timed buffs that pay back a share of the wins on one machine. A purchase brings a share
 * and a number of minutes; buffs with different shares run one after another, the highest first,
 * and the prize can be collected once none is running. Buffs and prize are saved with the player,
 * so the event can be rebuilt at will. Time passes through Wait, which also ticks the event.
 */
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"

#include "assets/AssetManager.h"
#include "core/spin/CoreMachine.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "store/rules/StoreManager.h"
#include "tests/TestGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

namespace {

constexpr std::int64_t kStart = 1'800'000'000, kLength = 4 * 86'400;

struct MachineCashBack : testing::Test, TestGame {
    MachineCashBack() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        machine.emplace("M56", UserMachineData::Instance());
        // One real spin supplies a result that Win reuses with another amount, so no test depends
        // on what was spun.
        result = machine->Spin(machine->MakeSpinInput(10));
        PlayerTrials::Download("cashbackmachine1");
        Open(kStart);
    }

    // Also when the player's data are loaded, or after a start.
    void Open(std::int64_t start) {
        ActivityData row;
        row.Type = ActivityType::CashbackOpenMachine;
        row.BundleName = "cashbackmachine1";
        row.Param = "61";
        row.StartDate = start;
        row.EndDate = start + kLength;
        event = std::make_unique<PayMachineCashBackActivity>(row);
        ASSERT_TRUE(event->OpenActivity());
    }
    // The event is ticked by hand once the clock has moved, so that it notices buffs which have
    // run out.
    void Wait(std::int64_t seconds) {
        Play(static_cast<double>(seconds), 60);
        event->Tick(60);
    }
    static IAPData Ask(const std::string& product) {
        IAPData purchase;
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    static void Pay(const IAPData& purchase) {
        PayMachineCashBackActivity::PurchaseSuccess({nullptr, &purchase});
    }
    // The tokens are replaced after the announcement, so share and minutes are the test's own and
    // not those of product 2. The text 0.100000 reads back as 0.1f, which matters because buffs
    // are looked up by their exact share.
    static void Buy(float share, int minutes) {
        IAPData purchase = Ask("2");
        purchase.tokens["CashBackShare"] = std::to_string(share);
        purchase.tokens["CashBackMinutes"] = std::to_string(minutes);
        Pay(purchase);
    }
    // The whole round pays more than its last spin.
    void Win(std::uint64_t credits, const std::string& machine = "M61") const {
        // The share is taken from this amount and not from the tripled one: 1000 at 0.1 brings
        // 100, not 300.
        result->WinAmount = credits;
        spinFollowers.bookRound.Raise({machine, 10, 3 * credits, WinType::None, *result});
    }
    std::uint64_t Earned(std::uint64_t win) const {
        const std::uint64_t before = event->UnCollectPrize();
        Win(win);
        return event->UnCollectPrize() - before;
    }

    std::optional<CoreMachine> machine;
    std::shared_ptr<CoreSpinResult> result;
    std::unique_ptr<PayMachineCashBackActivity> event;
};

TEST_F(MachineCashBack, RunsTheHighestBuffFirst) {
    // Gives the end of a buff in seconds after kStart, and throws if there is none with that
    // share.
    const auto end = [](float share) {
        return static_cast<std::int64_t>(UserBasicData::Instance().PayMachineCashBackBuff->at(share)) -
            kStart;
    };
    EXPECT_FALSE(event->IsBuffActive());
    EXPECT_EQ(Earned(1000), 0u);
    Buy(0.1f, 60);
    EXPECT_EQ(Earned(1000), 100u);
    Wait(600);
    // At 600 seconds the first buff has 3000 left. The higher one runs first, until 600 + 1800 =
    // 2400, and pushes the other's end to 2400 + 3000 = 5400.
    Buy(0.2f, 30);
    EXPECT_EQ(end(0.2f), 2400);
    EXPECT_EQ(end(0.1f), 5400) << "it goes on afterwards";
    Wait(60);
    // Another 3600 seconds for the same share lengthen it to 9000 and leave the higher buff alone.
    // The lowest share then queues behind both, until 9000 + 1800 = 10,800.
    Buy(0.1f, 60);
    EXPECT_EQ(end(0.1f), 9000);
    EXPECT_EQ(end(0.2f), 2400);
    Buy(0.05f, 30);
    EXPECT_EQ(end(0.05f), 10'800);
    EXPECT_EQ(Earned(1000), 200u);

    // 660 seconds have passed, so this reaches 2400, where 0.1 takes over. The next waits end at
    // 9000 and 10,800, where 0.05 begins and ends.
    Wait(2400 - 660);
    EXPECT_EQ(Earned(1000), 100u);
    Wait(6600);
    EXPECT_EQ(Earned(1000), 50u);
    Wait(1800);
    EXPECT_FALSE(event->IsBuffActive());
    EXPECT_EQ(Earned(1000), 0u);
    // Still the highest share, although 0.05 was the last to run.
    EXPECT_EQ(event->LastBonus(), 0.2f);
    Buy(0.05f, 30);
    EXPECT_EQ(end(0.05f), 10'800 + 1800) << "from now on";
}

TEST_F(MachineCashBack, PaysWhatItsMachineHasEarnedOnce) {
    Buy(0.1f, 60);
    // The halves go to the even number, so both wins bring 2. Cutting them off would make 3 in
    // total, and rounding them up 5.
    Win(25); // 2.5
    Win(15); // 1.5
    Win(1'000'000, "M1");
    EXPECT_EQ(event->UnCollectPrize(), 4u);
    EXPECT_FALSE(event->CouldCollect()) << "the buff still runs";
    Wait(3600);
    ASSERT_TRUE(event->CouldCollect());

    Open(kStart); // the game was started anew
    ASSERT_TRUE(event->CouldCollect());
    const std::uint64_t before = CreditsManager::Instance().Credits();
    event->CollectPrize();
    event->CollectPrize(); // a second touch
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + 4);
    EXPECT_FALSE(event->CouldCollect());

    Buy(0.1f, 60);
    Win(1000);
    // Brings the clock to the very end of the run, where the prize can still be collected. The
    // next run, opened an hour later, drops it.
    Wait(kLength - 3600);
    EXPECT_TRUE(event->CouldCollect());
    Wait(3600);
    Open(kStart + kLength);
    EXPECT_EQ(event->UnCollectPrize(), 0u) << "the next run begins with nothing";
    EXPECT_EQ(event->LastBonus(), 0);
}

TEST_F(MachineCashBack, ComesWithAPurchaseAsItWasShown) {
    const CashbackOpenMachineActivityData buff = event->Buffs().front();
    // The copy is made after the announcement, so both carry the same notes, and only the time of
    // payment differs.
    const IAPData purchase = Ask(std::to_string(buff.ID)), late = purchase;
    Pay(Ask("1"));
    EXPECT_FALSE(event->IsBuffActive()) << "it brings no buff";
    event.reset(); // the payment comes while the game starts
    Pay(purchase);
    Open(kStart);
    EXPECT_EQ(event->Bonus(), buff.Buff);
    // No time has been played since kStart, so the buff ends its full length in minutes, times 60,
    // after it.
    EXPECT_EQ(event->EndTime(), static_cast<std::uint64_t>(kStart + 60 * buff.Time));

    Wait(kLength);
    Open(kStart + kLength);
    Pay(late);
    EXPECT_FALSE(event->IsBuffActive()) << "its event is over";
}

} // namespace
