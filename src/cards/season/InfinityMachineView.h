#pragma once
#include "cards/season/CardSysPopWindow.h"
#include "framework/Callback.h"

#include <vector>

namespace engine {
class Button;
class Text;
} // namespace engine

// One of the prices at which the claw machine plays.
class InfinityMachineViewCell : public engine::Component {
    COMPONENT(InfinityMachineViewCell, engine::Component)
public:
    void SetCell(int index, Callback<> onClose);
    void OnButtonClick();

private:
    engine::Ref<engine::Text> starCostText, rewardText;
    engine::Ref<engine::Button> _button;
    Callback<> _onClose; // of the window, once the machine plays
    int _index = 0;
};

// The claw machine, before the player has paid it with stars.
class InfinityMachineView : public CardSysPopWindow {
    COMPONENT(InfinityMachineView, CardSysPopWindow)
public:
    void Show() override;

private:
    void UpdateView();

    engine::Ref<engine::Text> _starCountText;
    std::vector<engine::Ref<InfinityMachineViewCell>> _cells;
};
