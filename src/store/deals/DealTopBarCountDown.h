#pragma once
#include "framework/SimpleCountDown.h"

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

// A bar's buttons that lead to the store: that for deals is there while there are any.
class BuyButtonFrameChange : public engine::Component {
    COMPONENT(BuyButtonFrameChange, engine::Component)
public:
    void OnStart() override;

private:
    void Refresh();

    engine::Ref<engine::Node> DealButton;
};
