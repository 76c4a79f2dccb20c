#pragma once
#include <cstdint>

struct IAPCatalogData;
struct IAPData;
struct PayRotaryTableData;

// Rows and records are there until the raise ends. Whoever needs one for longer copies it.

struct PaySuccessEvent {
    const IAPCatalogData* IAP;
    int DiscountId;
};
struct AfterPaySuccessEvent { // the same once more, when all listeners of the first know it
    const IAPCatalogData* IAP;
    int DiscountId;
};
struct BuySuccessEvent { // the player has what was bought
    const IAPCatalogData* IAP;
};
struct OnStorePurchaseSucceed { // a turn of the paid wheel was bought
    const IAPData* Data;
};
struct OnPayRotaryTableOver { // the paid wheel has stopped
    const PayRotaryTableData* Result;
};

struct DealDataChangeEvent {};

struct PiggyBankChangeEvent {
    std::int64_t ChangeValue;
};
struct BuyPiggyBankSuccessEvent {
    std::uint64_t Credits; // that were in it
};
