/*
 * Runs the discount rules on a game whose time the tests move forward themselves, from the
 * settings table to the payment that uses a discount up. The fixture stores three discounts,
 * starts the managers and enters the lobby. The tests then let time pass, enter the lobby again or
 * raise purchase and payment events, and read the result from the status letters, the mail list
 * and the factor. A purchase remembers the discount that was open when it was noted, and its
 * payment counts for that one.
 */
#include "store/rules/DiscountManager.h"

#include "assets/ActivityAssetManager.h"
#include "engine/core/Files.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "events/StoreEvents.h"
#include "store/rules/StoreManager.h"
#include "tests/OnlineGame.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

constexpr double kDay = 24 * 3600;

// It begins on a Friday at 08:00, for a player who is new.
struct Discounts : testing::Test {
    // The bundles must be stored before the managers start, and the settings must be ready before
    // the lobby is entered, since the tests expect discounts to run right after that. Only the
    // first row names a bundle of its own, so it alone brings a mail.
    Discounts() {
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        Store(
            "new_discountsetting",
            "Excels/IAP/IAPSetting_Discount.tsv",
            "Id\tDiscountType\tFactor\tParam\tBundleName\tAssets\tGiftInfo\tDiscountIcon\n"
            "1\tNewPlayer\t2\t7200\tcoupon1\tA\tHello!\tB\n"
            "2\tBackflow\t2.5\t7200\t\t\t\t\n"
            "3\tWeekly\t1.5\t259200\t\t\t\t\n");
        Store("coupon1", "Story.txt", "");
        game.AskTheServerForTheTime();
        StoreManager::Instance().Init();
        DiscountManager::Instance().Init();
        WaitFor([] { return DiscountManager::Instance().Assets().IsSettingReady(); });
        EnterLobby();
    }

    void Store(const std::string& name, const std::string& path, const std::string& text) {
        engine::ReplaceFile(
            ActivityAssetManager::GetActivityAssetFilePath(name), engine::Bundle::Pack({{path, text}}));
    }
    void EnterLobby() { TovrelEventManager::instance().Raise(LoadSceneFinishedEvent()); }
    void Wait(double seconds) { game.Play(seconds, /*frame=*/600); }

    // By their ids: E for effective, and so on.
    std::string Status() {
        std::string status;
        for (const auto& [id, discount] : *UserBasicData::Instance().DiscountList)
            status += engine::NameOf(discount.DiscountStatus)[0];
        return status;
    }
    // Listeners of the event write into the purchase itself, which is why it is handed back
    // afterwards: Pay reads the discount from it.
    IAPData Purchase() {
        IAPData purchase;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    void Pay(const IAPData& purchase) {
        TovrelEventManager::instance().Raise(
            PaySuccessEvent{nullptr, DiscountManager::GetDiscountIdOf(purchase), &purchase});
    }

    OnlineGame game;
};

TEST_F(Discounts, BeginAndEndByTheirRules) {
    EXPECT_EQ(Status(), "EIE");
    const auto mails = [] { return UserBasicData::Instance().MailInforList->size(); };
    EXPECT_EQ(mails(), 1u) << "of the one whose picture is there";
    const Heard<MailCDEvent> changes;
    Wait(3 * 3600);
    EXPECT_EQ(Status(), "OIE");
    EXPECT_EQ(mails(), 0u);
    EXPECT_FALSE(changes.events.empty()) << "an open mailbox has to know";
    // Friday 11:00 and 36 hours give Saturday 23:00; the two hours further down then cross
    // midnight into Sunday, where the new week begins.
    Wait(1.5 * kDay);
    EXPECT_EQ(Status(), "OIE") << "a Saturday, 23:00";
    UserBasicData::Instance().DiscountList->at(3).DiscountStatus = DiscountStatus::Used;
    EnterLobby();
    EXPECT_EQ(Status(), "OIU");
    Wait(2 * 3600);
    EnterLobby();
    EXPECT_EQ(Status(), "OIE") << "a new week";

    UserBasicData::Instance().LastDayBonusDateTime =
        NetworkTimeHelper::Instance().GetNowTime() - std::chrono::days(40);
    EnterLobby();
    EXPECT_EQ(Status(), "OEE");
}

TEST_F(Discounts, EndOnceTheServerIsBackIfNobodyKnewTheTime) {
    game.world.application.serverUrl = "http://127.0.0.1:1/";
    NetworkTimeHelper::Instance().UpdateServerTime();
    WaitFor([] { return !NetworkTimeHelper::Instance().IsServerTimeGetted(); });
    game.world.application.isOnline = false;
    game.Play(2);
    UserBasicData::Instance().DiscountList->at(1).EndTime = 1'800'000'000; // as the server will say
    // While the server's time is unknown, entering the lobby does not end the discount. The
    // server's answer is enough to end it, with no further visit to the lobby.
    EnterLobby();
    EXPECT_EQ(Status(), "EIE");
    game.AskTheServerForTheTime();
    EXPECT_EQ(Status(), "OIE");
}

TEST_F(Discounts, CountForThePurchaseThatWasShownThem) {
    DiscountManager& discounts = DiscountManager::Instance();
    engine::Object listener;
    int used = 0, overdue = 0;
    discounts.UseDiscountSuccess.Add(&listener, [&](const Discount&) { ++used; });
    discounts.BookToUsedDiscountOverdue.Add(&listener, [&] { ++overdue; });
    const IAPData without = Purchase();
    discounts.EnterBigStore(1);
    EXPECT_EQ(discounts.GetDiscountFactor(), 2);
    const IAPData first = Purchase(), second = Purchase();
    Wait(3 * 3600);
    EXPECT_EQ(overdue, 1);
    EXPECT_EQ(discounts.GetDiscountFactor(), 1);
    // The first was noted before the store was opened with a discount and uses none. The next two
    // share one discount, so it is counted once, even though its time ran out before they were
    // paid: O turns into U.
    for (const IAPData& purchase : {without, first, second})
        Pay(purchase);
    EXPECT_EQ(Status(), "UIE");
    EXPECT_EQ(used, 1);

    discounts.EnterBigStore(3);
    const IAPData late = Purchase();
    // Two days from Friday 11:00 lead to Sunday, so the payment belongs to a weekly discount that
    // has been replaced, and the new one stays effective.
    Wait(2 * kDay);
    EnterLobby();
    Pay(late);
    EXPECT_EQ(Status(), "UIE") << "it was that of last week";
}

TEST_F(Discounts, AreOffSaleWhileAPaymentWithThemWaits) {
    DiscountManager& discounts = DiscountManager::Instance();
    const auto mails = [] { return UserBasicData::Instance().MailInforList->size(); };
    discounts.EnterBigStore(1);
    IAPData first = Purchase();
    const IAPData second = Purchase();
    first.State = IAPData::IAPState::DelayPurchase;
    UserDeviceLocalData::Instance().SetIAPData(first);
    StoreManager::Instance().SaleChangeEvent.Raise();
    // The second purchase was never saved; it counts as open because of what it shares with the
    // first, which waits.
    EXPECT_TRUE(StoreManager::IsInOpenPurchase(second));
    EXPECT_EQ(discounts.GetDiscountFactor(), 1);
    EXPECT_EQ(mails(), 0u);
    PaymentProvider::Instance().onOver.Raise(first.PurchaseKey); // refused
    EXPECT_FALSE(StoreManager::IsInOpenPurchase(second));
    EXPECT_EQ(mails(), 1u);
}

} // namespace
