#pragma once
#include <cstdint>

struct IAPCatalogData;
struct IAPData;

// Rows and records are there until the raise ends. Whoever needs one for longer copies it.

// A purchase raises these three in this order. What their listeners add to it is saved with it.
struct PaySuccessEvent {
    const IAPCatalogData* IAP;
    int DiscountId;
    const IAPData* Purchase;
};
struct BuySuccessEvent { // the player has what was bought
    const IAPCatalogData* IAP;
    const IAPData* Purchase;
};
struct AfterPaySuccessEvent { // all of it is booked: for those who look at what the player has now
    const IAPCatalogData* IAP;
    int DiscountId;
    const IAPData* Purchase;
};
struct OnStorePurchaseSucceed { // a turn of the paid wheel was bought
    const IAPData* Data;
};

struct DealDataChangeEvent {};

struct PiggyBankChangeEvent {
    std::int64_t ChangeValue;
};
struct BuyPiggyBankSuccessEvent {
    std::uint64_t Credits; // that were in it
};
