#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

// Tells players who come back that hours of double experience have begun for them.
class DoubleLevelUpNotify : public PopUpWithExitButton {
    COMPONENT(DoubleLevelUpNotify, PopUpWithExitButton)
public:
    static void TryShow(); // if there are any, and never to new players

    void Show() override;
    void Hide() override; // from now on days away count anew

private:
    engine::Ref<engine::Text> _dayText; // how many hours
};
