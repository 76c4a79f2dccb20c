#pragma once
#include "framework/SimpleSingleton.h"
#include "store/packages/StoreExtraManager.h"

class CollectCardActivity;
class StoreTipsExtraGrid;
struct ActivityStateChangeEvent;
struct PaySuccessEvent;

// While cards come with packages, the store tells so: on each of these packages and behind all of them. They
// are given with the purchase, whose tip counts them.
class CollectCardActivityController : public SimpleSingleton<CollectCardActivityController> {
public:
    void Init();

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OpenActivity();
    void RegisterStoreExtra(const CollectCardActivity& activity);
    void RegisterStoreBackground(const CollectCardActivity& activity);
    void UnregisterStoreExtra();

    void OnBuySuccess(const PaySuccessEvent& event);
    void TryRegisterTipExtraGrid(std::int64_t cardNumber);

    std::map<std::string, StoreExtraManager::Views> _storeRegisterObjects; // by product
    engine::Ref<engine::Node> _background;
    engine::Ref<StoreTipsExtraGrid> _tipExtraGrid; // of the last purchase
    std::string _tipTemplate;                      // of the event that was open last in this run
};
