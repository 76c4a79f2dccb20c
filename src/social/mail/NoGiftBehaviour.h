#pragma once
#include "ui/windows/PopUpWithExitButton.h"

enum class NoGiftType;

// Tells why a code has brought nothing.
class NoGiftBehaviour : public PopUpWithExitButton {
    COMPONENT(NoGiftBehaviour, PopUpWithExitButton)
public:
    void Open() override { OpenNow(); }
    void SetType(NoGiftType type);

private:
    engine::Ref<engine::Node> _alreadyGotText, _runOutText; // the second one for all other reasons
};
