#pragma once
#include "activities/props/PropsPopWindow.h"

namespace engine {
class Text;
} // namespace engine

// Tells that spins have brought dice or balls. It is about whether there are as many as spins can bring: then
// it asks before it closes.
class PropsSpinRulerPop : public PropsPopWindow {
    COMPONENT(PropsSpinRulerPop, PropsPopWindow)
public:
    void Show() override;
    void OnCloseButtonClick();
    void OnAutoPopSpinRulerButtonClick(); // whether it opens by itself

private:
    engine::Ref<engine::Node> confirmPanel, autoPopSpinRulerIcon;
    engine::Ref<engine::Text> diceNumText;
};
