#include "store/rules/StoreManager.h"

#include "tables/IAPCatalogData.h"
#include "tests/TestGame.h"
#include "userdata/IAPData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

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

} // namespace
