#pragma once
#include "ui/windows/PopUpWithExitButton.h"

// Tells of a season that has begun, and leads to its rewards.
class PassIntroWindow : public PopUpWithExitButton {
    COMPONENT(PassIntroWindow, PopUpWithExitButton)
public:
    void Hide() override { Leave(/*isForGood=*/true); }

    void CheckAllPrizeOnClick();
};
