/*
 * Moves a simulated clock by days and raises payment events by hand to pin down when two kinds of
 * special offer appear, what they cost and when they go. OneTimeOfferManager needs a trigger, then
 * a wait, then RefreshTime, which starts the time shown by EndShowTime. SuperOfferManager takes no
 * trigger and looks at the player's payment records instead. Later tests check the VIP packages,
 * the list that DealManager builds from both offers, and windows whose product is paid for while
 * they are open or still waiting. The managers are singletons, so a test has to put the player's
 * state in place before it asks them.
 */
#include "store/offers/SpecialOffer.h"

#include "config/IAPCatalogConfig.h"
#include "events/StoreEvents.h"
#include "progress/rules/VIPSystem.h"
#include "store/StoreController.h"
#include "store/deals/DealManager.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/offers/SuperOfferPopWindow.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "store/rules/SuperOfferManager.h"
#include "tests/OnlineGame.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

namespace {

using enum OneTimeOfferManager::ShowPosition;

constexpr double kHour = 3600, kDay = 24 * kHour;

// The constructor's order matters for the waits: the server's time is there before Init runs, and
// the player is no longer new by then.
struct SpecialOffers : testing::Test, OnlineGame {
    SpecialOffers() {
        AskTheServerForTheTime();
        UserBasicData::Instance().IsNewPlayer = false;
        offer.Init();
    }
    // Frames of 15 minutes keep long waits cheap: 8 days are 768 frames. Anything shorter than a
    // quarter of an hour can't be told apart with it.
    void Wait(double seconds) { Play(seconds, /*frame=*/kHour / 4); }
    // The event goes out before the amount is recorded, so whoever handles it still sees what the
    // player had paid earlier, without this payment. The ladder test depends on that order.
    static void Pay(const char* product) {
        const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(product);
        TovrelEventManager::instance().Raise(PaySuccessEvent{&row, 0, nullptr});
        UserBasicData::Instance().RecordPayAmount(row.Price, /*save=*/false);
    }

    // What the deals would sell, of the two offers.
    static std::string Deals() {
        // Each product is followed by a space and the order is that of the deal list, so an exact
        // comparison also catches duplicates. Deals of other types are left out, and no offer at
        // all gives an empty string.
        std::string products;
        for (const DealItemDataBase& deal : DealManager::Instance().GetDealItemDatas()) {
            if (deal.Data.DealType == DealItemType::SpecialOffer ||
                deal.Data.DealType == DealItemType::SuperOffer)
                products += deal.productId + ' ';
        }
        return products;
    }

    // Its row: 7 days until it comes, for 24 hours, at every third closing of the store.
    OneTimeOfferManager& offer = OneTimeOfferManager::Instance();
};

TEST_F(SpecialOffers, ComeSomeDaysAfterThePlayerHasRunOutOfCredits) {
    EXPECT_FALSE(offer.CheckShowConditions(Deal));
    offer.TriggerOneTimeOffer();
    // Six days are one short of the seven in the row. The next wait ends an hour past the seventh
    // day, so the check doesn't sit on the boundary itself.
    Wait(6 * kDay);
    EXPECT_FALSE(offer.CheckShowConditions(OutOfCredits));
    Wait(kDay + kHour);
    EXPECT_TRUE(offer.CheckShowConditions(OutOfCredits));
    std::string shows;
    // Asking counts as a closing of the store here: the same call gives no, no, yes, and then the
    // same again. A caller that asks twice for one closing would use up a turn.
    for (int visit = 0; visit < 6; ++visit)
        shows += offer.CheckShowConditions(CloseStore) ? 'X' : '.';
    EXPECT_EQ(shows, "..X..X");

    offer.RefreshTime();
    EXPECT_EQ(
        offer.EndShowTime(),
        TimeUtility::ConvertDateToTimeStamp(NetworkTimeHelper::Instance().GetNowTime()) + 24 * 3600);
}

TEST_F(SpecialOffers, GetMoreTimeWhenTheyAreNeeded) {
    const auto now = [] { return NetworkTimeHelper::Instance().GetNowTimeStamp(); };
    offer.TriggerOneTimeOffer();
    Wait(8 * kDay);
    offer.RefreshTime();
    // After five hours 19 of the 24 are left. Seeing the offer again sets the end to a full 24
    // hours from now instead of keeping the old one.
    Wait(5 * kHour);
    offer.RefreshTime();
    EXPECT_EQ(offer.EndShowTime(), now() + 24 * 3600) << "seen again, and it would have ended tomorrow";

    std::string restarts;
    // An end time of 0 after the trigger means that the running time was dropped. That happens
    // twice; the third and fourth triggers leave the end as it was, so repeated triggers can't
    // restart the offer for ever.
    for (int i = 0; i < 4; ++i) { // without credits once more
        offer.TriggerOneTimeOffer();
        restarts += offer.EndShowTime() == 0 ? 'X' : '.';
        offer.RefreshTime();
    }
    EXPECT_EQ(restarts, "XX..");

    Pay("6"); // something else
    // Paying for another product doesn't take the offer away by itself. The trigger after it does
    // start over, although the triggers just before were ignored.
    EXPECT_TRUE(offer.CheckShowConditions(Deal));
    offer.TriggerOneTimeOffer();
    EXPECT_FALSE(offer.CheckShowConditions(Deal)) << "a new wait has begun";
}

TEST_F(SpecialOffers, ClimbALadderOfProductsAsThePlayerBuysThem) {
    EXPECT_EQ(offer.GetId(), "102");
    Pay("6"); // the dearest package of the store, which is no step
    EXPECT_EQ(offer.GetId(), "102") << "it begins at the bottom, whatever was paid";
    Pay("103");
    EXPECT_EQ(offer.GetId(), "107") << "the first that costs as much as the player has paid before";
    offer.RefreshTime();
    EXPECT_EQ(offer.EndShowTime(), 0u) << "a window that had to wait for its turn brings nothing new";
    offer.TriggerOneTimeOffer();
    Wait(8 * kDay);
    EXPECT_TRUE(offer.CheckShowConditions(Deal));
    Pay("107");
    // A late payment for a lower step must not bring the ladder back down. With 107 bought as
    // well, even a new trigger and a full wait offer nothing.
    Pay("102"); // begun long ago
    offer.TriggerOneTimeOffer();
    Wait(8 * kDay);
    EXPECT_FALSE(offer.CheckShowConditions(Deal)) << "there is nothing left";
}

TEST_F(SpecialOffers, HaveAPriceNearWhatWasSpentInTheLastMonth) {
    UserBasicData& player = UserBasicData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime(); // January 15
    // The cases mark the edges of the month: a payment 31 days old still counts and leads to 70,
    // while at 32 days the result is 58, the same as with no payments. The payment of 500 shows
    // that large sums end at 101 rather than finding no product.
    const std::pair<std::map<DateTime, float>, const char*> cases[] = {
        {{}, "58"},
        {{{now, 9.99f}, {now - std::chrono::days(3), 5}}, "62"}, // half-way to the next
        {{{now - std::chrono::days(31), 19.99f}}, "70"},
        {{{now - std::chrono::days(32), 19.99f}}, "58"},
        {{{now, 500}}, "101"},
    };
    for (const auto& [payments, product] : cases) {
        // The whole map is replaced, so no payment of the case before is counted again.
        player.PayRecords = payments;
        EXPECT_EQ(SuperOfferManager::GetProductID(), product);
    }
}

TEST_F(SpecialOffers, ReturnToPayersWhoHaveNotPaidForAWeek) {
    UserBasicData& player = UserBasicData::Instance();
    EXPECT_FALSE(SuperOfferManager::CheckBaseConditions());
    player.PlayerPayState = UserPayState::PayUser;
    player.RecordPayAmount(5, /*save=*/false);
    // Together with the two days below this makes eight, so the checks lie on either side of a
    // week.
    Wait(6 * kDay);
    EXPECT_FALSE(SuperOfferManager::CheckBaseConditions());
    Wait(2 * kDay);
    EXPECT_TRUE(SuperOfferManager::CheckBaseConditions());
    const IAPCatalogData& product =
        *IAPCatalogConfig::Instance().FindIAPItemByID(SuperOfferManager::GetProductID());
    // The grant is looked up from the catalogue row, as for a real purchase, and works with empty
    // purchase data. Granting it is what makes the next check false, since no time passes in
    // between.
    EXPECT_TRUE(FindPurchaseGrant(product)->TryGrant(product, IAPData()));
    EXPECT_FALSE(SuperOfferManager::CheckBaseConditions()) << "it comes once";
}

TEST_F(SpecialOffers, HaveAPackageForEachVipLevel) {
    SpecialOfferHelper::Instance().Init();
    UserBasicData::Instance().PlayerPayState = UserPayState::PayUser; // new players have none
    VIPSystem::Instance().AddVIPPoint(100, /*save=*/false);
    // The player already has 100 points and is offered another package, so a payment for 35 leaves
    // the offer standing. Paying for 36 ends it until more points bring the next level.
    Pay("35"); // the package of the first level, begun before
    EXPECT_TRUE(SpecialOfferHelper::IsOffered());
    Pay("36");
    EXPECT_FALSE(SpecialOfferHelper::IsOffered());
    VIPSystem::Instance().AddVIPPoint(1000, /*save=*/false);
    EXPECT_TRUE(SpecialOfferHelper::IsOffered());
}

TEST_F(SpecialOffers, AreDealsWhileTheyCanBeHad) {
    StoreController::Instance().Init();
    DealManager::Instance().Init();
    const auto buy = [](const char* product) {
        IAPData purchase;
        // The product doubles as transaction id, which gives each purchase in the test a different
        // one.
        purchase.LocalItemId = purchase.TransactionId = product;
        StoreManager::Instance().OnPurchaseCompletedEvent.Raise(purchase);
    };
    offer.TriggerOneTimeOffer();
    Wait(8 * kDay);
    // Waiting doesn't rebuild the list in this test; the event asks for it. After a purchase no
    // such event is raised here, and the list must have changed all the same.
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
    EXPECT_EQ(Deals(), "102 ");
    buy("102");
    EXPECT_EQ(Deals(), "");
    Wait(8 * kDay);
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
    EXPECT_EQ(Deals(), "58 ");
    buy("1");
    EXPECT_EQ(Deals(), "") << "it is for those who haven't paid for a week";
}

TEST_F(WindowGame, ClosesAPackageThatIsPaidForLate) {
    UserBasicData::Instance().IsNewPlayer = false; // new ones have none
    UserBasicData::Instance().PlayerPayState = UserPayState::PayUser;
    SpecialOffer::TryShow(OpenPos::Lobby);
    Play(0.5);
    EXPECT_TRUE(IsOpen("SpecialOffer"));
    const IAPData purchase;
    // No frame is played between the event and the check, so the window has to close while the
    // event is being handled.
    TovrelEventManager::instance().Raise(BuySuccessEvent{SpecialOfferHelper::Product(), &purchase});
    EXPECT_FALSE(IsOpen("SpecialOffer"));
}

TEST_F(WindowGame, OpensNoOfferThatWasBoughtWhileItWaited) {
    UserBasicData& player = UserBasicData::Instance();
    // The popup is requested while the store is open and has to wait behind it. The flag changes
    // during that wait, so a check made at the request would be too early: it has to be made when
    // the window's turn comes. The first back key closes the store, and the last one clears away
    // an offer that did open.
    for (const bool isBought : {false, true}) {
        Press("Top/Buy");
        UIManager::Instance().ShowPopup<SuperOfferPopWindow>("Game/SuperOfferPopWindow");
        player.HasBoughtSuperOffer = isBought; // by a payment that comes late
        PressBack();
        EXPECT_EQ(IsOpen("SuperOfferPopWindow"), !isBought);
        PressBack();
    }
}

} // namespace
