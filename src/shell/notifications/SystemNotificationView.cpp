/*
 * Closes the view, then passes the player's choice to the notification service.
 */
#include "shell/notifications/SystemNotificationView.h"

#include "shell/notifications/LocalNotificationService.h"

COMPONENT_TYPE(SystemNotificationView, OPERATION(Choose))

void SystemNotificationView::Choose(bool isPermitted) {
    Close();
    LocalNotificationService::Instance().Permit(isPermitted);
}
