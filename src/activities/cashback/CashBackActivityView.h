#pragma once
#include "activities/cashback/CashBackActivityBaseView.h"
#include "activities/windows/ActivityPopViews.h"

namespace engine {
class Button;
}

class CashBackActivity;
class CashBackActivityEntrance;
class CashBackActivityProgress;
class DealItemExtraInfo;

// The event's window: the level and its share, what has come together, and the ticket for those who don't
// have it.
class CashBackActivityView : public CashBackActivityBaseView {
    COMPONENT(CashBackActivityView, CashBackActivityBaseView)
public:
    void Init(const CashBackActivity& event); // and opens

private:
    void PayClick();

    engine::Ref<engine::Node> FreePanel, PayPanel;        // without the ticket, and with it
    engine::Ref<CashBackActivityEntrance> RightPanelInit; // the icon, which new players don't know yet
    engine::Ref<engine::Node> RightPanel;                 // later
    engine::Ref<CashBackActivityProgress> ProgressBar;
    engine::Ref<engine::Text> LvText, BonusText, PayBonusText;
    engine::Ref<DealItemExtraInfo> PayReward; // what the ticket costs and brings
    engine::Ref<engine::Button> PayButton, actionButton;
};

// Announces the event, and sells its ticket.
class CashBackPopUpWIndow : public ActivityPopView {
    COMPONENT(CashBackPopUpWIndow, ActivityPopView)
public:
    void Show() override;

private:
    void Goto() override;

    engine::Ref<SimpleCountDown> CountDown;
    engine::Ref<DealItemExtraInfo> PayReward;
    engine::Ref<engine::Button> PayButton;
};

// An older, small window of the event, which nothing opens by itself.
class CashBackView : public PopUpWithExitButton {
    COMPONENT(CashBackView, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    engine::Ref<engine::Node> FreePanel, PayPanel; // without the ticket, and with it
    engine::Ref<SimpleCountDown> CountDown;
};
