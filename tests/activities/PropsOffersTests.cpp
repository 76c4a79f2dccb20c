/*
 * Checks for both events that a prop brings at least the credits and the luck of the best store
 * package that costs no more. ValueOf pays for a purchase and measures what the user data gain by
 * it, first for the prop and then for the package.
 */
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "tests/activities/PropsEvent.h"

#include <gtest/gtest.h>

namespace {

// What a purchase brings: credits, and luck in the next spins.
std::pair<std::uint64_t, std::int64_t> ValueOf(const IAPData& purchase) {
    UserBasicData& user = UserBasicData::Instance();
    const std::uint64_t credits = user.Credits();
    const std::int64_t luck = user.LuckyCount;
    // Pay is static and doesn't depend on the event, so bingo's serves the ladders too.
    PropsEvent<NewBingoActivity>::Pay(purchase);
    return {user.Credits() - credits, user.LuckyCount - luck};
}

template <class Activity>
void ExpectFairOffers(ActivityType type, const std::string& bundle) {
    PropsEvent<Activity> game(type, bundle);
    for (const float paid : {0.0f, 50.0f, 500.0f}) {
        for (int purchase = 0; purchase < 2; ++purchase) { // the first one costs less
            for (const PropType prop : {PropType::Booster, PropType::SuperDice, PropType::BoardProp}) {
                // Set anew for each purchase, so that payments before it can't move the player to
                // other offers.
                UserBasicData::Instance().TotalPayAmount = paid;
                const IAPData bought = game.Buy(prop);
                // Read before the payment, after which the same prop may cost more.
                const float price = game.event->GetCurrentPropData(prop)->iap->Price;
                IAPData package;
                // The last one that fits wins, so the packages have to be listed by rising price.
                // If they cost 2, 5 and 10, a prop for 7 is compared with the one for 5.
                for (const char* id : {"1", "2", "3", "4", "5", "6"}) {
                    if (IAPCatalogConfig::Instance().FindIAPItemByID(id)->Price <= price)
                        package.LocalItemId = id;
                }
                const auto [credits, luck] = ValueOf(bought);
                const auto [storeCredits, storeLuck] = ValueOf(package);
                EXPECT_GT(storeCredits, 0u) << bundle << " for " << price;
                EXPECT_GE(credits, storeCredits) << bundle << " for " << price;
                EXPECT_GE(luck, storeLuck) << bundle << " for " << price;
            }
        }
    }
}

TEST(PropsOffers, BringWhatTheStoreGivesForTheirPrice) {
    ExpectFairOffers<NewBingoActivity>(ActivityType::NewBingo, "bingo1");
    ExpectFairOffers<NewSnakeLadderActivity>(ActivityType::NewSnakeLadder, "snakes1");
}

} // namespace
