#pragma once
#include "activities/cashback/CashBackActivityBaseView.h"
#include "store/packages/StoreExtraBuff.h"

class PayMachineCashBackActivity;

// Its buff, what that has earned, and the way to the next step: to collect it, to play, or to get a buff.
class PayMachineCashBackActivityView : public CashBackActivityBaseView {
    COMPONENT(PayMachineCashBackActivityView, CashBackActivityBaseView)
public:
    void Show() override;
    void OnFrame() override { UpdateView(); }

private:
    void UpdateView();
    void UpdateStatus(const PayMachineCashBackActivity& activity);

    engine::Ref<engine::Text> BonusText, ActionText, BuffCountDown, ActivityCountDown;
};

// The event's icon.
class PayMachineCashBackActivityEntrance : public engine::Component {
    COMPONENT(PayMachineCashBackActivityEntrance, engine::Component)
public:
    void OnFrame() override;
    void OnClick();

private:
    engine::Ref<engine::Text> CountDown, BonusText;
    engine::Ref<engine::Node> CollectButton; // seen while something can be collected
};

// On a package of the store: the share that comes back, and for how long.
class CashBackStoreBuff : public StoreExtraBuff {
    COMPONENT(CashBackStoreBuff, StoreExtraBuff)
public:
    void Init(const std::vector<std::string>& texts) override;

private:
    engine::Ref<engine::Text> buffText, timeText;
};
