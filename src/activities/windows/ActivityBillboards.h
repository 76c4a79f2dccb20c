#pragma once
#include "ui/billboards/BillBoardBase.h"

class MultiTextCountdown;
enum class ActivityType;
struct Discount;

// A timed event's panel in the lobby's carousel, which its row names and its bundle brings. It tells the time
// left once that is short, and a tap leads to what the event is about.
class ActivityBillboard : public BillBoardBase {
    COMPONENT(ActivityBillboard, BillBoardBase)
public:
    void OnStart() override;
    void OnClick() override;

protected:
    virtual void OnBoardClick() {}

    ::ActivityType ActivityType{};

private:
    engine::Ref<MultiTextCountdown> Countdown; // optional
};

class DiscountBillboard : public ActivityBillboard { // to the store
    COMPONENT(DiscountBillboard, ActivityBillboard)
    void OnBoardClick() override;
};

class SystemDiscountBillboard : public ActivityBillboard { // the same, with the event's coupon
    COMPONENT(SystemDiscountBillboard, ActivityBillboard)
public:
    void OnStart() override;

private:
    void OnBoardClick() override;
    void OnDiscountUsed(const Discount& discount);
};

class PiggyBankBillboard : public ActivityBillboard {
    COMPONENT(PiggyBankBillboard, ActivityBillboard)
    void OnBoardClick() override;
};

class OpenMachineBillboard : public ActivityBillboard { // to the machine that is open for all
    COMPONENT(OpenMachineBillboard, ActivityBillboard)
    void OnBoardClick() override;
};

class PassBillborad : public ActivityBillboard { // to the missions, which lead through the season
    COMPONENT(PassBillborad, ActivityBillboard)
    void OnBoardClick() override;
};

class DoubleHourBonusBillboard : public ActivityBillboard { // only tells
    COMPONENT(DoubleHourBonusBillboard, ActivityBillboard)
};
