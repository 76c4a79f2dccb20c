#include "store/rules/StoreManager.h"

#include "tables/IAPCatalogData.h"
#include "tests/TestGame.h"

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

} // namespace
