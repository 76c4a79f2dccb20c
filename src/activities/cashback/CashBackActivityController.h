#pragma once
#include "activities/windows/ActivityBillboards.h"
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

class CashBackActivityEntrance;
class CashBackActivityView;
struct ActivityStateChangeEvent;
struct BuySuccessEvent;
struct LoadSceneFinishedEvent;

// Cash back on the screen: its icon, in all machines where wins count, and its window.
class CashBackActivityController : public SimpleSingleton<CashBackActivityController> {
public:
    void Init();

    static void TryPopCashBackView();
    static void OnClick_Collect();

private:
    void EnterMachine();
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnBuySuccess(const BuySuccessEvent&) { UpdateEntrance(); }
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&) { UpdateEntrance(); }
    void UpdateEntrance();

    ActivityIcon<CashBackActivityEntrance> _entrance;        // null where nothing counts
    engine::Ref<CashBackActivityView> _cashBackActivityView; // while it is open
};

// Leads to the event's window.
class CashBackBillboard : public ActivityBillboard {
    COMPONENT(CashBackBillboard, ActivityBillboard)
    void OnBoardClick() override { CashBackActivityController::TryPopCashBackView(); }
};
