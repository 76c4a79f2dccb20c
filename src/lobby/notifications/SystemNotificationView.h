#pragma once
#include "ui/windows/SimpleTipView.h"

// Stands in for the phone's settings, where the player permits notifications. The back key leaves them as
// they are.
class SystemNotificationView : public SimpleTipView {
    COMPONENT(SystemNotificationView, SimpleTipView)
public:
    void Choose(bool isPermitted);
};
