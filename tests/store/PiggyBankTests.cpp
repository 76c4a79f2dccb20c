/*
 * Checks two kinds of banks that take a share of the bets and are emptied by a purchase: several
 * that fill one after the other, and a single one whose share falls as it fills. The fixture
 * writes the table for the first kind, so that the sums can be followed by hand. Spins reach these
 * banks through an event, once Init has been called, and what a round has put in depends on the
 * BeginRound, EndRound, Save and Load of UserBasicData.
 */
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "events/StoreEvents.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/PiggyBankManager.h"
#include "tables/IAPCatalogData.h"
#include "tables/NewPiggyBankData.h"
#include "tables/PiggyBankData.h"
#include "tables/PiggyInfoData.h"
#include "tests/TestGame.h"
#include "tests/config/TableGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

namespace {

using Coins = std::map<int, std::uint64_t>;

// Three of them for 50, 100 and 200 coins.
struct PiggyBanks : TableGame {
    // The fourth and fifth figures of a row are the totals between which the bank fills, the sixth
    // is what it holds after it was sold, and the last is its share of a bet.
    PiggyBanks() {
        WriteRows<NewPiggyBankData>(
            "Game/GameSetting_NewPiggyBank",
            {{1, 17, 1, 0, 50, 5, 0.1f}, {2, 18, 2, 50, 150, 0, 0.1f}, {3, 19, 3, 150, 350, 0, 0.2f}});
        for (const char* id : {"17", "18", "19"}) {
            products[id].ID = id;
            products[id].Title = "PiggyBankLevel";
        }
    }
    static NewPiggyBankManager& Banks() { return NewPiggyBankManager::Instance(); }
    static Coins& Content() { return *UserBasicData::Instance().NewPiggyBankCoins; }

    std::map<std::string, IAPCatalogData> products;
};

TEST_F(PiggyBanks, FillOneAfterTheOther) {
    Content() = {{1, 0}};
    Heard<PiggyBankChangeEvent> changes;
    // At a share of 0.1 the first 500 fill bank 1 with 50, and the other 500 put 50 into bank 2.
    Banks().TryAddCoins(1000); // half of it is enough for the first
    EXPECT_EQ(Content(), (Coins{{1, 50}, {2, 50}}));
    EXPECT_EQ(changes.events.back().ChangeValue, 100);
    EXPECT_EQ(Banks().GetCurrentLevel(), 2);

    Banks().TryAddCoins(9); // not a whole coin
    EXPECT_EQ(changes.events.size(), 1u);
    Banks().TryAddCoins(500); // just enough
    EXPECT_EQ(Content(), (Coins{{1, 50}, {2, 100}}));
    Banks().TryAddCoins(1'000'000);
    EXPECT_TRUE(Banks().IsAllBanksFull());
    EXPECT_EQ(Banks().GetCurrentLevel(), 3);
    EXPECT_EQ(Banks().GetCurrentCoins(), 350u);
    const auto count = changes.events.size();
    Banks().TryAddCoins(1000);
    EXPECT_EQ(changes.events.size(), count);
}

TEST_F(PiggyBanks, BringWhatIsInThoseBelowToo) {
    Content() = {{1, 50}, {2, 100}, {3, 70}};
    const std::uint64_t before = CreditsManager::Instance().Credits();
    EXPECT_EQ(Banks().PayBanks(products["18"], {}), 150u);
    EXPECT_EQ(Content(), (Coins{{1, 5}, {2, 0}, {3, 70}}));

    IAPData shown; // another payment had emptied them meanwhile
    // The amount noted with the purchase wins over what the two banks hold by now, which is 5 and
    // 0.
    shown.tokens["PiggyBankCoins"] = "120";
    EXPECT_EQ(Banks().PayBanks(products["18"], shown), 120u);
    EXPECT_EQ(CreditsManager::Instance().Credits(), before + 270);
}

// A round that is cut off is played again. What was saved with a purchase is in them already.
TEST_F(PiggyBanks, TakeEachBetOnce) {
    UserBasicData& player = UserBasicData::Instance();
    Banks().Init();
    const auto spin = [](std::uint64_t bet) { TovrelEventManager::instance().Raise(SpinEvent{"M1", bet}); };
    Content() = {{1, 20}, {2, 0}, {3, 30}};
    player.BeginRound();
    spin(200);
    player.Load(); // nothing was saved
    EXPECT_EQ(Content(), (Coins{{1, 20}, {2, 0}, {3, 30}}));

    player.BeginRound();
    spin(200);
    EXPECT_EQ(Banks().PayBanks(products["17"], {}), 40u);
    player.Save();
    player.Load();
    player.BeginRound();
    // The coins of this spin were paid out and saved before the round was cut off, so the same
    // spin played again adds nothing. The next spin is new and adds 10.
    spin(200);
    EXPECT_EQ(Content(), (Coins{{1, 5}, {2, 0}, {3, 30}})) << "paid for";
    spin(100); // a free one
    player.EndRound();
    player.Load();
    EXPECT_EQ(Content(), (Coins{{1, 15}, {2, 0}, {3, 30}}));
}

TEST_F(PiggyBanks, OfTheClassicKindTakeLessTheFullerTheyAre) {
    WriteRows<PiggyBankData>("Game/GameSetting_PiggyBank", {{1, 0, 1000, 0.5f}, {2, 1000, 0, 0.1f}});
    WriteRows<PiggyInfoData>("Game/GameSetting_PiggyInfo", {{1, 0, 1, 14, 0}, {2, 2, 0, 15, 70}});
    UserBasicData& player = UserBasicData::Instance();
    player.PiggyBankCoins = 900;
    Heard<PiggyBankChangeEvent> changes;
    PiggyBankManager& bank = PiggyBankManager::Instance();
    // The first 200 of the bet bring the bank from 900 to 1000 at 0.5, and the other 300 add 30 at
    // 0.1.
    bank.AddCoinsInPiggyBank(500);
    EXPECT_EQ(player.PiggyBankCoins.Get(), 1030);
    EXPECT_EQ(changes.events.back().ChangeValue, 130);

    player.SetPiggyBankSaleFactor(2);
    Heard<CreditsChangeEvent> paid;
    EXPECT_EQ(bank.BuySuccess(products["17"], {}), 2060u);
    ASSERT_EQ(paid.events.size(), 1u) << "one without a change would show them before the pig is broken";
    EXPECT_EQ(paid.events.front().ChangeValue, 2060);
    EXPECT_EQ(player.PiggyBankCoins.Get(), 70);
    EXPECT_EQ(bank.GetProductID(), "15");

    player.PiggyBankCoins = std::numeric_limits<int>::max() - 5;
    // A tenth of this bet is far beyond an int, so the sum has to stop at the limit instead of
    // overflowing.
    bank.AddCoinsInPiggyBank(1'000'000'000'000);
    EXPECT_EQ(player.PiggyBankCoins.Get(), std::numeric_limits<int>::max());
}

} // namespace
