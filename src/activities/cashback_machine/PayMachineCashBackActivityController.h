#pragma once
#include "activities/ActivityStoreExtras.h"
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

class PayMachineCashBackActivity;
class PayMachineCashBackActivityEntrance;
struct ActivityStateChangeEvent;
struct BuySuccessEvent;
struct LoadSceneFinishedEvent;
struct RefreshMapMachinesEvent;

// Shows the event whose buffs bring back a share of the wins in one machine: an icon in the lobby and in that
// machine, which opens its window, and in the store its ground and a badge on each package that brings a
// buff.
class PayMachineCashBackActivityController : public SimpleSingleton<PayMachineCashBackActivityController> {
public:
    void Init();
    void TryPopCashBackView();

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&) { UpdateViews(); }
    void RefreshMapMachines(const RefreshMapMachinesEvent&) { UpdateViews(); }
    void OnBuySuccess(const BuySuccessEvent& event);

    void UpdateViews();
    void UpdateEntrance(const PayMachineCashBackActivity& activity);
    void TryRegisterStore(const PayMachineCashBackActivity& activity);
    void UnRegisterAll();

    ActivityIcon<PayMachineCashBackActivityEntrance> _entrance;
    engine::Ref<engine::Node> _view;
    ActivityStoreExtras _store;
};
