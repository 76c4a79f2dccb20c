#pragma once
#include "framework/SimpleSingleton.h"

#include <cstdint>

struct IAPCatalogData;
struct IAPData;
struct SpinEvent;

// Piggy banks that bets fill, one after the other. Who buys one gets what is in it and in all below. Amounts
// are inflated: they grow with the player's level. A spin that is played again, since its round was cut off,
// puts in nothing that is in them already.
class NewPiggyBankManager : public SimpleSingleton<NewPiggyBankManager> {
public:
    void Init();

    void TryAddCoins(std::uint64_t bet);
    void ClearAllBanks(bool forceToZero);       // or to what new banks hold
    std::uint64_t WithdrawBankCoins(int level); // and all below
    // Pays at least what the player was shown; answers what it was.
    std::uint64_t PayBanks(const IAPCatalogData& row, const IAPData& purchase);

    int GetCurrentLevel() const; // of the lowest that isn't full; the highest if all are; -1 if there is none
    bool IsBankFull(int level) const;
    bool IsAllBanksFull() const;
    std::uint64_t GetCoinsByLevel(int level) const; // with all below
    std::uint64_t GetCurrentCoins() const { return GetCoinsByLevel(GetCurrentLevel()); }

private:
    void OnSpin(const SpinEvent& event); // fills the classic one as well
};
