#pragma once
#include "machine/PuzzleMachine.h"

struct DemonHunterStopBonusEffect;
struct HypeTriggerEvent;
struct ShowSymbolWinEffectEvent;
struct WinScrollEffect;

// A machine that brings views of its own for everything around the reels: both bars, with the jackpots, what
// the reels stand in, and a sign. While the reels raise hopes of its bonus game all but the last one lie in
// the dark.
class PuzzleMachineThemeSkin : public PuzzleMachine {
    COMPONENT(PuzzleMachineThemeSkin, PuzzleMachine)
public:
    void Init(const std::string& machine) override;

    engine::Ref<engine::Node> UpSmallGameParent, DownSmallGameParent; // before and behind the reels
    engine::Ref<engine::Node> GlobalMask;                             // what is to stand out lies on layer 1

protected:
    void InitImages() override;
    void InitBackgroundTemplate() override;
    void InitResolutionAdaption() override {} // what surrounds the reels fits their own size

private:
    void InitBottomBar();
    void InitTopBar();
    void InitMachineBackgroundTemplate();
    void InitMachineTips();
    void OnHypeTrigger(const HypeTriggerEvent& event);
    void OnStopBonusEffect(const DemonHunterStopBonusEffect& event);
    void OnWinScroll(const WinScrollEffect& event);
    void OnShowSymbolWin(const ShowSymbolWinEffectEvent& event);
    void RaiseHypeReel(bool isRaised);

    engine::Ref<engine::Node> _machineBackground, _machineTipsParent;
    engine::Ref<engine::Node> MahcineBarParent;
};
