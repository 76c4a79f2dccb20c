#pragma once
#include "activities/windows/ActivityBillboards.h"
#include "framework/SimpleSingleton.h"

// Opens the window of the chain of packs: for its panel in the lobby, and when the player has closed the
// store.
class ChargeActivityController : public SimpleSingleton<ChargeActivityController> {
public:
    void Init();
    static void TryPopChargeWindow();

private:
    void SafePopChargeWindow(); // in the lobby, and not again and again
};

// Goes once all packs are taken.
class ChargeBillboard : public ActivityBillboard {
    COMPONENT(ChargeBillboard, ActivityBillboard)
public:
    void OnStart() override;

private:
    void OnBoardClick() override { ChargeActivityController::TryPopChargeWindow(); }
    void OnCloseBill();
};
