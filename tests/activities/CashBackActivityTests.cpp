/*
 * Checks the cash-back event, in which a share of counted wins gathers until a level is full and
 * then waits for the player to collect it. Most tests build the event from a schedule row and feed
 * it finished rounds through bookRound, without spinning. Level and prize are kept in the player's
 * data, not in the event object, so a test can destroy the event and open it again with the same
 * row to go on, or with a later start date to begin a new run. The last test plays real rounds in
 * whole games that it breaks off at different frames.
 */
#include "activities/cashback/rules/CashBackActivity.h"

#include "activities/cashback/CashBackActivityView.h"
#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/TrialRecords.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "tests/GameRun.h"
#include "tests/LongRun.h"
#include "tests/WindowGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

constexpr std::int64_t kStart = 1'800'000'000, kLength = 4 * 86'400;

// The dates are the same for each row, so two events made from it belong to the same run. A test
// that wants another run has to move StartDate itself.
ActivityData RowOf(const std::string& bundle, const std::string& value, const std::string& param) {
    ActivityData row;
    row.Type = ActivityType::CashBack;
    row.BundleName = bundle;
    row.ActivityValue = value;
    row.Param = param;
    row.StartDate = kStart;
    row.EndDate = kStart + kLength;
    return row;
}

// The content folder has to be set before the sources are opened, and both bundles are fetched
// before a test builds an event from them. Since records is declared before core, it is destroyed
// after the machine that was given it.
struct CashBack : testing::Test, TestGame {
    CashBack() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("cashback1");
        PlayerTrials::Download("cashbacksuperbonusgame");
        core.emplace("M56", records);
    }
    // Replacing the event drops its predecessor first, so there are never two of them listening. A
    // failed assertion only leaves this helper, and the test itself runs on.
    void Open(const ActivityData& row) {
        event.emplace(row);
        ASSERT_TRUE(event->OpenActivity());
    }
    // Books a round with a bet of 10,000 on the named machine. The result comes from M56 whatever
    // the name says, since the event is told the machine separately.
    void Win(std::uint64_t win, const std::string& machine = "M56", bool hasBonusGame = false) const {
        CoreSpinResult result(SpinResultType::Win, *core, core->MakeSpinInput(10'000));
        if (hasBonusGame)
            result.TrigSmallGame(SmallGameState::Wheel);
        spinFollowers.bookRound.Raise({machine, 10'000, win, WinType::Normal, result});
    }
    static int Wins() { return UserBasicData::Instance().CashBackLevel; }

    const ActivityData everyWin = RowOf("cashback1", "SpecialWin", "Normal,Big");
    std::optional<CashBackActivity> event;
    TrialRecords records{1};
    std::optional<CoreMachine> core;
};

TEST_F(CashBack, ComesInLevelsThatWaitForThePlayer) {
    Open(everyWin);
    const float share = event->GetFreeBonus();
    std::uint64_t expected = 0;
    // CouldCollect is true while the level still takes wins and turns false once it is full, so
    // this loop fills exactly one level.
    while (event->CouldCollect()) {
        Win(0); // nothing to share
        Win(123'456'789);
        expected += CashBackOf(123'456'789, share);
        ASSERT_EQ(CashBackActivity::UnCollectPrize(), expected);
    }
    const int reached = Wins();
    EXPECT_GT(reached, 1);
    EXPECT_EQ(event->GetDisplayLevel(), 1);
    // The level is full, so this win must be lost: the count stays at reached, and the later
    // payout is still just expected.
    Win(123'456'789);
    Open(everyWin); // the player's data were loaded
    EXPECT_EQ(Wins(), reached);

    const std::uint64_t before = CreditsManager::Instance().Credits();
    CashBackActivity::Collect();
    CashBackActivity::Collect(); // a second touch
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + expected);
    EXPECT_TRUE(event->CouldCollect());
    EXPECT_EQ(event->GetDisplayLevel(), 2);
    EXPECT_GT(event->GetFreeBonus(), share);

    // A count far beyond the levels must still give a fraction from 0 up to but not including 1.
    UserBasicData::Instance().CashBackLevel = 1'000'000; // the last level comes again and again
    EXPECT_GE(event->GetProgress(), 0);
    EXPECT_LT(event->GetProgress(), 1);

    // The clock has to reach the second run before it is opened. Its start date differs from the
    // saved one, which sets the count back to 0.
    Play(kLength, 3600);
    ActivityData next = everyWin;
    next.StartDate += kLength;
    Open(next);
    EXPECT_EQ(Wins(), 0);
}

TEST_F(CashBack, IsRoundedToEvenInSinglePrecision) {
    // 50, 30 and 10 give the exact halves 2.5, 1.5 and 0.5, which go to the even neighbours 2, 2
    // and 0. The nearest float to 123,456,789 is 123,456,792, and its product lands on
    // 6,172,839.5, a half again, so it becomes 6,172,840.
    const struct {
        std::uint64_t win, back;
    } cases[] = {{50, 2}, {30, 2}, {10, 0}, {123'456'789, 6'172'840}}; // double would give ...839
    for (const auto& [win, back] : cases)
        EXPECT_EQ(CashBackOf(win, 0.05f), back) << win;
}

TEST_F(CashBack, CanCountOnlyBonusGamesOnMachinesThatItOpens) {
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    // Without this check the test would prove nothing, as M40 might be open anyway.
    ASSERT_FALSE(unlocks.CheckMachineUnlock("M40"));
    Open(RowOf("cashbacksuperbonusgame", "5", "56,40"));
    EXPECT_TRUE(unlocks.CheckMachineUnlock("M40"));
    // Each of these two rounds meets just one condition: the first is on a listed machine but has
    // no bonus game, the second has one on a machine that isn't listed. Only the round on line
    // with both counts.
    Win(1000, "M40");
    Win(1000, "M1", /*hasBonusGame=*/true);
    EXPECT_EQ(Wins(), 0);
    Win(1000, "M40", /*hasBonusGame=*/true);
    EXPECT_EQ(Wins(), 1);
    event->CloseActivity();
    EXPECT_FALSE(unlocks.CheckMachineUnlock("M40"));
}

TEST_F(CashBack, HasATicketForTheRunInWhichItWasBought) {
    Open(everyWin);
    const float share = event->GetBonus();
    IAPData purchase;
    purchase.LocalItemId = event->ProductId();
    // Must be raised while the event is open, because this ties the later payment to the present
    // run rather than to the one that is open when the money arrives.
    StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
    // Used in both runs with the same purchase. The credits must come each time, even when the
    // payment is too late to bring a ticket.
    const auto pay = [&purchase] {
        const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        EXPECT_GT(FindPurchaseGrant(*row)->TryGrant(*row, purchase)->Credits, 0u);
    };
    event.reset(); // the payment may come before the events have opened
    pay();
    Open(everyWin);
    EXPECT_FLOAT_EQ(event->GetBonus(), share + event->GetPayBonus());
    EXPECT_FALSE(event->ShouldPopActiveWindow());

    Play(kLength, 3600);
    ActivityData next = everyWin;
    next.StartDate += kLength;
    Open(next);
    EXPECT_FALSE(CashBackActivity::IsPayed());
    pay();
    EXPECT_FALSE(CashBackActivity::IsPayed());
}

struct CashBackWindow : WindowGame {
    CashBackWindow() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("cashback1");
    }
    // Leaves the window open, so the caller must close it before asking again. The half second
    // lets the window settle before the icon is read.
    bool ShowsIcon(const CashBackActivity& event) { // to those who don't know it
        engine::Node* window = PopWindowManager::Instance()->TryPopWindow(event.PathOf("CashBackView"));
        window->Get<CashBackActivityView>()->Init(event);
        Play(0.5);
        return window->FindDeep("Offer/Icon")->IsActive();
    }
};

TEST_F(CashBackWindow, PaysWhatALevelHasBrought) {
    CashBackActivity event(RowOf("cashback1", "SpecialWin", "Normal,Big"));
    ASSERT_TRUE(event.OpenActivity());
    EXPECT_TRUE(ShowsIcon(event));
    PressBack();
    // Prize and level are set directly, so the window can be tested without booking wins. The loop
    // raises the level at least once and stops when it is full.
    UserBasicData::Instance().CashBackUnCollectPrize = 500;
    do
        ++*UserBasicData::Instance().CashBackLevel;
    while (event.CouldCollect());
    EXPECT_FALSE(ShowsIcon(event));
    Press("Go");
    EXPECT_EQ(Gain(), 500u);
    EXPECT_TRUE(event.CouldCollect());
}

// KILLS=300 for a long run.
TEST(CashBackRounds, CountOnceWhereverTheGameIsKilled) {
    // Each kill starts from a fresh copy of the same saved player, so the round and its prize must
    // come out the same wherever the game stops.
    const std::string folder = testing::TempDir() + "cashback", before = folder + "-before";
    const auto open = [] {
        PlayerTrials::Download("cashback1");
        auto event = std::make_unique<CashBackActivity>(RowOf("cashback1", "SpecialWin", "Normal,Big"));
        EXPECT_TRUE(event->OpenActivity());
        return event;
    };
    std::filesystem::remove_all(before);
    SaveRichPlayer(before, "M56", 1); // who wins
    std::uint64_t expected = 0;
    const int kills = TimesOr("KILLS", 6);
    for (int kill = 0; kill < kills; ++kill) {
        CopyFolder(before, folder);
        {
            GameRun run(folder);
            run.Enter("M56");
            const auto event = open();
            Machine().SpinButtonDown();
            // With 6 kills this plays 1, 51, 101, 151, 201 and 251 frames; with 300 it tries each
            // count from 1 to 300. Leaving the block then ends the game, the event going before
            // the run as it was declared later.
            run.PlayFrames(1 + kill * 300 / kills); // of a round that takes less
        }
        {
            GameRun run(folder);
            if (Machine().IsPlaying()) { // else the round was over
                const auto event = open();
                run.EndRound();
            }
            EXPECT_EQ(UserBasicData::Instance().CashBackLevel, 1) << "kill " << kill;
            // The first kill sets the amount that the others must match. Should it stay 0
            // throughout, the check after the loop fails.
            expected = expected > 0 ? expected : CashBackActivity::UnCollectPrize();
            EXPECT_EQ(CashBackActivity::UnCollectPrize(), expected) << "kill " << kill;
        }
        // A third start only reads, which shows that the prize was saved and that loading doesn't
        // add it again.
        const GameRun run(folder);
        EXPECT_EQ(CashBackActivity::UnCollectPrize(), expected);
    }
    EXPECT_GT(expected, 0u);
}

} // namespace
