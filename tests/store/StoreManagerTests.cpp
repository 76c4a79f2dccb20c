#include "store/rules/StoreManager.h"

#include "engine/view/Text.h"
#include "shell/windows/PopWindowManager.h"
#include "store/StoreController.h"
#include "tables/IAPCatalogData.h"
#include "tests/WindowGame.h"
#include "userdata/IAPData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

TEST(StoreManager, ShowsTheStoresPriceWhereItHasOne) {
    TestGame game;
    IAPCatalogData coins, gems;
    coins.ID = "7";
    coins.Price = 4.99f;
    gems.ID = "8";
    gems.Price = 10;
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&coins), "$4.99");

    StoreManager::Instance().OnInitialized({{"7", "4,99 €"}});
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&coins), "4,99 €");
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(&gems), "$10"); // the store doesn't sell it
    EXPECT_EQ(StringUtility::GetPriceTextByProductIap(nullptr), "");
}

// They have waited for the store, and start at the same moment.
TEST(StoreManager, KeepsPurchasesApart) {
    TestGame game;
    game.world.application.isOnline = true;
    StoreManager& store = StoreManager::Instance();
    store.InitiatePurchase("7");
    store.InitiatePurchase("8");
    store.OnInitialized({{"7", "$1"}, {"8", "$100"}});
    std::set<std::string> products;
    for (const auto& [key, purchase] : *UserDeviceLocalData::Instance().VerityIAPDic)
        products.insert(purchase.LocalItemId);
    EXPECT_EQ(products, (std::set<std::string>{"7", "8"}));
}

// As when somebody approves them together, days later.
TEST_F(WindowGame, ThanksForAllPaymentsThatComeThroughAtOnce) {
    StoreController::Instance().Init();
    StoreManager& store = StoreManager::Instance();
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
