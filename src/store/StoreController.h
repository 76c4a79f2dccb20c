#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"
#include "store/StoreTips.h"
#include "store/rules/PurchaseGrants.h"

#include <set>
#include <string>

class NoCollectionErrorObject;
enum class PurchaseFailureReason;

enum class BigStorePanelType { Buy, Deal };

// What players see of their purchases, and what these bring them.
class StoreController : public SimpleSingleton<StoreController> {
public:
    void Init();

    // The window with all packages and deals, which forces the open one shut.
    void TryShowBigStore(BigStorePanelType panel = BigStorePanelType::Buy);
    void TrySwitchBigStore(BigStorePanelType panel); // if it is open

    void TryShowBuyTips(StoreTipType type, std::uint64_t credits = 0, std::uint64_t vipPoints = 0);
    void CloseBuyTips();
    bool IsAtLeastOneTipShow() const;

private:
    void OnStartPrePurchase(const std::string& id, bool isNotReady);
    engine::Step WaitForStore();
    void StopWaitingForStore();
    void OnStartPurchase(const std::string& id);
    void OnPurchaseSuccess(const IAPData& purchase);
    void OnPurchaseGranted(const IAPData& purchase);
    void OnPurchaseFailed(PurchaseFailureReason reason);
    void OnPurchaseCancle() { TryShowBuyTips(StoreTipType::Cancle); }
    void OnPurchaseDelayed();
    void OnRestoreEnd(bool) { CloseBuyTips(); }

    engine::Ref<StoreTips> _storeTips;
    engine::Ref<NoCollectionErrorObject> _noStore; // tells that the store isn't ready
    engine::StepHost _timers;
    engine::StepHandle _pendingTimer;  // until the player hears that the store isn't ready
    GrantedPurchase _granted;          // by the purchase that is being granted
    std::set<std::string> _toldToWait; // keys of paid purchases that can't be granted yet
    bool _hasUsedDiscount = false;     // by the purchase that is being granted
};
