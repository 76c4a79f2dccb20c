#pragma once
#include "framework/SimpleSingleton.h"
#include "store/rules/PurchaseGrants.h"
#include "tables/DiceData.h"

#include <string>

enum class WinType;

// An offer: the win that counts, and the dice that the player has chosen for it.
struct PlayerDiceData {
    ::DiceData DiceData;
    std::uint64_t WinCredits = 0;
    float Ratio = 0; // of the win to the bet
};

// The dice that players are offered after a big win: a roll that they buy pays the win once more for every
// pip. What it shows is drawn when the purchase begins and stands in its tokens, so it pays the same whenever
// the payment comes. The offer itself ends with its window.
class DiceManager : public SimpleSingleton<DiceManager> {
public:
    void Init();

    // False if this win, or this player at the moment, gets no offer.
    bool TryPopDiceWindow(std::uint64_t winCredits, float ratio, WinType winType);
    void SwitchDice();  // to OtherDice
    void Roll();        // once it is paid for, DiceGameStartEvent tells what the dice show
    void NoteRefusal(); // the third one brings some days without offers
    void EndOffer();

    // Within the save of the purchase.
    GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    const PlayerDiceData& Offer() const { return _offer; }
    const DiceData* OtherDice() const; // more of them, or those of this win again; null if there are none
    const IAPCatalogData* Product() const;
    static std::uint64_t ExtraCredits(const IAPCatalogData& product); // which it brings beside the roll

    struct Result {
        int Total;                  // the sum of all dice
        std::uint64_t Win, Credits; // that it multiplies, and what it makes of it
    };
    static std::optional<Result> ResultOf(const IAPData& purchase); // none if its tokens were lost

private:
    void NoteRoll(IAPData& purchase);
    void OnPurchaseGranted(const IAPData& purchase);

    PlayerDiceData _offer;
    std::string _purchaseKey; // of the roll for which the window waits
};
