#pragma once
#include "engine/core/Component.h"

struct ADSShowEvent;
struct AllPopWindowsCloseEvent;
struct DiceCloseEvent;
struct DiceShowEvent;
struct EnterMainMapSceneEvent;
struct ReviveOffer;
enum class SpinMode;

// Rounds that begin by themselves: one after the other in auto spin, until the player ends it, runs out of
// credits, leaves, logs in or logs out. Windows, the dice and ads only interrupt it.
class AutoSpin : public engine::Component {
    COMPONENT(AutoSpin, engine::Component)
public:
    void SetSpinMode(SpinMode mode);
    void PlanNextRound(); // at the end of a round, if the player wants another one
    void CancelNextRound() { _startRound.Stop(); }

    void OnCreate() override;
    void OnDestroy() override;

private:
    void GoOn(); // after an interruption
    void OnEnterMainMap(const EnterMainMapSceneEvent&);
    void OnAllWindowsClose(const AllPopWindowsCloseEvent&);
    void OnShowAds(const ADSShowEvent& event);
    void OnDiceShow(const DiceShowEvent&);
    void OnDiceClose(const DiceCloseEvent&);
    void OnReviveOffer(const ReviveOffer&);

    engine::StepHandle _startRound; // waits for the next one
    bool _areDiceShown = false;
};
