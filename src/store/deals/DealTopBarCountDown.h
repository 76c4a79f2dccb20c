#pragma once
#include "framework/SimpleCountDown.h"

struct ActivityStateChangeEvent;

// How long the most urgent deal is still to be had, on the bars' button that leads to the deals.
class DealTopBarCountDown : public SimpleCountDown {
    COMPONENT(DealTopBarCountDown, SimpleCountDown)
public:
    void OnStart() override;
    void OnEnable() override { RefreshDeal(); }

private:
    void RefreshDeal();

    engine::Ref<engine::Node> _countDownGob, _title; // one of them is shown
};

// A bar's buttons that lead to the store: that for deals is there while there are any, and that for packages
// changes its face while all of them bring more.
class BuyButtonFrameChange : public engine::Component {
    COMPONENT(BuyButtonFrameChange, engine::Component)
public:
    void OnStart() override;

private:
    void OnActivityStateChange(const ActivityStateChangeEvent&) { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> DealButton;
    engine::Ref<engine::Node> SmallBuyButton, SmallSealButton; // the faces: every day, and during a sale
};
