#include "lobby/notifications/NotificationTipView.h"

#include "lobby/notifications/NotificationManager.h"

COMPONENT_TYPE(NotificationTipView, OPERATION(OnConfirmButtonClick))

void NotificationTipView::OnConfirmButtonClick() {
    NotificationManager& manager = NotificationManager::Instance();
    if (manager.IsNotificationSettingEnable()) {
        manager.ToggleNotificationSend(true);
    } else {
        manager.GoToNotificationSetting();
        manager.MarkPopupThanksTip();
    }
    Close();
}
