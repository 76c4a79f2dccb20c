#pragma once
#include "machine/presentation/MachineBarBase.h"

namespace engine {
class Image;
} // namespace engine

class WinBetExcange;

// The bar of ordinary machines, with the way to the store. Some have a lever beside the reels that spins,
// too.
class MachineBar : public MachineBarBase {
    COMPONENT(MachineBar, MachineBarBase)
public:
    void Init() override;
    bool IsForSpinning(const engine::Node* control) const override;

    void ExchangeDisplay(const WinBetExcange& display); // before Init: takes the place of the bar's own

    void OnBuyButtonDown();
    void SpinRockerPull();

private:
    void InitBetWinFrame();
    void InitRocker();
    void InitButtonEffect() override;
    void ShowMaxBetUpdated(std::uint64_t bet, std::uint64_t newMaxBet) override;

    engine::Ref<engine::Node> _betFrame; // with all that shows bet and win
    engine::Ref<NumberTickHandler> _betTickHandler;
    engine::Ref<engine::Image> _betWinFrame;
    engine::Ref<engine::Node> _buyButtonEffect;
    engine::Ref<engine::Node> InputCardImg;    // a decoration that not all machines want
    engine::Ref<engine::Animator> _rockerAnim; // null on machines without a lever
};
