#pragma once
#include "engine/core/Component.h"

namespace engine {
class Animator;
class Button;
class Text;
} // namespace engine

class LongPressEventTrigger;
class MaxBetTipsPopUp;
class NumberTickHandler;
class PayTableController;
class SpinButtonHandler;
enum class SpinMode;
struct MachineStateChangeEvent;
struct MachineStateChangeSpinModeEvent;
struct NumberChangeEvent;
struct SmallGameStateChangeEvent;

// The bar below the reels: bet, win and the spin button. It hands on what the player asks for and shows what
// has changed; the machine decides.
class MachineBarBase : public engine::Component {
    COMPONENT(MachineBarBase, engine::Component)
public:
    virtual void Init();
    void OnFrame() override;
    virtual void SetSpinButtonState(SpinMode mode);
    void CountWin(std::uint64_t from, std::uint64_t to);           // for as long as the spin's win is worth
    void EndPostSpinEarly();                                       // the win is counted at once
    virtual bool IsForSpinning(const engine::Node* control) const; // a press there starts or stops the reels
    engine::Node* GetTipsParent() const { return _betTipParent; }  // for tips about the bet
    engine::Vec2 GetWinPosition() const;                           // in the world

    engine::Ref<engine::Node> WinBetFrameEffect; // shown with big wins

    virtual void AddBetButtonDown();
    void MinusBetButtonDown();
    virtual void MaxBetButtonDown();
    void PayTableButtonDown();

protected:
    virtual void InitButtonEffect();
    virtual void InitSpinButton();
    virtual void ShowMaxBetUpdated(std::uint64_t /*bet*/, std::uint64_t /*newMaxBet*/) {}
    void LightUp(engine::Node* effect, int turn); // of a button; they go on one after the other
    void Spin(bool isByLever);

    engine::Ref<engine::Text> _betText;
    engine::Ref<NumberTickHandler> _winTickHandler;
    engine::Ref<engine::Node> _betTipParent;
    engine::Ref<LongPressEventTrigger> _spinButton;

private:
    void InitPayTable();
    void ShowRulesOnFirstVisit();
    void ShowMaxBetNotice();
    void OnSpinButtonDown(LongPressEventTrigger&);
    void OnSpinButtonLongPress(LongPressEventTrigger&);
    void OnNumberChange(const NumberChangeEvent& event);
    void OnMachineStateChange(const MachineStateChangeEvent&) { RefreshButtons(); }
    void OnSmallGameStateChange(const SmallGameStateChangeEvent&) { RefreshButtons(); }
    void OnSpinModeChange(const MachineStateChangeSpinModeEvent&) { RefreshButtons(); }
    void UpdateBetText(std::uint64_t bet);
    void RefreshButtons();

    engine::Ref<engine::Button> _addBetButton, _minusBetButton, _maxBetButton;
    engine::Ref<engine::Node> _minusBetButtonEffect, _addBetButtonEffect, _maxBetButtonEffect,
        _spinButtonEffect;
    float _buttonEffectDeltaTime = 0.15f; // seconds
    engine::Ref<SpinButtonHandler> _spinButtonHandler;
    engine::Ref<engine::Text> _spinLabel, _spinHint; // the hint is optional
    engine::Ref<engine::Animator> _spinAnimator;     // breathes while the machine waits for the player

    PayTableController* _payTable = nullptr;
    engine::Ref<MaxBetTipsPopUp> _maxBetNotice;
    bool _isMaxBetPoped = false; // once a visit
};
