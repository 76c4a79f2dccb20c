#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// Lets a tester stay away for some days by a few taps, and so see what players get who come back.
class TestBackFlowReward : public engine::Component {
    COMPONENT(TestBackFlowReward, engine::Component)
public:
    void OnFrame() override;
    void SubLoginDay();
    void SubDayBonus();
    void ToggleButtons();

private:
    engine::Ref<engine::Node> _buttons;
    engine::Ref<engine::Text> _loginText, _bonusText, _paidText;
};
