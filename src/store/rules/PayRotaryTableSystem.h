#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "store/rules/PurchaseGrants.h"

#include <string>
#include <vector>

// The wheel of luck, whose spins are sold. It has 4 levels: each costs more than the one before, and brings
// more. The level follows the player: up with each spin that he buys, down when he doesn't want one.
//
// The prize is drawn when the purchase begins and stands in its tokens, so it is the same whenever the
// payment comes.
class PayRotaryTableSystem : public SimpleSingleton<PayRotaryTableSystem> {
public:
    void Init();

    void BeginOffer(); // at the player's level, with prizes that stay as they are until it ends
    void EndOffer();
    void PayForPlayingGame(); // once it is paid for, OnStorePurchaseSucceed tells it to the window
    void SetWheelLevel(bool add);

    // Within the save of the purchase.
    GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    const std::vector<std::int64_t>& Prizes() const { return _prizes; } // of the offer, by cell
    std::int64_t GetMaxReward() const;
    const IAPCatalogData* Product() const;
    int GetWheelOfLuckID(); // the player's level, from 1

    // Where the wheel stops for a purchase, and what it pays; none if its tokens were lost.
    struct Result {
        int Cell;
        std::uint64_t Credits;
    };
    static std::optional<Result> ResultOf(const IAPData& purchase);

    engine::Event<> onRotaryTableClose; // the window has gone

private:
    void NoteSpin(IAPData& purchase);
    Result Draw(int level) const;
    void OnPurchaseGranted(const IAPData& purchase);

    int _level = 0; // of the offer; 0: there is none
    std::vector<std::int64_t> _prizes;
    std::string _purchaseKey; // of the spin for which the window waits
};
