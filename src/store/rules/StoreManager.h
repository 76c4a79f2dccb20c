#pragma once
#include "framework/SimpleSingleton.h"
#include "sdk/PaymentProvider.h"

#include <optional>
#include <string>
#include <string_view>

struct IAPCatalogData;
struct IAPData;
struct LoadSceneFinishedEvent;
struct UserDataLoadEvent;

// The way to the store that takes the player's money. A purchase leaves its marks in this order, so that it
// is granted exactly once, whenever the game or the store breaks off:
//
//   1. the device's record has its IAPData, with what the player was shown;
//   2. the store keeps the paid transaction, and delivers it until it is closed;
//   3. the account's record has all that it brings, together with the transaction's id, in one save, which is
//      made again until it has reached the file;
//   4. the device's record says that it is granted, and to whom. Then the transaction is closed, and the
//      IAPData goes.
//
// Only what the store itself calls paid is granted.
class StoreManager : public SimpleSingleton<StoreManager> {
public:
    static constexpr const char* SuperVipCardProductID = "42";

    void Init();
    void InitStore(); // asks the store for its products, unless it has told them
    void OnInitialized(PaymentProvider::Products products);
    bool IsInitialized() const { return _products.has_value(); }

    void InitiatePurchase(const std::string& id); // of a row of the catalogue
    void RestorePurchases(); // brings back a subscription that this device doesn't know of

    // False while an open purchase has what can be had once. That may take days, if it has to be approved.
    static bool IsForSale(const std::string& id);
    static bool IsInOpenPurchase(const IAPData& purchase); // what it would bring, and can't bring twice

    // Null if the store doesn't sell it, or not yet.
    const StoreProduct* GetProductById(std::string_view id) const;
    // The catalogue's price: $4.99; $99.99 for no row.
    static std::string GetPriceString(const IAPCatalogData* row);
    // Offers tell players who have never paid that any purchase ends the ads. Empty for others.
    static std::string GetAdTip();

    engine::Event<> NoNetworkEvent; // and so no purchase
    engine::Event<const std::string& /*id*/, bool /*isNotReady*/> StartPrePurchaseEvent;
    // What the player is shown goes into the purchase's tokens: that is what he gets, even if it has changed
    // when he has paid.
    engine::Event<IAPData&> NotePurchaseEvent;
    engine::Event<const IAPData&> StartPurchaseEvent;
    // Whoever grants it says so with MarkGranted, within the save that has what it brings. Until then it
    // comes again.
    engine::Event<const IAPData&> OnPurchaseCompletedEvent;
    engine::Event<const IAPData&> OnPurchaseLaterEvent;   // paid, but it can't be granted or saved yet
    engine::Event<const IAPData&> OnPurchaseGrantedEvent; // everything is saved
    engine::Event<const IAPData&, PurchaseFailureReason> OnPurchaseFailedEvent;
    engine::Event<> OnPurchaseDelayedEvent; // somebody else decides about it
    engine::Event<const IAPData&> OnPurchaseCancleEvent;
    engine::Event<> SaleChangeEvent;         // an open purchase has taken something off sale, or freed it
    engine::Event<> OnStoreInitializedEvent; // once; the purchases that wait for the store begin with it
    engine::Event<> SuperVIPChangeEvent;     // or its price: the store has told what it knows
    engine::Event<> StartRestoreEvent;
    engine::Event<bool /*isAnything*/> OnRestoreEndEvent;

    static void MarkGranted(const IAPData& purchase);

private:
    void Ask(int triesLeft);
    void UpdateSuperVip();
    void AskAgainAfter(std::int64_t time); // seconds since 1970, UTC: by then the card is renewed, or over
    void StartPurchase(const std::string& id);

    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&) { UpdateSuperVip(); } // the card belongs to the device
    void OnPause(bool isAway);
    void AskForDeliveries();
    engine::Step KeepAsking(); // until the store has said what became of all purchases

    static void NoteOldPurchases();
    void ProcessPurchase(const Payment& payment);
    bool TryGrant(IAPData& purchase); // false: not yet
    void
    OnPurchaseFailed(const std::string& key, PurchaseFailureReason reason, const std::string& transactionId);
    void OnPurchaseDeferred(const std::string& key);
    void OnPurchaseOver(const std::string& key);

    std::optional<PaymentProvider::Products> _products; // none until the store is ready
    bool _isAsking = false, _canGrant = false;
    engine::StepHost _steps;
    engine::StepHandle _deliveries;
    int _superVipTicker = -1; // when to ask about the card again
};

namespace StringUtility {

// The price that the store shows for a product of the catalogue; the catalogue's own where the store has
// none. Empty for no row.
std::string GetPriceTextByProductIap(const IAPCatalogData* iap);

} // namespace StringUtility
