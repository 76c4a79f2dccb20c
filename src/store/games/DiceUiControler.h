#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

class DiceControler;
class NumberTickHandler;
struct DiceGameStartEvent;
enum class WinType;

// The window of the dice that players are offered after a big win. It shows rolls that are already paid out,
// and so may close at any moment.
class DiceUiControler : public PopUpWithExitButton {
    COMPONENT(DiceUiControler, PopUpWithExitButton)
public:
    // False if this win, or this player at the moment, gets no offer.
    static bool TryShow(std::uint64_t winCredits, float ratio, WinType winType);

    void OnStart() override;
    void Show() override;
    void Hide() override;

    void OnSwitchDiceCount();
    void OnRollButtonClick();
    void OnCloseButtonClick(); // asks first
    void OnSureLeave();
    void OnCancelLeave();

protected:
    void ManagerClose(const Callback<bool>& end) override;

private:
    void InitTexts();
    void OnDiceGameStart(const DiceGameStartEvent& game);
    engine::Step Play(int total, int diceCount, std::uint64_t credits);

    engine::Ref<::DiceControler> DiceControler;
    engine::Ref<engine::Node> _sale, _luck; // the second takes the place of the first while the dice roll
    engine::Ref<engine::Node> _quitButton, _switchDiceCountObj, _confirmLeavePage, _xRatioEffect, PaymentPage;
    engine::Ref<engine::Text> _diceInfoline2, _diceInfoline5, _diceInfoline6, _extraCredits; // the offer
    engine::Ref<engine::Text> _rollText, _switchToDiceCount, _resultRatio, _maxCreditsCanGetText, _adTipText;
    engine::Ref<NumberTickHandler> _winCredits; // what the dice have brought

    bool _haveRolled = false;
};
