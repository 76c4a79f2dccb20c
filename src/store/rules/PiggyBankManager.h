#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>
#include <string>

struct IAPCatalogData;
struct IAPData;
struct UserDataLoadEvent;

// The classic piggy bank: a single one, which bets fill up to what its product would bring in the store. Each
// that is bought makes room for the next one.
class PiggyBankManager : public SimpleSingleton<PiggyBankManager> {
public:
    void Init();

    void AddCoinsInPiggyBank(std::uint64_t credits);                               // of a bet
    std::uint64_t BuySuccess(const IAPCatalogData& item, const IAPData& purchase); // what it has paid

    std::string GetProductID() const; // of the catalogue
    bool BankIsFull() const;
    bool IsDoublePiggyBankSale() const;
    std::uint64_t GetCurrentPiggyCredits() const; // with the sale

    // Of the way to a full bank.
    float GetCollectPercent() const;
    float GetStandardPercent() const; // what the product would bring without its discount
    float GetExtraPercent() const;    // how much more than that there is, in percent

private:
    void OnUserDataLoad(const UserDataLoadEvent&) { LimitCoins(); }
    void LimitCoins();
    const IAPCatalogData* GetCurStoreItem() const;
    int GetCreditLimit() const;
    float GetShouldGetCredits() const;
    static void SetPiggyBank(int coins);
};
