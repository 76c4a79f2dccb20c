#pragma once
#include "machine/PuzzleMachine.h"

namespace engine {
class Image;
} // namespace engine

// A machine that wears a body of its own around the ordinary reels and bars: border, lights, lines and sign,
// all named by its Basic sheet. Its background may bring a display for bet and win in place of the bar's.
class PuzzleMachineChangeSkin : public PuzzleMachine {
    COMPONENT(PuzzleMachineChangeSkin, PuzzleMachine)
public:
    engine::Ref<engine::Node> ExtraReelParent; // before the reels, for that of a bonus game

protected:
    void InitImages() override;
    void InitBackgroundTemplate() override;
    void InitResolutionAdaption() override {} // tablets have no room for a larger body

private:
    void InitMachineBackgroundTemplate();
    void ExchangeWinBetBar(const engine::Node& background);
    void InitMachineAds();
    void InitMachineBorder();
    void InitMachineLight();
    void InitMachineTopBottomLine();

    engine::Ref<engine::Node> _machineBackground;
    engine::Ref<engine::Image> _machineAds, _machineBorder, _machineTopLine, _machineBottomLine;
    std::vector<engine::Ref<engine::Image>> _machineLight;
    engine::Ref<engine::Node> _lights;
    std::string _defaultBorder, _goldBorder; // of machines that name none, or one that is missing
};
