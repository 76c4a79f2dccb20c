#pragma once
#include "framework/Callback.h"
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
}

// Warns players who switch reminders off that they give up the gift.
class CloseNotificationWarningView : public SimpleTipView {
    COMPONENT(CloseNotificationWarningView, SimpleTipView)
public:
    void ConfirmCloseNotification();

    Callback<> onConfirm; // the player means it

protected:
    void OnInit() override;

private:
    engine::Ref<engine::Text> bonusText;
};
