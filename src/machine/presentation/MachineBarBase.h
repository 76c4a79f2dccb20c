#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

class GameData;
class LongPressEventTrigger;
class MaxBetTipsPopUp;
class NumberTickHandler;
class PayTableController;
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
    void Init();
    void SetSpinButtonState(SpinMode mode);
    void EndPostSpinEarly(); // the win is counted at once
    bool IsSpinButtonHeld() const { return _isSpinButtonHeld; }

    void AddBetButtonDown();
    void MinusBetButtonDown();
    void MaxBetButtonDown();
    void PayTableButtonDown();

private:
    void ShowRulesOnFirstVisit();
    void ShowMaxBetNotice();
    void OnSpinButtonDown(LongPressEventTrigger&);
    void OnSpinButtonLongPress(LongPressEventTrigger&);
    void OnSpinButtonUp(LongPressEventTrigger&) { _isSpinButtonHeld = false; }
    void OnNumberChange(const NumberChangeEvent& event);
    void OnMachineStateChange(const MachineStateChangeEvent&) { RefreshButtons(); }
    void OnSmallGameStateChange(const SmallGameStateChangeEvent&) { RefreshButtons(); }
    void OnSpinModeChange(const MachineStateChangeSpinModeEvent&) { RefreshButtons(); }
    void UpdateBetText(std::uint64_t bet);
    void ShowMaxBetUpdated(std::uint64_t bet, std::uint64_t newMaxBet);
    void UpdateWinText(std::uint64_t before, std::uint64_t win);
    void RefreshButtons();

    engine::Ref<engine::Text> _betText;
    engine::Ref<NumberTickHandler> _betTickHandler, _winTickHandler;
    engine::Ref<engine::Button> _addBetButton, _minusBetButton, _maxBetButton;
    engine::Ref<LongPressEventTrigger> _spinButton;
    engine::Ref<engine::Text> _spinLabel, _spinHint;
    engine::Ref<engine::Animator> _spinAnimator; // breathes while the machine waits for the player
    std::string _normalSprite, _autoSprite;      // of the spin button

    PayTableController* _payTable = nullptr;
    engine::Ref<MaxBetTipsPopUp> _maxBetNotice; // while it is open
    bool _isMaxBetPoped = false;                // once a visit
    bool _isSpinButtonHeld = false;
};
