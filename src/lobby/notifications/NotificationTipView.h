#pragma once
#include "ui/windows/SimpleTipView.h"

// Invites the player to switch reminders on.
class NotificationTipView : public SimpleTipView {
    COMPONENT(NotificationTipView, SimpleTipView)
public:
    void OnConfirmButtonClick();
};
