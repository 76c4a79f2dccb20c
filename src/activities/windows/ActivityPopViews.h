#pragma once
#include "ui/windows/PopUpWithExitButton.h"

// What announces a timed event: a window in its bundle, which the event's row names. Its button closes all
// other windows and leads to what the event is about.
class ActivityPopView : public PopUpWithExitButton {
    COMPONENT(ActivityPopView, PopUpWithExitButton)
public:
    void Hide() override { Leave(/*isForGood=*/true); }
    void OnGotoClick();

protected:
    virtual void Goto() {}
};

class DiscountPopView : public ActivityPopView { // to the store
    COMPONENT(DiscountPopView, ActivityPopView)
    void Goto() override;
};

class SystemDiscountPopView : public ActivityPopView { // to the store, where the event's coupon counts
    COMPONENT(SystemDiscountPopView, ActivityPopView)
    void Goto() override;
};

class PiggyBankPopView : public ActivityPopView {
    COMPONENT(PiggyBankPopView, ActivityPopView)
    void Goto() override;
};

class GotoMachinePopView : public ActivityPopView { // the player picks the machine
    COMPONENT(GotoMachinePopView, ActivityPopView)
};

class CollectCardsPopView : public ActivityPopView { // to the older album
    COMPONENT(CollectCardsPopView, ActivityPopView)
    void Goto() override;
};

class MissionPopView : public ActivityPopView { // to the missions
    COMPONENT(MissionPopView, ActivityPopView)
    void Goto() override;
};

class NoGotoPopView : public ActivityPopView { // there is nowhere to go
    COMPONENT(NoGotoPopView, ActivityPopView)
};

class DoubleHourBonusUiController : public ActivityPopView { // neither here: the bonus lies in the lobby
    COMPONENT(DoubleHourBonusUiController, ActivityPopView)
};
