#pragma once
#include "cards/rules/SummaryHold.h"
#include "cards/season/CardSysPopWindow.h"
#include "progress/rules/RewardNode.h"

#include <optional>
#include <vector>

namespace engine {
class Button;
class Text;
} // namespace engine

class FranticSpinWheel;

// Spends the turns that golden cards have brought: one by one, or all at once without a turn of the wheel.
class FranticSpinView : public CardSysPopWindow {
    COMPONENT(FranticSpinView, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override; // then come the cards that were won

    void OnSpinButtonClick();
    void OnCollectAllClick();
    void OnCheckPrizeButtonClick(); // what all turns together have brought, once more

private:
    enum class State { None, Idle, Spining };
    void SetState(State state);
    void RefreshButtons();

    engine::Ref<FranticSpinWheel> _wheel;
    engine::Ref<engine::Text> _spinLeftText;
    std::vector<engine::Ref<engine::Button>> _buttons; // for the time between the turns
    engine::Ref<engine::Button> _spinButton, _allButton, _checkButton;
    State _state = State::None;
    std::optional<SummaryHold> _hold; // while the wheel turns
    std::vector<RewardNode> _allNodes;
};
