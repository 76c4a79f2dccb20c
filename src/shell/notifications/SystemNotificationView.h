#pragma once
#include "engine/core/Component.h"

// Stands in for the phone's settings, where the player permits notifications.
class SystemNotificationView : public engine::Component {
    COMPONENT(SystemNotificationView, engine::Component)
public:
    void Choose(bool isPermitted);
};
