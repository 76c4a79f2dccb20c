/*
 * Follows purchases from the price on the button to the thanks afterwards. StoreManager holds a
 * purchase back until the store has sent its products, then asks through PaymentProvider, whose
 * current question stands for the open payment sheet. The tests answer that question or raise the
 * provider's events themselves, so a purchase can be declined, left waiting for approval or
 * refused later. The last tests compare what some offers bring with the ordinary package of the
 * same price, and check that several purchases granted together share one message.
 */
#include "store/rules/StoreManager.h"

#include "config/IAPCatalogConfig.h"
#include "config/NewPiggyBankConfig.h"
#include "config/PayRotaryTableConfig.h"
#include "engine/view/Text.h"
#include "store/StoreController.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/PurchaseGrants.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <numeric>

namespace {

TEST(StoreManager, ShowsTheStoresPriceWhereItHasOne) {
    TestGame game;
    IAPCatalogData coins, gems;
    coins.ID = "7";
    coins.Price = 4.99f;
    gems.ID = "8";
    gems.Price = 10;
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&coins), "$4.99");

    // The store's text is taken as it stands, with its own currency and comma. A product missing
    // from the list falls back to the dollar price of its row, where 10 is written without
    // decimals, and a null row gives an empty text.
    StoreManager::Instance().OnInitialized({{"7", "4,99 €"}});
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&coins), "4,99 €");
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&gems), "$10"); // the store doesn't sell it
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(nullptr), "");
}

using Purchases = WindowGame;

// They have waited for the store, and start at the same moment.
TEST_F(Purchases, AreKeptApart) {
    world.application.isOnline = true;
    StoreManager& store = StoreManager::Instance();
    // Neither purchase can start yet, since the products haven't arrived. OnInitialized then
    // starts both within one call, so a key made from the time alone would be the same for both,
    // and the second would replace the first in the dictionary.
    store.InitiatePurchase("1");
    store.InitiatePurchase("3");
    store.OnInitialized({{"1", "$2"}, {"3", "$10"}});
    std::set<std::string> products;
    for (const auto& [key, purchase] : *UserDeviceLocalData::Instance().VerityIAPDic)
        products.insert(purchase.LocalItemId);
    EXPECT_EQ(products, (std::set<std::string>{"1", "3"}));
}

TEST_F(Purchases, BeginOnlyIfTheyCanBeGranted) {
    world.application.isOnline = true;
    StoreManager& store = StoreManager::Instance();
    store.Init();
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    for (const IAPCatalogData& row : catalogue.ListSheet()) {
        // The row is put on sale by itself first, so a missing question can't be blamed on a
        // product that the store doesn't know. What is left to decide is whether a grant exists
        // for it.
        store.OnInitialized({{row.ID, "$2"}});
        store.InitiatePurchase(row.ID);
        EXPECT_EQ(PaymentProvider::Instance().CurrentQuestion() != nullptr, FindPurchaseGrant(row) != nullptr)
            << row.Title;
        // An open question would still be there for the next row and make its check pass or fail
        // wrongly.
        if (PaymentProvider::Instance().CurrentQuestion())
            PaymentProvider::Instance().Answer(/*isAccepted=*/false);
    }
}

// Somebody else has to approve them, maybe in some days.
TEST_F(Purchases, ThatWaitTakeOffSaleWhatCanBeHadOnce) {
    const struct {
        const char *waiting, *other;
        bool isForSale;
    } cases[] = {
        {"58", "70", false}, // the super offer, at another price
        {"35", "35", false},
        {"35", "36", true}, // the package of the next VIP level
        {"28", "29", false},
        {"17", "21", false}, // the higher piggy bank holds what is in the lower one
        {"102", "102", false},
        {"1", "1", true},
        {"23", "23", true},
    };
    world.application.isOnline = true;
    StoreManager& store = StoreManager::Instance();
    PaymentProvider& provider = PaymentProvider::Instance();
    store.Init();
    // The whole catalogue is put on sale at one made-up price. When a purchase is turned down
    // below, the reason is therefore the waiting one and not a missing product.
    PaymentProvider::Products products;
    for (const IAPCatalogData& row : IAPCatalogConfig::Instance().ListSheet())
        products.push_back({row.ID, "$2"});
    store.OnInitialized(products);
    // An empty key means that the purchase was turned down before the player was asked. The key is
    // returned by value because the question it comes from is gone once it is answered.
    const auto ask = [&](const char* product) { // the key of the purchase, if it comes to that
        store.InitiatePurchase(product);
        return provider.CurrentQuestion() ? provider.CurrentQuestion()->Key : "";
    };
    // Trying to buy is the test for being on sale. The question is declined at once, so that the
    // trial leaves nothing open that would affect the next one.
    const auto isForSale = [&](const char* product) {
        const bool isAsked = !ask(product).empty();
        if (isAsked)
            provider.Answer(/*isAccepted=*/false);
        return isAsked;
    };
    for (const auto& c : cases) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, std::string(c.waiting) + ", " + c.other);
        const std::string key = ask(c.waiting);
        // Accepting and then deferring leaves the purchase neither paid nor refused. The pair 58
        // and 70 shows that products are blocked by what they grant and not by their id alone,
        // while 1 can be bought again although the same product is waiting.
        provider.Answer(/*isAccepted=*/true);
        provider.onDeferred.Raise(key);
        EXPECT_EQ(isForSale(c.other), c.isForSale);
        // A refusal has to free the product again. It also clears the state for the next case, as
        // the managers are shared by the whole loop.
        provider.onOver.Raise(key); // refused
        EXPECT_TRUE(isForSale(c.other));
    }
}

// The packages of the store grow with the VIP level, these don't.
TEST_F(Purchases, BringTheBestCustomersAsMuchAsThePackageOfThatPrice) {
    // The packages are compared at their largest, for a player with very many VIP points.
    UserBasicData::Instance().SetVIPPoint(60'000, /*save=*/false);
    const auto soldFor = [](const IAPCatalogData& product) {
        return static_cast<double>(CreditsSoldFor(product.Price));
    };
    for (const NewPiggyBankData& bank : NewPiggyBankConfig::Instance().Datas()) {
        const IAPCatalogData* product =
            IAPCatalogConfig::Instance().FindIAPItemByID(std::to_string(bank.ProductId));
        EXPECT_GE(static_cast<double>(bank.MaxCoins), soldFor(*product)) << product->Title;
    }
    PayRotaryTableSystem& wheel = PayRotaryTableSystem::Instance();
    for (int level = 1; level <= 4; ++level) {
        *UserBasicData::Instance().WheelLevel = level;
        // Called after the level is set and before the prizes are read, so that chances, prizes
        // and product belong to the same level.
        wheel.BeginOffer();
        const std::vector<float> chances =
            PayRotaryTableConfig::Instance().GetProbListById(level, /*dayType=*/0);
        // The average prize is each chance times its prize, added up: with chances of 0.5 and 0.5
        // and prizes of 100 and 300 it would be 200. The starting value 0.0 makes the sum a
        // double; with 0 it would be cut to an integer at each step.
        const double mean = std::inner_product(chances.begin(), chances.end(), wheel.Prizes().begin(), 0.0);
        EXPECT_GE(mean, soldFor(*wheel.Product())) << wheel.Product()->Title;
    }
}

// As when somebody approves them together, days later.
TEST_F(Purchases, ThatComeThroughAtOnceAreThankedForTogether) {
    StoreController::Instance().Init();
    StoreManager& store = StoreManager::Instance();
    // Both purchases are completed and granted before a frame is played. The message must then
    // show 1000 + 1000 instead of the last amount alone, and the credits must grow by the same
    // sum.
    for (const char* product : {"1", "3"}) {
        IAPData purchase;
        purchase.LocalItemId = purchase.TransactionId = product;
        purchase.tokens = {{"Credits", "1000"}};
        store.OnPurchaseCompletedEvent.Raise(purchase);
        store.OnPurchaseGrantedEvent.Raise(purchase);
    }
    Play(3);
    engine::Node& windows = PopWindowManager::Instance()->GetNode();
    EXPECT_EQ(windows.Find("Tips/StoreTips/Success/Coins")->Get<engine::Text>()->text, "2,000");
    EXPECT_EQ(Gain(), 2000u);
}

} // namespace
